/** A message to the page, for the object that it keeps under the receiver's name. */
export type SceneCall = { receiver: string; message: string };

/** The page's sign of life, sent when it opens and in answer to `PING`. Its texts are its own. */
export const ALIVE = { alive: true } as const;

export const PING = { ping: true } as const;

/** From the plainest and fastest, 0, to the finest, 9. */
export type QualityLevel = number;

export const isQualityLevel = (value: unknown): value is QualityLevel =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) <= 9;

/** The page, told by what name it is called and at which quality it starts: null lets it choose. */
export const withQuality = (html: string, receiver: string, level: QualityLevel | null): string => {
  const quality = level === null ? '' : ` data-quality="${level}"`;
  // Outside the script, which the page may only run as it was built.
  return html.replace(/<html\b/i, `<html data-receiver="${receiver}"${quality}`);
};

/** Events are written as JSON, so none of them can be taken for a report. */
export const qualityReport = (level: QualityLevel): string => `quality ${level}`;

export const qualityOf = (text: string): QualityLevel | null => {
  const digit = /^quality (\d)$/.exec(text)?.[1];
  return digit === undefined ? null : Number(digit);
};
