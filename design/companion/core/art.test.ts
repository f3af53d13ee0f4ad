import { describe, expect, it } from 'vitest';
import {
  ACCESSORIES,
  ANIMAL_THEMES,
  BADGE_ICONS,
  BADGE_SHAPES,
  badgeColors,
  blendPose,
  blinkOpen,
  breatheGuidePose,
  breathPhaseAt,
  type ClipId,
  type CompanionRig,
  composeBadge,
  composeCompanion,
  composePropPreview,
  composeRoom,
  composeShareCard,
  contrast,
  createClip,
  type DisplayList,
  layoutDigits,
  mirrorPart,
  mixHex,
  PROP_KINDS,
  pandaSoftRound as panda,
  parseHex,
  type RigPart,
  type RoomItemState,
  restPose,
  roomWallAt,
  type ShareCardOptions,
  sampleClip,
  shapeBox,
  timeOfDayAt,
  transform,
  validateRig,
  worldMatrices,
  zzzPositions,
} from '.';

const rest = restPose(panda);
const LOOK = { size: 544, room: 'light', background: false } as const;

const drawsOf = (ops: DisplayList) => ops.filter((op) => op.op === 'draw');
const firstIn = (ops: DisplayList, hex: string) =>
  drawsOf(ops).findIndex(({ paint }) => String(paint.color) === String(parseHex(hex)));
const rounded = (value: unknown) =>
  JSON.parse(
    JSON.stringify(value, (_, n) => (typeof n === 'number' ? Math.round(n * 100) / 100 : n)),
  );
const partOf = (id: string) => panda.parts.find((part) => part.id === id) as RigPart;

const expectSound = (ops: DisplayList) => {
  const count = (name: string) => ops.filter(({ op }) => op === name).length;
  expect(count('save')).toBe(count('restore'));
  // JSON writes a number that is not finite as null.
  expect(JSON.stringify(ops)).not.toContain('null');
};

describe('the companion', () => {
  it('begins with its place and its shadow', () => {
    expect(composeCompanion(panda, rest, LOOK).slice(0, 3)).toEqual([
      { op: 'save' },
      { op: 'concat', matrix: [1, 0, 16, 0, 1, 40, 0, 0, 1] },
      {
        op: 'draw',
        geometry: { kind: 'oval', l: 106, t: 458, r: 406, b: 490 },
        paint: { style: 'fill', color: parseHex('#3E3548', 36 / 255) },
      },
    ]);
  });

  it('wears a scarf under its head, and holds a paw in front of its glasses', () => {
    const scarved = composeCompanion(panda, rest, { ...LOOK, accessory: 'scarf' });
    expect(firstIn(scarved, '#FF8FA3')).toBeLessThan(firstIn(scarved, '#2E2638'));
    expect(firstIn(scarved, '#FF8FA3')).toBeGreaterThan(firstIn(scarved, '#FFF9F2'));
    const waving = composeCompanion(panda, createClip(panda, 'wave').still, {
      ...LOOK,
      accessory: 'glasses',
    });
    expect(firstIn(waving, '#F27A93')).toBeGreaterThan(firstIn(waving, '#2E2638'));
    expect(drawsOf(waving).at(-1)?.paint.color).toEqual(parseHex('#4B4159'));
  });

  it('is drawn soundly with everything it can wear, hold and vanish behind', () => {
    for (const accessory of ACCESSORIES) {
      for (const clip of ['sip', 'celebrate', 'outfit_swap', 'nap'] as const) {
        for (const pose of sampleClip(createClip(panda, clip), 2).poses)
          expectSound(composeCompanion(panda, pose, { ...LOOK, accessory }));
      }
    }
    for (const kind of [...PROP_KINDS, 'puff'] as const)
      expectSound(composePropPreview(panda, kind, { size: 100, room: 'dark', glint: 1 }));
  });

  it('shuts an eye of which only a slit would be left', () => {
    const showsPupil = (eyeOpen: number) =>
      firstIn(
        composeCompanion(panda, { ...rest, face: { ...rest.face, eyeOpen } }, LOOK),
        '#2E2638',
      ) >= 0;
    expect([0.2, 0.5].map(showsPupil)).toEqual([false, true]);
  });

  it('passes a move of its body on to the head, but not a squash', () => {
    const channels = { body: transform({ dx: 7, sy: 0.5 }) };
    expect(rounded(worldMatrices(panda, { ...rest, channels }).get('eye.left'))).toEqual([
      1, 0, 7, 0, 1, 0, 0, 0, 1,
    ]);
  });

  it('keeps the letters of sleep inside the picture', () => {
    const zzz = [{ dx: 900, dy: -900, size: 1, alpha: 1, rot: 0 }];
    expect(zzzPositions(panda, { ...rest, zzz })).toEqual([{ x: 502, y: -14, extent: 26 }]);
  });

  it('names a colour or a clip that does not exist', () => {
    expect(() => composeCompanion({ ...panda, palette: {} }, rest, LOOK)).toThrow(
      'Unknown palette token "shadow" in rig panda.a-soft-round',
    );
    expect(() => createClip(panda, 'dance' as ClipId)).toThrow('Unknown clip dance');
  });
});

