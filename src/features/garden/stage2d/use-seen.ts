/*
 * Keeps a copy of how the places look and renews it kind by kind, for those that have changed and
 * are in sight from where the walker stands.
 */
import { useState } from 'react';
import { useStore } from 'zustand';
import type { GardenView } from '../stage';
import { GARDEN_KINDS, perKind } from '../vocabulary';
import { isInSight } from './lawn';
import type { Walker } from './walker';

type Places = Pick<GardenView, 'stages' | 'wilt'>;

/** A place off the screen keeps its look until Zizu has come near: nobody should miss it recover. */
export const useSeenPlaces = ({ stages, wilt }: Places, walker: Walker): Places => {
  // On the way this is still where he set out, so places that only the goal brings into sight wait
  // until he arrives.
  const x = useStore(walker.store, ({ walk, isWalking }) => (isWalking ? walk.from : walk.to).x);
  const [seen, setSeen] = useState({ stages, wilt });
  const due = GARDEN_KINDS.filter(
    (kind) =>
      (stages[kind] !== seen.stages[kind] || wilt[kind] !== seen.wilt[kind]) && isInSight(kind, x),
  );
  // Set while drawing: React draws again at once with the new copy, and then nothing is due.
  if (due.length > 0) {
    setSeen({
      stages: perKind((kind) => (due.includes(kind) ? stages : seen.stages)[kind]),
      wilt: perKind((kind) => (due.includes(kind) ? wilt : seen.wilt)[kind]),
    });
  }
  return seen;
};
