import { liveLights } from '@design/zizu';
import { Group, NeutralToneMapping, PerspectiveCamera, Scene } from 'three';
import { openChannel, openStage, type Stage } from '@/ui/scene3d/page';
import type { InjectionArea } from '../../injection-places';
import type { InjectionSite } from '../../records';
import { AREA_COLOR, CHOSEN_AREA_COLOR } from '../site/area-colors';
import type { SiteSceneEvent, SiteSceneMessage, SiteSceneState } from './messages';
import { openFigure, prepareFace } from './scene/figure';
import { watchHand } from './scene/fingers';
import { createGround } from './scene/ground';
import { createLife, FACES } from './scene/life';
import { createLook } from './scene/look';
import { createPicker } from './scene/pick';
import { createSkinPaint, paintSkin } from './scene/skin';
import { createTurntable } from './scene/turntable';
import { VIEWS, WHOLE } from './scene/views';

/** He comes round to the viewer when he is first shown, so that everybody sees that he can be turned. */
const ENTRY_TURN = -0.9;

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
const live = createLife();
const paint = createSkinPaint();

const { figure, body, skull } = openFigure();
paintSkin(body, paint);
const turned = new Group().add(figure);
const { ground, tint } = createGround();
const scene = new Scene().add(turned, ground, ...liveLights());
const touched = createPicker(camera, body, skull);

const update = (elapsedMs: number) => {
  table.step(elapsedMs);
  look.step(elapsedMs);
  turned.rotation.y = table.turn();
  figure.pose(live(elapsedMs, table.turn()));
  look.place(table.turn(), table.tilt());
};

const redraw = () => {
  if (!state?.reduced) return;
  table.settle();
  look.settle();
  update(0);
  stage?.redraw();
};

function take(next: SiteSceneState) {
  const before = state;
  state = next;
  for (const area of Object.keys(paint.areas) as InjectionArea[]) {
    paint.areas[area].tone.set(toneOf(area, next));
    paint.areas[area].isBold = area === next.area;
  }
  paint.ring.set(next.colors.primary);
  tint(next.colors.soft);
  if (!before || before.area !== next.area) {
    const view = next.area ? VIEWS[next.area] : WHOLE;
    table.face(view.turn, view.tilt);
    look.show(view);
  }
  stage?.setStill(next.reduced);
  redraw();
}

function toneOf(area: InjectionArea, { area: chosen, last, colors }: SiteSceneState): string {
  if (area === chosen) return CHOSEN_AREA_COLOR;
  return area === last?.area ? colors.muted : AREA_COLOR;
}

const tap = (x: number, y: number) => {
  const place = touched(x, y);
  if (place === 'navel') post({ type: 'navel' });
  else if (place !== 'figure' && place !== 'ground') {
    const site: InjectionSite = place;
    const area = site.startsWith('abdomen') ? 'abdomen' : (site as InjectionArea);
    post({ type: 'area', area, site });
  } else if (state?.area) post({ type: 'back' });
};

const facesToCome = [...FACES];

stage = openStage({
  channel,
  scene,
  camera,
  toneMapping: NeutralToneMapping,
  onResize: (width, height) => {
    camera.aspect = width / height;
    camera.updateProjectionMatrix();
    update(0);
  },
  onFrame: (elapsedMs) => {
    const next = facesToCome.pop();
    if (next) prepareFace(figure, next);
    update(elapsedMs);
  },
  onLost: () => post({ type: 'failed', message: 'lost' }),
});
watchHand(stage.canvas, {
  onHold: table.hold,
  onDrag: (dx, dy, ms) => {
    table.drag(dx, dy, ms);
    redraw();
  },
  onRelease: table.release,
  onTap: tap,
});
post({ type: 'ready' });
