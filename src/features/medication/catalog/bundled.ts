import { parseCatalog } from './parse';
import { CATALOG_DOCUMENT } from './products';

/** Works offline from the first start, until the server has sent one. */
export const BUNDLED_CATALOG = parseCatalog(CATALOG_DOCUMENT);
