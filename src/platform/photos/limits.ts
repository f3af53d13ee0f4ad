export const MAX_EDGE_PX = 1024;
export const MAX_JPEG_BYTES = 1_048_576;
export const JPEG_QUALITIES = [80, 65, 50, 35] as const;

export const fitWithin = (width: number, height: number, maxEdge = MAX_EDGE_PX) => {
  const longest = Math.max(width, height);
  const scaled = (edge: number) =>
    longest > maxEdge ? Math.max(1, Math.round((edge * maxEdge) / longest)) : Math.round(edge);
  return { width: scaled(width), height: scaled(height) };
};

/** At the best quality that fits; null when none does. */
export const encodeWithinLimit = async (
  encode: (quality: number) => Promise<Uint8Array>,
  maxBytes = MAX_JPEG_BYTES,
): Promise<Uint8Array | null> => {
  for (const quality of JPEG_QUALITIES) {
    const bytes = await encode(quality);
    if (bytes.length > 0 && bytes.length <= maxBytes) return bytes;
  }
  return null;
};
