/**
 * Holds the reference numbers as one plain object, which the route beside it sends as it stands,
 * so a change here reaches phones without a change of code. The BMI bands must stay in order and
 * without gaps: each `max_exclusive` repeats the next `min`, so 25 is overweight and not normal,
 * and the last band is open with null. The same review fields are spread into the whole and into
 * `bia`, so one edit changes both. Male and female blocks share their keys, which is why an unused
 * resistance term stays as 0.
 */
const REVIEW = { reviewed_by: 'Pending clinician review', reviewed_at: '2026-12-26' };

/** The reference numbers behind BMI bands and body estimates. The application has none of its own. */
export const BODY_PARAMS = {
  released: true,
  // WHO Technical Report Series 894.
  source_url: 'https://iris.who.int/handle/10665/42330',
  source_date: '2000',
  ...REVIEW,
  bmi_categories: [
    {
      id: 'underweight',
      min: 0,
      max_exclusive: 18.5,
      labels: { en: 'Underweight', fa: 'کمبود وزن', ar: 'نقص الوزن', tr: 'Düşük kilo' },
    },
    {
      id: 'normal',
      min: 18.5,
      max_exclusive: 25,
      labels: { en: 'Normal weight', fa: 'وزن طبیعی', ar: 'وزن طبيعي', tr: 'Normal kilo' },
    },
    {
      id: 'overweight',
      min: 25,
      max_exclusive: 30,
      labels: { en: 'Overweight', fa: 'اضافه‌وزن', ar: 'زيادة الوزن', tr: 'Fazla kilo' },
    },
    {
      id: 'obesity',
      min: 30,
      max_exclusive: null,
      labels: { en: 'Obesity', fa: 'چاقی', ar: 'السمنة', tr: 'Obezite' },
    },
  ],
  body_fat: {
    method: 'navy_circumference',
    citation: 'Hodgdon and Beckett, Naval Health Research Center, 1984',
    // Published: 3.52 for men and 3.72 for women.
    standard_error_pct: 3.7,
    male: { a: 495, b: 1.0324, c: 0.19077, d: 0.15456, e: 450 },
    female: { a: 495, b: 1.29579, c: 0.35004, d: 0.221, e: 450 },
  },
  bia: {
    method: 'sun_2003',
    citation: 'Sun et al., Am J Clin Nutr 2003;77:331–340',
    source_url: 'https://www.ncbi.nlm.nih.gov/pubmed/12540391',
    age_min_years: 12,
    age_max_years: 94,
    ...REVIEW,
    ffm_kg: {
      male: { intercept: -10.68, ht2_over_r: 0.65, weight: 0.26, resistance: 0.02 },
      female: { intercept: -9.53, ht2_over_r: 0.69, weight: 0.17, resistance: 0.02 },
    },
    tbw_l: {
      male: { intercept: 1.2, ht2_over_r: 0.45, weight: 0.18, resistance: 0 },
      female: { intercept: 3.75, ht2_over_r: 0.45, weight: 0.11, resistance: 0 },
    },
  },
};
