export const BARCODE_FORMATS = ['ean_13', 'ean_8', 'upc_a', 'upc_e'] as const;

export const isBarcode = (code: string): boolean => /^\d{8,14}$/.test(code.trim());

/** Of the codes in one picture, the first that names a product. */
export const firstProductCode = (codes: readonly string[]): string | null =>
  codes.find(isBarcode)?.trim() ?? null;

/** What the worker answers to each picture. */
export type FromReader = { kind: 'read'; codes: string[] } | { kind: 'failed' };
