// Runs in the worker: loads the two models and hands them squares cut from a photo.
import { loadAndCompile, loadLiteRt, Tensor } from '@litertjs/core';
import type { Detection, ModelFiles, Question } from './messages';
import {
  type Crop,
  cropOfDetector,
  DETECTOR_SIDE,
  LANDMARK_SIDE,
  landmarksOf,
  maskOf,
  poseOf,
  tighterCrop,
} from './outputs';

export const answer = async (question: Question): Promise<Detection | undefined> => {
  if ('files' in question) {
    models = await load(question.files);
    return undefined;
  }
  const bytes = Uint8Array.from(atob(question.jpegBase64), (letter) => letter.charCodeAt(0));
  const photo = await createImageBitmap(new Blob([bytes], { type: 'image/jpeg' }));
  try {
    return await detect(photo, question.maskColumns);
  } finally {
    photo.close();
  }
};

let models: Awaited<ReturnType<typeof load>>;

const load = async (files: ModelFiles) => {
  Object.assign(self, { Module: { locateFile: () => files.wasm } });
  await loadLiteRt(files.runtime);
  const [detector, landmarks] = await Promise.all([
    loadModel(files.detector, DETECTOR_SIDE, -1),
    loadModel(files.landmarks, LANDMARK_SIDE, 0),
  ]);
  return { detector, landmarks };
};

const detect = async (photo: ImageBitmap, maskColumns: number): Promise<Detection> => {
  const { width, height } = photo;
  const poseIn = async (crop: Crop | null) =>
    crop && poseOf(await models.landmarks(photo, crop), crop);
  const whole = { x: width / 2, y: height / 2, side: Math.max(width, height) };
  let pose = await poseIn(cropOfDetector(await models.detector(photo, whole), whole));
  if (pose && maskColumns > 0) pose = await poseIn(tighterCrop(pose));
  const maskRows = Math.round((maskColumns * height) / width);
  return {
    imageWidth: width,
    imageHeight: height,
    landmarks: pose ? landmarksOf(pose, width, height) : [],
    maskColumns,
    maskRows,
    mask: pose
      ? maskOf(pose, width / maskColumns, maskColumns, maskRows)
      : '0'.repeat(maskColumns * maskRows),
  };
};

/** The model takes a square of `side` pixels, with colours from `black` to 1. */
const loadModel = async (address: string, side: number, black: number) => {
  const model = await loadAndCompile(address, { accelerator: 'wasm' });
  const canvas = new OffscreenCanvas(side, side).getContext('2d', { willReadFrequently: true })!;
  canvas.imageSmoothingQuality = 'high';
  const values = new Float32Array(side * side * 3);

  return async (photo: ImageBitmap, crop: Crop): Promise<Float32Array[]> => {
    const scale = side / crop.side;
    const [left, top] = [side / 2 - crop.x * scale, side / 2 - crop.y * scale];
    canvas.fillRect(0, 0, side, side);
    canvas.drawImage(photo, left, top, photo.width * scale, photo.height * scale);
    const { data } = canvas.getImageData(0, 0, side, side);
    for (let at = 0; at < values.length; at += 1) {
      values[at] = black + ((1 - black) * data[at + Math.floor(at / 3)]!) / 255;
    }
    // Tensors live in the runtime's own memory, which nothing collects.
    const input = new Tensor(values, [1, side, side, 3]);
    const outputs = await model.run(input).finally(() => input.delete());
    const copies = outputs.map((output) => new Float32Array(output.toTypedArray()));
    for (const output of outputs) output.delete();
    return copies;
  };
};
