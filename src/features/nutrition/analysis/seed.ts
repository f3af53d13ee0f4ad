/*
 * Holds the figures of the analysis in the shape parseAnalysisSeed reads, and parses them once
 * when the module loads. A figure that fails its check does not throw: it empties its section or,
 * among the daily values, drops out alone.
 */
import { deployment } from '@/platform/deployment';
import { parseAnalysisSeed } from './params';

const REVIEW = { released: true, reviewed_by: 'Pending clinician review', reviewed_at: null };

/** The US labelling rule as revised in 2016: adults and children of 4 years and more. */
const FROM_REGULATION = {
  ...REVIEW,
  source_url: 'https://www.ecfr.gov/current/title-21/section-101.9',
  source_date: '2016-05-27',
};

/**
 * The parser rejects a section whose source_url does not start with https, so the prefix belongs
 * here and webDomain is joined on without one.
 */
const OUR_OWN = { ...REVIEW, source_url: `https://${deployment.webDomain}`, source_date: null };

/**
 * Keys of the daily values must be spelled as in VALUE_KEYS. At the restaurant oil factor of 1.45,
 * 10 g of hidden fat count as 14.5 g and bring 14.5 × 9 = 130.5 kcal.
 */
export const ANALYSIS_SEED = {
  version: 1,
  daily_values: {
    ...FROM_REGULATION,
    high_source_pct: 20,
    values: {
      proteinG: 50,
      carbsG: 275,
      fatG: 78,
      fiberG: 28,
      cholesterolMg: 300,
      vitaminAUg: 900,
      vitaminCMg: 90,
      vitaminDUg: 20,
      vitaminEMg: 15,
      vitaminKUg: 120,
      thiaminMg: 1.2,
      riboflavinMg: 1.3,
      niacinMg: 16,
      vitaminB6Mg: 1.7,
      folateUg: 400,
      vitaminB12Ug: 2.4,
      calciumMg: 1300,
      ironMg: 18,
      magnesiumMg: 420,
      phosphorusMg: 1250,
      potassiumMg: 4700,
      sodiumMg: 2300,
      zincMg: 11,
      seleniumUg: 55,
      copperMg: 0.9,
      manganeseMg: 2.3,
      iodineUg: 150,
      chromiumUg: 35,
    },
  },
  cooking_styles: {
    ...OUR_OWN,
    default: 'home',
    styles: {
      diet: { oil_factor: 0.35, sugar_factor: 0.35, sodium_factor: 0.6 },
      hospital: { oil_factor: 0.6, sugar_factor: 0.5, sodium_factor: 0.5 },
      home: { oil_factor: 1, sugar_factor: 1, sodium_factor: 1 },
      restaurant: { oil_factor: 1.45, sugar_factor: 1.4, sodium_factor: 1.35 },
    },
    sugar_scaled_above_g: 3,
    oil_vitamin_e_mg_per_g: 0.14,
  },
  units: {
    ...OUR_OWN,
    grams: {
      kafgir: 100,
      matchbox: 30,
      ladle: 100,
      palm: 40,
      pump: 10,
      glass: 240,
      slice: 130,
      grams: 25,
    },
  },
  energy_per_g: { ...FROM_REGULATION, fat_kcal: 9, sugar_kcal: 4 },
};

export const ANALYSIS_PARAMS = parseAnalysisSeed(ANALYSIS_SEED);
