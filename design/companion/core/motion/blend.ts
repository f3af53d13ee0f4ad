/*
 * Mixes two companion poses into a new one, by a weight that is first held between 0 and 1. `mix`
 * works through a record field by field, `lerpList` applies it to lists whose entries pair up, and
 * `nearer` settles what has no middle.
 */
import { IDENTITY, type PartTransform, type PuffState } from '../display-list';
import { clamp01, lerp } from './easing';
import type { CompanionPose } from './pose';

/** Numbers go smoothly from one pose to the other; everything else changes half way. */
export const blendPose = (
  from: CompanionPose,
  to: CompanionPose,
  weight: number,
): CompanionPose => {
  const k = clamp01(weight);
  // A channel that one pose lacks counts as being at rest there, so it eases in or out and does
  // not jump.
  const channel = (name: string): [string, PartTransform] => [
    name,
    mix(from.channels[name] ?? IDENTITY, to.channels[name] ?? IDENTITY, k),
  ];
  return {
    root: mix(from.root, to.root, k),
    channels: Object.fromEntries(Object.keys({ ...from.channels, ...to.channels }).map(channel)),
    face: mix(from.face, to.face, k),
    zzz: lerpList(from.zzz, to.zzz, k, () => true),
    sparkles: lerpList(from.sparkles, to.sparkles, k, (a, b) => a.anchor === b.anchor),
    shadow: lerp(from.shadow, to.shadow, k),
    props: lerpList(from.props, to.props, k, (a, b) => a.kind === b.kind && a.anchor === b.anchor),
    puff: blendPuff(from.puff, to.puff, k),
    front: nearer(from.front, to.front, k),
  };
};

/**
 * At exactly one half the second pose already wins.
 */
const nearer = <Value>(from: Value, to: Value, k: number): Value => (k < 0.5 ? from : to);

const mix = <Fields extends Readonly<Record<string, unknown>>>(
  from: Fields,
  to: Fields,
  k: number,
): Fields => {
  const mixed: Record<string, unknown> = {};
  // The keys of `from` decide which fields the result has.
  for (const key in from) {
    const [a, b] = [from[key], to[key]];
    mixed[key] = typeof a === 'number' && typeof b === 'number' ? lerp(a, b, k) : nearer(a, b, k);
  }
  return mixed as Fields;
};

const lerpList = <Mark extends Readonly<Record<string, unknown>>>(
  from: readonly Mark[],
  to: readonly Mark[],
  k: number,
  matches: (a: Mark, b: Mark) => boolean,
): readonly Mark[] => {
  const mixed = from.flatMap((a, index) => {
    const b = to[index];
    return b && matches(a, b) ? [mix(a, b, k)] : [];
  });
  // One unmatched entry leaves `mixed` too short, and then the whole list switches at half way.
  // With three marks against two, the third finds no partner.
  return mixed.length === from.length && mixed.length === to.length ? mixed : nearer(from, to, k);
};

/** A puff that only one pose has fades in or out at its full size. */
const blendPuff = (from: PuffState | null, to: PuffState | null, k: number): PuffState | null => {
  const present = from ?? to;
  if (!present) return null;
  // From no puff to one with alpha 0.8, a weight of 0.25 gives alpha 0.2 at an unchanged scale.
  const absent = { scale: present.scale, alpha: 0 };
  return mix(from ?? absent, to ?? absent, k);
};