describe('motion', () => {
  it('samples a loop without its end, and any other clip with it', () => {
    expect(sampleClip(createClip(panda, 'happy'), 60).poses).toHaveLength(66);
    expect(sampleClip(createClip(panda, 'wave'), 30).poses).toHaveLength(73);
    expect(sampleClip(createClip(panda, 'wave'), 0.01)).toMatchObject({ frameMs: 2400 });
  });

  it('jumps as high as the animal can, and changes its outfit unseen', () => {
    expect(rounded(createClip(panda, 'happy').at(495))).toMatchObject({
      root: { dy: -50 },
      shadow: 0.55,
    });
    const swap = createClip(panda, 'outfit_swap');
    expect(rounded(swap.at(swap.swapAtMs ?? 0))).toMatchObject({
      root: { sx: 0 },
      puff: { alpha: 1 },
    });
  });

  it('blinks, and blends what cannot be mixed at the half', () => {
    expect([-1, 70, 109, 260].map(blinkOpen)).toEqual([1, 0, 0, 1]);
    const asleep = { ...createClip(panda, 'sleep').still, puff: { scale: 1.2, alpha: 0.8 } };
    expect(rounded(asleep.zzz.map(({ dy, alpha }) => [dy, alpha]))).toEqual([
      [-10.08, 0.8],
      [-38.08, 1],
      [-66.08, 0.71],
    ]);
    expect(blendPose(rest, asleep, 0.25)).toMatchObject({
      zzz: [],
      face: { eyeMood: 'open', eyeOpen: 0.75 },
      puff: { scale: 1.2, alpha: 0.2 },
    });
    expect(blendPose(rest, asleep, 0.5)).toMatchObject({
      zzz: asleep.zzz,
      face: { eyeMood: 'closed' },
    });
  });

  it.each([
    [-500, 'inhale', 0],
    [4000, 'hold', 0],
    [11_000, 'exhale', 0.5],
    [21_000, 'hold', 0.75],
  ])('is %d ms into the breathing at %s %d', (ms, phase, progress) => {
    expect(breathPhaseAt(ms)).toEqual({ phase, progress });
  });

  it('swells with a full breath', () => {
    const { channels } = breatheGuidePose(panda, { phase: 'hold', progress: 0.25 });
    expect(rounded(channels)).toMatchObject({ body: { sx: 1.05, sy: 1.08 }, head: { rot: 0.99 } });
  });
});

describe('rigs', () => {
  it('have all their faults told at once, in a fixed order', () => {
    const faulty: CompanionRig = {
      ...panda,
      formatVersion: 1,
      palette: { ...panda.palette, fur: '#FFF' },
      shadow: { token: 'gloom', rx: Number.NaN, ry: 16 },
      anchors: {
        ...panda.anchors,
        sparkles: [
          { x: 512, y: 0 },
          { x: -1, y: 10 },
        ],
      },
      personality: { ...panda.personality, tempo: 1.41 },
      parts: [
        ...panda.parts.filter(({ role }) => role !== 'mouth'),
        { ...partOf('ear.left'), id: 'horn', parent: 'horn' },
        { ...partOf('nose'), parent: 'hat', z: 99 },
      ],
    };
    expect(validateRig(faulty)).toEqual([
      'formatVersion must be 2, got 1',
      'palette.fur is not #RRGGBB[AA]: #FFF',
      'duplicate z 2 (horn)',
      'duplicate part id nose',
      'horn: parent cycle',
      'horn: left part without a right counterpart',
      'nose: unknown parent hat',
      'missing required role mouth',
      'personality.tempo = 1.41 is outside 0.6..1.4',
      'anchors.sparkles[1] is outside the design box',
      'unknown palette token gloom',
      'rig.shadow.rx is not a finite number',
    ]);
  });

  it('mirror left parts only, and no paths', () => {
    expect(partOf('eye.right')).toMatchObject({ z: 24, eye: { cx: 310, pupil: { dx: -1 } } });
    expect(() => mirrorPart(partOf('nose'), 256, 'x', 1)).toThrow(
      'Only left parts are mirrored (nose)',
    );
    expect(() => mirrorPart({ ...partOf('sprout'), side: 'left' }, 256, 'x', 1)).toThrow(
      'Path shapes are not mirrored',
    );
  });

  it.each([
    ['m 10 10 l 5 5 z', [10, 10, 15, 15]],
    ['M 0 0 Q 50 -50 1e2 0', [0, -50, 100, 0]],
    ['M 0 0 A 10 20 0 0 1 50 0', [0, -40, 90, 40]],
    ['M5 5 h10 V-3 Z l-1-1', [4, -3, 15, 5]],
    ['M 0 0 L 10', [0, 0, 0, 0]],
    ['M 0 0 Z 5 5', [0, 0, 0, 0]],
  ])('measure the path %s', (d, box) => {
    expect(Object.values(shapeBox({ kind: 'path', d }))).toEqual(box);
  });
});

