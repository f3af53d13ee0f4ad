import runtime from '@litertjs/core/wasm/litert_wasm_compat_internal.js?url';
import wasm from '@litertjs/core/wasm/litert_wasm_compat_internal.wasm?url';
import landmarks from '@mediapipe/pose/pose_landmark_full.tflite?url';
import detector from '@mediapipe/pose/pose_solution_packed_assets.data?url';
import { keepModelFiles } from '../../offline/models';
import type { Answer, Detection, ModelFiles, Question } from './messages';

export type PoseModel = typeof poseModel;

/** There is one worker, from `open` to `close`. One that fails is replaced at the next question. */
export const poseModel = {
  /** Rejects when a file does not come. */
  keep: (): Promise<void> => keepModelFiles(Object.values(FILES)),
  open: async (): Promise<void> => {
    isOpen = true;
    await poseModel.keep();
    await currentLine().ready;
  },
  close: (): void => {
    isOpen = false;
    line?.end('closed');
  },
  /** Landmarks and a mask of square cells. */
  detect: async (jpegBase64: string, maskColumns: number): Promise<Detection> => {
    const { ready, ask } = currentLine();
    await ready;
    return (await ask({ jpegBase64, maskColumns })) as Detection;
  },
  detectPose: (jpegBase64: string): Promise<Detection> => poseModel.detect(jpegBase64, 0),
};

const FILES: ModelFiles = { runtime, wasm, detector, landmarks };

/** The files are at hand by then. Only a phone that kept none may fetch them once more. */
const LOAD_LIMIT_MS = 120_000;

let isOpen = false;
let line: ReturnType<typeof openLine> | null = null;

const currentLine = () => {
  if (!isOpen) throw new Error('closed');
  line ??= openLine(() => {
    line = null;
  });
  return line;
};

const openLine = (onEnd: () => void) => {
  const worker = new Worker(new URL('./pose.worker.js', import.meta.url));
  const waiting: ((answer: Answer) => void)[] = [];
  let ending: Answer | null = null;

  const end = (reason: string) => {
    if (ending) return;
    ending = { ok: false, reason };
    worker.terminate();
    onEnd();
    for (const tell of waiting.splice(0)) tell(ending);
  };
  worker.onerror = () => end('the worker did not start');
  worker.onmessage = ({ data }: MessageEvent<Answer>) =>
    data.ok ? waiting.shift()?.(data) : end(data.reason);

  const ask = async (question: Question) => {
    const answer =
      ending ??
      (await new Promise<Answer>((resolve) => {
        waiting.push(resolve);
        worker.postMessage(question);
      }));
    if (!answer.ok) throw new Error(answer.reason);
    return answer.detection;
  };
  const timer = setTimeout(() => end('the model did not load'), LOAD_LIMIT_MS);
  const ready = ask({ files: FILES }).finally(() => clearTimeout(timer));
  return { ready, ask, end };
};
