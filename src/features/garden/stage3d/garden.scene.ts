/*
 * Runs the garden inside its 3D page. Messages from the app and taps on the canvas set the view,
 * the world and the actor going; `update` then moves them on, frame by frame, and poses the figure
 * to match. Frames do nothing before the first state. What happens is posted back to the app, and
 * with reduced motion each movement jumps to its end.
 */
import { NeutralToneMapping, Scene } from 'three';
import { openChannel, openStage, type Stage, watchHand } from '@/ui/scene3d/page';
import type { GardenKind } from '../vocabulary';
import type { GardenSceneEvent, GardenSceneMessage, GardenSceneState } from './messages';
import { touchedAlong } from './scene/touch';
import { createView } from './scene/view';
import { createWorld } from './scene/world';
import { createActor } from './scene/zizu/actor';
import { FACES } from './scene/zizu/faces';
import { openFigure } from './scene/zizu/figure';
import { createHearts } from './scene/zizu/hearts';

const BACKGROUND = '#dff0dc';
const FADE_IN_MS = 260;

/**
 * Set near the end, when `openStage` returns; what is defined before that reaches it with `?.`.
 */
let stage: Stage | undefined;
let state: GardenSceneState | undefined;

const channel = openChannel((value) => {
  const message = value as GardenSceneMessage;
  if (message.type === 'pause') stage?.pause(message.paused);
  else if (message.type === 'state') take(message);
  else if (message.type === 'visit') visit(message.place);
  else actor.drink();
  answer();
});
const post = (event: GardenSceneEvent) => channel.post(event);
addEventListener('error', ({ message }) => post({ type: 'error', message }));

const view = createView();
const world = createWorld();
const figure = openFigure();
const hearts = createHearts();
const actor = createActor({
  viewer: view.turn,
  // Read at each call, so that the actor gets the leaves of the latest state. One without a spot
  // in the world is left out.
  leaves: () => state?.leaves.flatMap(({ id }) => world.leafSpot(id) ?? []) ?? [],
});
const scene = new Scene().add(world.root, figure.root, hearts.root);

let isStale = true;

/** Answers whether there is anything new to see. */
const update = (ms: number, isStrained: boolean): boolean => {
  const isStill = state?.reduced ?? false;
  // The view first: Zizu turns to where it is.
  const hasViewMoved = isStill ? view.settle(actor.standing()) : view.step(ms, actor.standing());
  const hasZizuMoved = isStill ? actor.skip(ms) : actor.step(ms, isStrained);
  const zizu = actor.standing();
  // `skip` may have moved him, so the view settles again on where he is now.
  if (isStill) view.settle(zizu);
  const moment = { camera: view.camera, zizu, isResting: isStill || isStrained };
  // `world.step` must stay first: behind something true it would not be called, and the world
  // would miss this time.
  const isNew = world.step(ms / 1000, moment) || hasViewMoved || hasZizuMoved || isStale;
  isStale = false;
  if (isNew) showZizu();
  return isNew;
};

const showZizu = () => {
  const { x, z, facing } = actor.standing();
  figure.pose(actor.pose(), actor.held());
  figure.root.position.set(x, 0, z);
  figure.root.rotation.y = facing;
  hearts.show(actor.heartsMs());
  hearts.root.position.set(x, 0, z);
  hearts.root.rotation.y = view.turn();
};

/** Without motion he has arrived, and said so, before the next touch can come. */
const answer = () => {
  if (state?.reduced) update(0, true);
  // Set after `update`, which clears it: the answer of that call is not used, so the next frame
  // still has to report the change.
  isStale = true;
};

const take = (next: GardenSceneState) => {
  // Asked before `state` is set, so that only the first state fades the canvas in.
  if (!state) fadeIn(next.reduced ? 0 : FADE_IN_MS);
  state = next;
  world.show(next);
  view.select(next.selected);
  actor.setTemper(next);
};

/** The first picture only prepares the device: until the first state it shows nobody's garden. */
const fadeIn = (duration: number) =>
  stage?.canvas.animate({ opacity: 1 }, { duration, fill: 'forwards' });

const visit = (place: GardenKind) => {
  view.select(place);
  actor.visit(place, () => post({ type: 'arrived', place }));
};

const tap = (x: number, y: number) => {
  const touched = touchedAlong(view.rayAt(x, y), world, actor.standing());
  if (touched?.kind === 'zizu') {
    post({ type: 'zizu' });
    actor.rejoice();
  } else if (touched?.kind === 'place') {
    // Posted before he sets out: the app hears `visit` ahead of `arrived`, even if he is there at
    // once.
    post({ type: 'visit', place: touched.place });
    visit(touched.place);
  } else if (touched) {
    post({ type: 'lawn' });
    if (touched.kind === 'lawn') actor.stroll(touched.spot);
    else actor.pick(world.leafSpot(touched.id)!, () => post({ type: 'leaf', id: touched.id }));
  }
  answer();
};

const facesToCome = Object.values(FACES);

showZizu();
stage = openStage({
  channel,
  scene,
  camera: view.camera,
  toneMapping: NeutralToneMapping,
  onResize: (width, height) => {
    view.resize(width, height);
    isStale = true;
    update(0, true);
  },
  onFrame: (elapsedMs, isStrained) => {
    if (!state) return false;
    // One face a frame, taken from the end until none is left, which spreads the work. `showZizu`
    // then puts him into his present pose.
    const next = facesToCome.pop();
    if (next) {
      figure.prepare(next);
      showZizu();
    }
    return update(elapsedMs, isStrained);
  },
  onLost: () => post({ type: 'error', message: 'lost' }),
});
// Hidden until `fadeIn`, whose animation outweighs this style and, with its forwards fill, goes on
// doing so. Until then the colour of the body shows.
stage.canvas.style.opacity = '0';
document.body.style.background = BACKGROUND;
watchHand(stage.canvas, {
  onHold: view.hold,
  onDrag: view.drag,
  onPinch: view.pinch,
  onRelease: view.release,
  onTap: tap,
});
stage.shown.then(() => post({ type: 'ready' }));