it('mixes and compares colours', () => {
  expect(mixHex('#3E354824', '#ffffff', 0.5)).toBe('#9F9AA4');
  expect(roomWallAt(ANIMAL_THEMES.panda.dark, 'night')).toBe('#283130');
  expect(badgeColors('mint', 'light')).toMatchObject({ ghostRim: '#D0E4D5', ghostLine: '#576559' });
  expect(contrast('#000000', '#FFFFFF80')).toBeCloseTo(21);
});

describe('badges', () => {
  const badge = {
    shape: 'leaf',
    icon: 'sun',
    tone: 'mint',
    earned: true,
    size: 96,
    room: 'light',
  } as const;

  it('have a sprout until they are earned, in every shape and with every icon', () => {
    for (const shape of BADGE_SHAPES) {
      for (const icon of BADGE_ICONS) {
        for (const earned of [true, false]) {
          const ops = composeBadge({ ...badge, shape, icon, earned });
          expectSound(ops);
          expect(firstIn(ops, '#7DB98A') < 0).toBe(earned);
        }
      }
    }
  });

  it('name the first word that they do not know', () => {
    expect(() => composeBadge({ ...badge, icon: 'leaf', tone: 'calm' })).toThrow(
      'Unknown badge icon "leaf"',
    );
  });
});

describe('the share card', () => {
  const card = (changes: Partial<ShareCardOptions>) =>
    composeShareCard(panda, {
      format: 'portrait',
      size: 1080,
      theme: ANIMAL_THEMES.panda,
      scheme: 'light',
      pose: rest,
      accessory: null,
      options: {},
      ...changes,
    });

  it('turns around for a caption that runs from right to left', () => {
    const { ops, ...layout } = card({
      caption: { direction: 'rtl' },
      options: { streak: 12, badge: { shape: 'star', icon: 'heart', tone: 'rose' } },
    });
    expectSound(ops);
    expect(rounded(layout)).toMatchObject({
      width: 1080,
      height: 1350,
      caption: { rect: { x: 209.52, y: 1140.48, w: 766.8, h: 125.28 }, fontSize: 48 },
      companion: { x: 118.8, y: 181.44, w: 842.4 },
    });
    const shapes = rounded(drawsOf(ops).map(({ geometry }) => geometry));
    expect(shapes.at(-1)).toEqual({ kind: 'oval', l: 84, t: 1074, r: 164, b: 1154 });
    expect(shapes).toContainEqual({
      kind: 'shape',
      shape: expect.objectContaining({ w: 220.98, cx: 833.51, cy: 114 }),
    });
  });

  it('shows only a streak of whole days, and leaves the animal out when asked', () => {
    for (const streak of [0, 2.5]) expect(card({ options: { streak } })).toEqual(card({}));
    expect(card({ options: { streak: 1e6 } })).toEqual(card({ options: { streak: 99_999 } }));
    expect(firstIn(card({ companion: 'none' }).ops, '#FFF9F2')).toBe(-1);
  });

  it('sets Persian digits from left to right', () => {
    const { glyphs, width } = layoutDigits(120, 'persian');
    expect([width, ...glyphs.map(({ glyph, x }) => `${glyph.char} ${x}`)]).toEqual([
      158,
      '۱ 0',
      '۲ 50',
      '۰ 118',
    ]);
    expect(() => layoutDigits(2.5, 'latin')).toThrow('needs a non-negative integer, got 2.5');
  });
});

describe('the room', () => {
  const room = (hour: number, ...props: RoomItemState[]) =>
    composeRoom(ANIMAL_THEMES.fox.light, { timeOfDay: timeOfDayAt(hour), size: 256, props });
  const glows = (ops: DisplayList) =>
    drawsOf(ops).filter(({ paint }) => paint.style === 'fill' && paint.shader?.kind === 'radial')
      .length;

  it('shows the decor that is unlocked', () => {
    expectSound(room(12, { id: 'garland', unlocked: true }, { id: 'mobile', unlocked: true }));
    expect(room(12, { id: 'garland', unlocked: true }).length).toBeGreaterThan(room(12).length);
    expect(room(12, { id: 'rug', unlocked: false }).length).toBeLessThan(room(12).length);
    expect(
      room(12, { id: 'rug', unlocked: false }, { id: 'rug' }, { id: 'sofa', unlocked: true }),
    ).toEqual(room(12));
  });

  it('lights its lamp from the evening on, and the tin when asked', () => {
    expect([5.99, 6, 16.99, 17].map((hour) => glows(room(hour)))).toEqual([3, 1, 1, 3]);
    expect(glows(room(22, { id: 'lamp', unlocked: false }))).toBe(1);
    expect(glows(room(12, { id: 'pill_tin', glow: true }))).toBe(2);
  });
});
