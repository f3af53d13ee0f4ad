/*
 * Checks a rig and gathers its faults as messages instead of stopping at the first, so a sound rig
 * yields an empty list. validateRig spreads the results of small checks into one array, and those
 * are built on faultIf, which turns a condition into a list of one message or none. The checks
 * share no state and depend on no order beyond that of the messages. The last one walks the entire
 * rig as raw data, because values that satisfy the types can still be NaN or something JSON cannot
 * hold.
 */
import type { Point } from '../display-list';
import {
  type CompanionRig,
  RIG_FORMAT_VERSION,
  type RigLayer,
  type RigPart,
  type RigPersonality,
} from './format';

/** Everything that is wrong with a rig, all at once; nothing when it is sound. */
export const validateRig = (rig: CompanionRig): string[] => [
  ...faultIf(
    rig.formatVersion !== RIG_FORMAT_VERSION,
    `formatVersion must be ${RIG_FORMAT_VERSION}, got ${rig.formatVersion}`,
  ),
  ...Object.entries(rig.palette).flatMap(([token, value]) =>
    faultIf(!COLOUR.test(value), `palette.${token} is not #RRGGBB[AA]: ${value}`),
  ),
  ...repeatFaults(rig.parts),
  ...treeFaults(rig.parts),
  ...REQUIRED_ROLES.flatMap((role) =>
    faultIf(!rig.parts.some((part) => part.role === role), `missing required role ${role}`),
  ),
  ...personalityFaults(rig.personality),
  ...anchorFaults(rig),
  ...[...new Set(tokensOf(rig))].flatMap((token) =>
    faultIf(!Object.hasOwn(rig.palette, token), `unknown palette token ${token}`),
  ),
  ...dataFaults(rig, 'rig'),
];

/**
 * Six or eight hex digits in either case; short forms such as #FFF fail. Without a g flag, test
 * keeps no position between calls, so one shared expression serves every entry.
 */
const COLOUR = /^#([0-9a-f]{6}|[0-9a-f]{8})$/i;

const REQUIRED_ROLES = ['body', 'head', 'eye', 'mouth', 'arm', 'leg'] as const;

/**
 * Both bounds are allowed values. The Record over the personality's keys makes the compiler ask
 * for a range as soon as a field is added there.
 */
const RANGES: Record<keyof RigPersonality, readonly [min: number, max: number]> = {
  breathDepth: [0, 0.1],
  bounceHeight: [0, 120],
  squash: [0, 0.3],
  springFrequency: [1, 40],
  springDamping: [0.05, 1.5],
  earFollow: [0, 3],
  armLift: [0, 120],
  napTilt: [-30, 30],
  tempo: [0.6, 1.4],
  waveAngle: [0, 90],
  walkStep: [0, 40],
  stretchReach: [0, 160],
  headTuck: [0, 1],
  tailWag: [0, 45],
};

const faultIf = (isFaulty: boolean, message: string): string[] => (isFaulty ? [message] : []);

/**
 * Compares each part only with those before it, so the first holder of an id or z is not reported:
 * three parts with z 5 give two faults.
 */
const repeatFaults = (parts: readonly RigPart[]) =>
  parts.flatMap(({ id, z }, index) => {
    const earlier = parts.slice(0, index);
    return [
      ...faultIf(
        earlier.some((part) => part.id === id),
        `duplicate part id ${id}`,
      ),
      ...faultIf(
        earlier.some((part) => part.z === z),
        `duplicate z ${z} (${id})`,
      ),
    ];
  });

const treeFaults = (parts: readonly RigPart[]) => {
  // The key type admits null so that a parent can be looked up as it is. No part has the id null,
  // so the lookup from a root gives undefined and ends the walk below.
  const byId = new Map<string | null, RigPart>(parts.map((part) => [part.id, part]));
  // Remembers the parts it has met, not just the starting one; otherwise a part that hangs below a
  // cycle without belonging to it would loop for ever. Such a part is reported too.
  const runsInCircle = (part: RigPart) => {
    const met = new Set<RigPart>();
    for (let at: RigPart | undefined = part; at; at = byId.get(at.parent)) {
      if (met.has(at)) return true;
      met.add(at);
    }
    return false;
  };
  return parts.flatMap((part) => {
    const { id, parent, role, side } = part;
    // A twin must share both role and parent: a left ear on the head is not matched by a right ear
    // on the body.
    const hasTwin = parts.some(
      (other) => other.side === 'right' && other.role === role && other.parent === parent,
    );
    return [
      ...faultIf(parent !== null && !byId.has(parent), `${id}: unknown parent ${parent}`),
      ...faultIf(runsInCircle(part), `${id}: parent cycle`),
      ...faultIf(side === 'left' && !hasTwin, `${id}: left part without a right counterpart`),
    ];
  });
};

