/** Scores of a check-in that tell how the day was, and of no complaint. */
export const NOT_SYMPTOMS: readonly string[] = ['mood', 'energy'];

/** Names the data that an insight was written for, in the length that the server takes. */
export const refreshKeyOf = (text: string | null): string => text?.slice(0, 32) || 'none';
