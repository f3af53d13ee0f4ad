/*
 * Chooses the model for a place: stage 0 is the same mound for each kind, with only the label's
 * colour differing and wilt ignored, and later stages go to the kind's own grower.
 */
import { type GardenKind, LEAF_COLORS, type PerKind, type WiltLevel } from '../../../../vocabulary';
import { flowers } from './flowers';
import { hammock } from './hammock';
import type { Grower, Model } from './model';
import { mound } from './mound';
import { pond } from './pond';
import { stones } from './stones';
import { sunflowers } from './sunflowers';
import { tree } from './tree';
import { vegetables } from './vegetables';

export const placeModel = (kind: GardenKind, stage: number, wilt: WiltLevel): Model =>
  stage === 0 ? mound(LEAF_COLORS[kind]) : GROWERS[kind](stage, wilt);

const GROWERS: PerKind<Grower> = {
  water: pond,
  food: vegetables,
  dose: sunflowers,
  checkin: flowers,
  sleep: hammock,
  workout: tree,
  weight: stones,
};
