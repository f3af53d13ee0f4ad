import {
  type Camera,
  type Material,
  Mesh,
  NoToneMapping,
  PCFShadowMap,
  type Scene,
  type ToneMapping,
  WebGLRenderer,
} from 'three';
import { readDeviceKind } from '@/platform/device-kind';
import type { SceneChannel } from './channel';
import {
  CHIPLESS_LEVEL,
  controlQuality,
  DEFAULT_LEVEL,
  QUALITY_LEVELS,
  STRAINED_LEVEL,
} from './quality';

export type Stage = {
  canvas: HTMLCanvasElement;
  /** Kept once the first picture is really drawn, which may be long after it was asked for. */
  shown: Promise<void>;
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
  /**
   * Moves the scene to its next moment. On a strained device it leaves out what is mere decoration,
   * and answers false when nothing moves: then one fine picture stays until something does.
   */
  onFrame: (elapsedMs: number, isStrained: boolean) => boolean | undefined;
  /** The device took the drawing away, and with it all that was on it. */
  onLost: () => void;
};

const LONGEST_STEP_MS = 100;

/** Pixels for one layout unit in a picture that stays. */
const FINE_RATIO = 2;

/** It is drawn once more after so many frames: a browser under load may have lost the first. */
const AGAIN = 30;

/** Draws a scene over the whole page, as fine as the device can do it smoothly. */
export const openStage = (options: StageOptions): Stage => {
  const { channel, scene, camera, onResize, onFrame, onLost } = options;
  const canvas = document.getElementById('c') as HTMLCanvasElement;
  fillPage(canvas);
  // WebKit there halves the frames of such a page until it is tapped, and of all to save power.
  const mayHoldBack = readDeviceKind() === 'ios';
  const { startingQuality: kept } = channel;
  // A low level from an earlier visit can come of that alone.
  const isDoubtful = mayHoldBack && kept !== null && kept < DEFAULT_LEVEL;
  const start = (isDoubtful ? null : kept) ?? (hasGraphicsChip() ? DEFAULT_LEVEL : CHIPLESS_LEVEL);
  const renderer = new WebGLRenderer({
    canvas,
    alpha: true,
    antialias: QUALITY_LEVELS[start]!.antialias,
  });
  renderer.shadowMap.type = PCFShadowMap;
  renderer.toneMapping = options.toneMapping ?? NoToneMapping;

  let isFine = false;
  let size = '';
  const draw = () => {
    const wanted = isFine ? FINE_RATIO : QUALITY_LEVELS[control.level()]!.pixelRatio;
    const ratio = Math.min(devicePixelRatio, wanted);
    // Setting a size wipes the picture, also when it is the same as before.
    const next = [innerWidth, innerHeight, ratio].join();
    if (next !== size) renderer.setDrawingBufferSize(innerWidth, innerHeight, ratio);
    size = next;
    renderer.render(scene, camera);
  };
  const refresh = () => {
    const hasShadows = QUALITY_LEVELS[control.level()]!.shadowSize > 0;
    if (renderer.shadowMap.enabled !== hasShadows) {
      renderer.shadowMap.enabled = hasShadows;
      renewMaterials(scene);
    }
    onResize(innerWidth, innerHeight);
    // Asked for together, the shaders are prepared side by side.
    renderer.compile(scene, camera);
    draw();
  };
  const control = controlQuality(
    start,
    (level) => {
      channel.reportQuality(level);
      refresh();
    },
    mayHoldBack,
  );

  let isPaused = false;
  let isStill = false;
  let rested = 0;
  let last: number | null = null;
  const step = (now: number) => {
    const elapsed = last === null ? 0 : now - last;
    last = now;
    const isStrained = control.level() <= STRAINED_LEVEL;
    const isMoving = onFrame(Math.min(elapsed, LONGEST_STEP_MS), isStrained) !== false;
    isFine = !isMoving;
    rested = isMoving ? 0 : rested + 1;
    if (rested > 1 && rested !== AGAIN) return;
    draw();
    if (isMoving && elapsed > 0) control.frame(elapsed);
  };
  const run = () => {
    last = null;
    rested = 0;
    isFine = isStill;
    renderer.setAnimationLoop(isPaused || isStill ? null : step);
  };

  addEventListener('resize', refresh);
  canvas.addEventListener('webglcontextlost', onLost);
  // Left to itself, a closed page keeps its pictures for a while, and devices have room for few.
  addEventListener('pagehide', () => {
    canvas.removeEventListener('webglcontextlost', onLost);
    renderer.setAnimationLoop(null);
    renderer.forceContextLoss();
  });
  refresh();
  channel.reportQuality(start);
  canvas.style.visibility = 'visible';
  const shown = finished(renderer.getContext() as WebGL2RenderingContext).then(run);

  return {
    canvas,
    shown,
    pause: (paused) => {
      isPaused = paused;
      run();
      // What was asked for meanwhile.
      if (isStill && !paused) draw();
    },
    setStill: (still) => {
      isStill = still;
      run();
    },
    redraw: () => {
      if (!isPaused) draw();
    },
  };
};

/** Browsers without a graphics chip draw by themselves, and much slower. */
const hasGraphicsChip = (): boolean => {
  const gl = document.createElement('canvas').getContext('webgl2');
  const names = gl?.getExtension('WEBGL_debug_renderer_info');
  const device = names ? gl?.getParameter(names.UNMASKED_RENDERER_WEBGL) : '';
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return !/swiftshader|llvmpipe|softpipe|software|basic render/i.test(String(device));
};

/** Waits for the device without holding up the page. */
const finished = (gl: WebGL2RenderingContext): Promise<void> =>
  new Promise((resolve) => {
    const mark = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
    gl.flush();
    const look = () => {
      const isDone = !mark || gl.getSyncParameter(mark, gl.SYNC_STATUS) !== gl.UNSIGNALED;
      if (isDone) resolve();
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });

/** Shadows are part of the shaders, which are otherwise kept as they are. */
const renewMaterials = (scene: Scene): void =>
  scene.traverse((part) => {
    if (!(part instanceof Mesh)) return;
    for (const material of [part.material].flat() as Material[]) material.needsUpdate = true;
  });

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
