import {
  type Camera,
  NoToneMapping,
  PCFShadowMap,
  type Scene,
  type ToneMapping,
  WebGLRenderer,
} from 'three';
import type { SceneChannel } from './channel';
import { controlQuality, DEFAULT_LEVEL, QUALITY_LEVELS } from './quality';

export type Stage = {
  canvas: HTMLCanvasElement;
  /** Nothing is drawn while paused. */
  pause: (paused: boolean) => void;
  /** Without motion a picture is drawn only when asked for. */
  setStill: (still: boolean) => void;
  redraw: () => void;
};

type StageOptions = {
  channel: SceneChannel;
  scene: Scene;
  camera: Camera;
  toneMapping?: ToneMapping;
  /** Sets the camera for a picture of that shape. */
  onResize: (width: number, height: number) => void;
  /** Moves the scene to its next moment. */
  onFrame: (elapsedMs: number) => void;
  /** The device took the drawing away, and with it all that was on it. */
  onLost: () => void;
};

const LONGEST_STEP_MS = 100;

/** Draws a scene over the whole page, as fine as the device can do it smoothly. */
export const openStage = (options: StageOptions): Stage => {
  const { channel, scene, camera, onResize, onFrame, onLost } = options;
  const canvas = document.getElementById('c') as HTMLCanvasElement;
  fillPage(canvas);
  const start = channel.startingQuality ?? DEFAULT_LEVEL;
  const renderer = new WebGLRenderer({
    canvas,
    alpha: true,
    antialias: QUALITY_LEVELS[start]!.antialias,
  });
  renderer.shadowMap.type = PCFShadowMap;
  renderer.toneMapping = options.toneMapping ?? NoToneMapping;

  const refresh = () => {
    const { pixelRatio, shadowSize } = QUALITY_LEVELS[control.level()]!;
    renderer.shadowMap.enabled = shadowSize > 0;
    renderer.setPixelRatio(Math.min(devicePixelRatio, pixelRatio));
    renderer.setSize(innerWidth, innerHeight, false);
    onResize(innerWidth, innerHeight);
    renderer.render(scene, camera);
  };
  const control = controlQuality(start, (level) => {
    channel.reportQuality(level);
    refresh();
  });

  let isPaused = false;
  let isStill = false;
  let last: number | null = null;
  const step = (now: number) => {
    const elapsed = last === null ? 0 : now - last;
    last = now;
    onFrame(Math.min(elapsed, LONGEST_STEP_MS));
    renderer.render(scene, camera);
    if (elapsed > 0) control.frame(elapsed);
  };
  const run = () => {
    last = null;
    renderer.setAnimationLoop(isPaused || isStill ? null : step);
  };

  addEventListener('resize', refresh);
  canvas.addEventListener('webglcontextlost', onLost);
  refresh();
  channel.reportQuality(start);
  canvas.style.visibility = 'visible';
  run();

  return {
    canvas,
    pause: (paused) => {
      isPaused = paused;
      run();
    },
    setStill: (still) => {
      isStill = still;
      run();
    },
    redraw: () => {
      if (!isPaused) renderer.render(scene, camera);
    },
  };
};

// By script, since the application's policy knows no style written into a page.
const fillPage = (canvas: HTMLCanvasElement) => {
  for (const element of [document.documentElement, document.body]) {
    Object.assign(element.style, {
      height: '100%',
      margin: '0',
      overflow: 'hidden',
      background: 'transparent',
      touchAction: 'none',
      userSelect: 'none',
      webkitUserSelect: 'none',
      webkitTapHighlightColor: 'transparent',
    });
  }
  Object.assign(canvas.style, {
    display: 'block',
    width: '100%',
    height: '100%',
    touchAction: 'none',
    visibility: 'hidden',
  });
};
