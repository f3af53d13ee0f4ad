/** x and y are fractions of the image, from its top left; confidence runs from 0 to 1. */
export type PoseLandmark = { name: string; x: number; y: number; confidence: number };

/** What the model found in a photo. Where there is nobody, there are no landmarks. */
export type Detection = {
  imageWidth: number;
  imageHeight: number;
  landmarks: readonly PoseLandmark[];
  maskColumns: number;
  maskRows: number;
  /** One character for each cell, row by row; "1" is the person. */
  mask: string;
};

/** The addresses of the runtime's script, its WebAssembly and the two models. */
export type ModelFiles = Record<'runtime' | 'wasm' | 'detector' | 'landmarks', string>;

/** With no columns, the quick pass that finds only landmarks. */
export type Question = { files: ModelFiles } | { jpegBase64: string; maskColumns: number };

/** The worker answers each question in turn; the files with no detection. */
export type Answer = { ok: true; detection?: Detection } | { ok: false; reason: string };
