import {
  ALIVE,
  isQualityLevel,
  type QualityLevel,
  qualityReport,
  type SceneCall,
} from '../protocol';

/** What a scene's script has of the application: this, and nothing else. */
export type SceneChannel = {
  /** Null: the scene chooses. */
  startingQuality: QualityLevel | null;
  post: (event: { type: string }) => void;
  reportQuality: (level: QualityLevel) => void;
};

/** Takes the application's messages. Post "ready" once the scene can be shown. */
export const openChannel = (receive: (message: unknown) => void): SceneChannel => {
  const { receiver = '', quality } = document.documentElement.dataset;
  const home = window.parent;
  if (home === window) throw new Error('A scene runs in a frame of its own');
  const say = (value: unknown) => home.postMessage(value, '*');
  const receivers = globalThis as unknown as Record<string, { receive?: typeof receive }>;
  receivers[receiver] = { receive };

  addEventListener('message', ({ source, data }: MessageEvent<Partial<SceneCall>>) => {
    if (source !== home) return;
    if (data.receiver === undefined) say(ALIVE);
    else receivers[data.receiver]?.receive?.(JSON.parse(data.message ?? 'null'));
  });
  // A link would take the scene away from under its screen.
  addEventListener('click', (event) => {
    if ((event.target as Element).closest?.('a')) event.preventDefault();
  });
  say(ALIVE);

  const level = Number(quality ?? Number.NaN);
  return {
    startingQuality: isQualityLevel(level) ? level : null,
    post: (event) => say(JSON.stringify(event)),
    reportQuality: (settled) => say(qualityReport(settled)),
  };
};
