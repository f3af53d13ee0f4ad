/*
 * Runs the 3D picture on which an injection site is chosen. A state message recolours the skin and
 * sends the turntable and the look towards a new view; each frame then steps both, poses the
 * figure and answers whether there is something to draw. Touches go the other way: a tap is
 * resolved to a place and posted as an event, and the area changes only when a new state arrives.
 * These steps share the module's variables.
 */
import { liveLights } from '@design/zizu';
import { Group, NeutralToneMapping, PerspectiveCamera, Scene } from 'three';
import { createTurntable, openChannel, openStage, type Stage, watchHand } from '@/ui/scene3d/page';
import type { InjectionSite } from '../../records';
import { AREA_COLOR, CHOSEN_AREA_COLOR } from '../flat/area-colors';
import type { SiteSceneEvent, SiteSceneMessage, SiteSceneState } from './messages';
import { openFigure, prepareFace } from './scene/figure';
import { createGround } from './scene/ground';
import { FACES, poseAt } from './scene/life';
import { createLook } from './scene/look';
import { createPicker } from './scene/pick';
import { createSkinPaint, paintSkin } from './scene/skin';
import { VIEWS, WHOLE } from './scene/views';

/** He comes round to the viewer when he is first shown: so everybody sees that he can be turned. */
const ENTRY_TURN = -1.3;

/** How long a touch on the right place pleases him. */
const GLAD_MS = 700;

/** Less than this nobody sees, in radians or lengths of the scene. */
const UNSEEN = 2e-4;

/**
 * Both begin undefined, so code that may run before the stage is open or the first state is in
 * reads them with a question mark.
 */
let stage: Stage | undefined;
let state: SiteSceneState | undefined;

const channel = openChannel((value) => {
  const message = value as SiteSceneMessage;
  if (message.type === 'pause') stage?.pause(message.paused);
  else take(message);
});
const post = (event: SiteSceneEvent) => channel.post(event);
addEventListener('error', ({ message }) => post({ type: 'failed', message }));

const camera = new PerspectiveCamera(24, 1, 0.5, 30);
const look = createLook(camera, WHOLE);
const table = createTurntable(ENTRY_TURN, WHOLE.tilt);
const paint = createSkinPaint();

const { figure, body, skull } = openFigure();
paintSkin(body, paint);
const turned = new Group().add(figure);
const { ground, tint } = createGround();
const scene = new Scene().add(turned, ground, ...liveLights());
const touched = createPicker(camera, body, skull);

/**
 * Milliseconds summed up from the frames, not the time of day. gladUntil is on the same scale.
 */
let time = 0;
let gladUntil = 0;
let isStale = true;

/** Answers whether there is anything new to see. */
const update = (elapsedMs: number, isStill: boolean): boolean => {
  time += elapsedMs;
  // A copy, because look.place changes the camera's position in place.
  const from = camera.position.clone();
  const before = turned.rotation.y;
  table.step(elapsedMs);
  look.step(elapsedMs);
  turned.rotation.y = table.turn();
  look.place(table.turn(), table.tilt());
  const isGlad = !isStill && time < gladUntil;
  figure.pose(poseAt(time, table.turn(), { isStill, isGlad }));
  const way = Math.abs(table.turn() - before) + camera.position.distanceTo(from);
  // In motion every frame is new, as the time drives the pose. Standing still, a frame counts only
  // after a new state or a move of more than 0.0002.
  const isNew = !isStill || isStale || way > UNSEEN;
  isStale = false;
  return isNew;
};

/** Without motion everything is at its goal at once, and drawn when it changes. */
const redraw = () => {
  if (!state?.reduced) return;
  table.settle();
  look.settle();
  update(0, true);
  stage?.redraw();
};

const take = (next: SiteSceneState) => {
  // Has to be compared before the state is replaced. With no state yet the left side is undefined,
  // so a first area of null is a move too.
  const isMove = state?.area !== next.area;
  state = next;
  isStale = true;
  for (const site of Object.keys(paint.sites) as InjectionSite[]) {
    paint.sites[site].tone.set(toneOf(site, next));
    paint.sites[site].isBold = site === next.site;
  }
  paint.ring.set(next.colors.primary);
  tint(next.colors.soft);
  // With the same area the view is left alone, so a new colour or site does not undo how the
  // figure was turned by hand.
  if (isMove) {
    const view = next.area ? VIEWS[next.area] : WHOLE;
    table.face(view.turn, view.tilt);
    look.show(view);
  }
  stage?.setStill(next.reduced);
  redraw();
};

const toneOf = (site: InjectionSite, { site: chosen, last, colors }: SiteSceneState): string => {
  // Being chosen wins over being the last site.
  if (site === chosen) return CHOSEN_AREA_COLOR;
  return site === last?.site ? colors.muted : AREA_COLOR;
};

const tap = (x: number, y: number) => {
  const place = touched(x, y);
  if (place === 'figure' || place === 'ground') {
    if (state?.area) post({ type: 'back' });
    return;
  }
  // A tap at 5000 keeps him glad until 5700. The navel counts as well as the sites.
  gladUntil = time + GLAD_MS;
  if (place === 'navel') post({ type: 'navel' });
  else if (place === 'abdomen_left' || place === 'abdomen_right') {
    post({ type: 'area', area: 'abdomen', site: place });
  } else post({ type: 'area', area: place, site: place });
};

/**
 * A copy, since the frames empty it: one face is prepared in each, the last of the list first.
 */
const facesToCome = [...FACES];

stage = openStage({
  channel,
  scene,
  camera,
  toneMapping: NeutralToneMapping,
  onResize: (width, height) => {
    // The camera's distance depends on the aspect, so the camera is placed again; zero
    // milliseconds leave the time as it is.
    camera.aspect = width / height;
    camera.updateProjectionMatrix();
    update(0, true);
  },
  onFrame: (elapsedMs, isStrained) => {
    const next = facesToCome.pop();
    if (next) prepareFace(figure, next);
    return update(elapsedMs, isStrained);
  },
  onLost: () => post({ type: 'failed', message: 'lost' }),
});
// Seen from near, he runs out of the picture; a hard edge would cut him off.
stage.canvas.style.maskImage = 'linear-gradient(transparent, #000 24px)';
watchHand(stage.canvas, {
  onHold: table.hold,
  onDrag: (dx, dy, ms) => {
    // Under reduced motion redraw settles the turn at once, so the figure follows the finger
    // without a glide.
    table.drag(dx, dy, ms);
    redraw();
  },
  onRelease: table.release,
  onTap: tap,
});
stage.shown.then(() => post({ type: 'ready' }));
