import type { IconProps } from '@/ui';

/** An icon of the kit by its name, or a drawing on the same grid of 24 units. */
export type Glyph = Pick<IconProps, 'name' | 'd'>;

export const BARCODE_ICON: Glyph = {
  d: 'M3 8V6a2 2 0 0 1 2-2h2M17 4h2a2 2 0 0 1 2 2v2M21 16v2a2 2 0 0 1-2 2h-2M7 20H5a2 2 0 0 1-2-2v-2M7.2 8.5v7M10.4 8.5v7M13.6 8.5v7M16.8 8.5v7',
};

export const BREAD: Glyph = {
  d: 'M6 11.2A3.7 3.7 0 0 1 7.2 4h9.6A3.7 3.7 0 0 1 18 11.2V19a1 1 0 0 1-1 1H7a1 1 0 0 1-1-1zM10 12l2-2M11 15.5l3-3',
};

export const AVOCADO: Glyph = {
  d: 'M12 3c-2.4 0-3.3 2.3-4 4.5C7.3 9.7 5.5 11.5 5.5 14.5a6.5 6.5 0 0 0 13 0c0-3-1.8-4.8-2.5-7C15.3 5.3 14.4 3 12 3zM9.3 14.5a2.7 2.7 0 1 0 5.4 0a2.7 2.7 0 1 0-5.4 0',
};

export const LEAF: Glyph = { d: 'M6 18C2.5 10 9 4 20 4c0 11-6 17.5-14 14zM4 20L15 9' };

export const EGG: Glyph = {
  d: 'M12 3C8 3 4.8 8.5 4.8 13.5C4.8 18 8 21 12 21s7.2-3 7.2-7.5C19.2 8.5 16 3 12 3zM9.2 14a2.8 2.8 0 1 0 5.6 0a2.8 2.8 0 1 0-5.6 0',
};

export const GRAIN: Glyph = {
  d: 'M12 22V3M12 11C8.5 11 6.5 9 6.5 5.5C10 5.5 12 7.5 12 11c0-3.5 2-5.5 5.5-5.5C17.5 9 15.5 11 12 11M12 18c-3.5 0-5.5-2-5.5-5.5C10 12.5 12 14.5 12 18c0-3.5 2-5.5 5.5-5.5C17.5 16 15.5 18 12 18',
};

export const DROP: Glyph = {
  d: 'M12 3c-3 4-6.5 7.5-6.5 11.5a6.5 6.5 0 0 0 13 0C18.5 10.5 15 7 12 3z',
};
