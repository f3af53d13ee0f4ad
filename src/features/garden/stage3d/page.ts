import page from './garden.scene?page';

/** The garden and Zizu, with everything they need in one document. */
export const GARDEN_3D_HTML: string = page;