const personalityFaults = (personality: RigPersonality) =>
  Object.entries(RANGES).flatMap(([key, [min, max]]) => {
    const value = personality[key as keyof RigPersonality];
    // Has to come before the comparison: undefined and NaN are neither below min nor above max, so
    // they would pass as in range.
    if (!Number.isFinite(value)) return [`personality.${key} is missing`];
    return faultIf(
      value < min || value > max,
      `personality.${key} = ${value} is outside ${min}..${max}`,
    );
  });

const anchorFaults = ({ anchors, designSize }: CompanionRig) => {
  const points: Record<string, Point | undefined> = {
    zzz: anchors.zzz,
    'hold.left': anchors.hold?.left,
    'hold.right': anchors.hold?.right,
    mouth: anchors.mouth,
    headTop: anchors.headTop,
    neck: anchors.neck,
    ...Object.fromEntries(anchors.sparkles.map((point, index) => [`sparkles[${index}]`, point])),
  };
  return Object.entries(points).flatMap(([name, point]) => {
    // The NaN stands for an absent point and fails the next test. An empty array would pass it,
    // since every is true of no values.
    const values = point ? [point.x, point.y] : [Number.NaN];
    if (!values.every(Number.isFinite)) return [`anchors.${name} is missing`];
    return faultIf(
      values.some((value) => value < 0 || value > designSize),
      `anchors.${name} is outside the design box`,
    );
  });
};

/**
 * Lists tokens with repeats, which validateRig removes through a Set so that each unknown token is
 * named once. The closing filter drops a null rim and the undefined left by layers without ink or
 * eyes without a line.
 */
const tokensOf = ({ parts, rooms: { light, dark }, shadow, fx }: CompanionRig): string[] =>
  [
    ...parts.flatMap(partTokens),
    light.background,
    dark.background,
    light.rim,
    dark.rim,
    shadow.token,
    fx.zzz.token,
    fx.zzzHalo,
    fx.sparkle,
  ].filter((token) => typeof token === 'string');

const partTokens = (part: RigPart) => {
  if (part.kind === 'shapes') return part.layers.flatMap(layerTokens);
  if (part.kind === 'mouth') return [part.mouth.line.token, part.mouth.inside, part.mouth.tongue];
  const { sclera, pupil, lid, arc, line, dots } = part.eye;
  return [sclera, pupil.token, lid, arc.token, line?.token, ...dots.map((dot) => dot.token)];
};

/**
 * A solid fill carries its own token and a gradient one per stop, so a layer with three stops and
 * a stroke yields four entries.
 */
const layerTokens = ({ fill, stroke }: RigLayer) =>
  [...(fill?.kind === 'solid' ? [fill] : (fill?.stops ?? [])), stroke].map((ink) => ink?.token);

/**
 * Descends through arrays and objects, extending the path so that a message points at the spot,
 * such as rig.parts[3].pivot.x. An undefined value counts as a fault, so optional fields must be
 * left out, not set to undefined.
 */
const dataFaults = (value: unknown, path: string): string[] => {
  if (value === null || typeof value === 'string' || typeof value === 'boolean') return [];
  if (typeof value === 'number')
    return faultIf(!Number.isFinite(value), `${path} is not a finite number`);
  // Spreading turns the holes of a sparse array into undefined, which is then reported; flatMap
  // alone would skip them.
  if (Array.isArray(value))
    return [...value].flatMap((item, index) => dataFaults(item, `${path}[${index}]`));
  // Turns away functions, undefined, and objects with another prototype, such as a Map or a Date,
  // whose content would not survive as JSON.
  if (typeof value !== 'object' || Object.getPrototypeOf(value) !== Object.prototype)
    return [`${path} is not plain JSON data`];
  return Object.entries(value).flatMap(([key, item]) => dataFaults(item, `${path}.${key}`));
};
