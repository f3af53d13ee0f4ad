import page from './site.scene?page';

/** Zizu to turn and touch, with everything he needs in one document. */
export const SITE_3D_HTML: string = page;
