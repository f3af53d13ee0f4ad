import { COMPENDIUM_URL } from '@/features/workouts';
import { deployment } from '@/platform/deployment';

/** The product's own address stands for sources that have no page of their own. */
const OWN = `https://${deployment.webDomain}`;

export const DATA_SOURCES = [
  {
    id: 'usda',
    url: 'https://www.ars.usda.gov/northeast-area/beltsville-md-bhnrc/beltsville-human-nutrition-research-center/methods-and-application-of-food-composition-laboratory/mafcl-site-pages/sr11-sr28/',
  },
  { id: 'recipes', url: OWN },
  { id: 'cafe', url: OWN },
  { id: 'off', url: 'https://world.openfoodfacts.org' },
  { id: 'fda', url: 'https://www.ecfr.gov/current/title-21/section-101.9' },
  { id: 'ai', url: OWN },
  { id: 'repdb', url: COMPENDIUM_URL },
] as const;

export const hasOwnPage = ({ url }: (typeof DATA_SOURCES)[number]): boolean => url !== OWN;
