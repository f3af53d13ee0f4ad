import type { Frame, Page } from 'playwright-core';
import { READY_TIMEOUT_MS } from '@/features/garden/stage3d/engine';
import { createView } from '@/features/garden/stage3d/scene/view';
import { type Spot, START } from '@/features/garden/stage3d/scene/world/layout';
import { ALIVE } from '@/ui/scene3d/protocol';

/**
 * A screen waits for its 3D page however busy this machine is, and never takes a slow one for dead.
 * It keeps all that the page says in `said`, with the milliseconds since its frame was put in.
 */
export const hearScenes = (page: Page) =>
  page.addInitScript(`if (parent === window) {
    const wait = setTimeout;
    window.setTimeout = (run, ms, ...rest) => wait(run, ms === ${READY_TIMEOUT_MS} ? 1e9 : ms, ...rest);
    setInterval(() => {
      const source = document.querySelector('iframe')?.contentWindow;
      if (source) dispatchEvent(new MessageEvent('message', { source, data: ${JSON.stringify(ALIVE)} }));
    }, 500);
    window.said = [];
    let since = 0;
    const { createElement } = Document.prototype;
    Document.prototype.createElement = function (tag, ...rest) {
      if (tag === 'iframe') since = performance.now();
      return createElement.call(this, tag, ...rest);
    };
    addEventListener('message', ({ data }) => {
      if (typeof data === 'string') said.push({ text: data, ms: performance.now() - since });
    });
  }`);

export const saidOn = (page: Page) => page.evaluate<{ text: string; ms: number }[]>('said');

/**
 * For a 3D page every frame lasts 20 ms, at which it keeps its quality level. While `film.isHeld`
 * its time stands, and `film.next(ms)` plays one frame. `film.calls` and `film.triangles` count
 * what it draws.
 */
export const filmScenes = (page: Page) =>
  page.addInitScript(`if (parent !== window) {
    let waiting = new Map();
    let [time, count] = [0, 0];
    const next = (ms) => {
      const due = waiting;
      waiting = new Map();
      time += ms;
      for (const run of due.values()) run(time);
    };
    const frame = requestAnimationFrame.bind(window);
    window.film = { isHeld: false, next, frame: () => new Promise(frame), calls: 0, triangles: 0 };
    window.requestAnimationFrame = (run) => (waiting.set(++count, run), count);
    window.cancelAnimationFrame = (id) => waiting.delete(id);
    const loop = () => (film.isHeld || next(20), frame(loop));
    frame(loop);
    for (const [name, corners] of [['drawElements', 1], ['drawArrays', 2]]) {
      const draw = WebGL2RenderingContext.prototype[name];
      WebGL2RenderingContext.prototype[name] = function (...given) {
        film.calls += 1;
        film.triangles += given[corners] / 3;
        draw.apply(this, given);
      };
    }
  }`);

export const sceneOf = async (page: Page): Promise<Frame> =>
  (await (await page.locator('iframe').elementHandle())!.contentFrame())!;

/** From home. Waits until the page shows the garden. */
export const enter3DGarden = async (page: Page): Promise<Frame> => {
  await page.getByTestId('home-garden').tap();
  const scene = await sceneOf(page);
  await scene.waitForFunction(
    () => document.getElementById('c')?.getAnimations()[0]?.playState === 'finished',
    null,
    { polling: 100, timeout: 60_000 },
  );
  await page.getByTestId('garden-back').tap({ trial: true });
  return scene;
};

/** Where something is on the screen while the view rests as it began, with Zizu at his start. */
export const inFirstView = async (page: Page, spot: Spot, height: number) => {
  const stage = (await page.getByTestId('garden-3d').boundingBox())!;
  const view = createView();
  view.resize(stage.width, stage.height);
  view.settle(START);
  const { x, y } = view.pointOf(spot, height);
  return { x: stage.x + x, y: stage.y + y };
};
