/*
 * Gathers the seven soft-round rigs, passes them on by name and maps each species to its rig.
 */
import { SPECIES, type Species } from '../themes/animals';
import type { CompanionRig } from './format';
import { foxSoftRound } from './soft-round/fox';
import { koalaSoftRound } from './soft-round/koala';
import { otterSoftRound } from './soft-round/otter';
import { pandaSoftRound } from './soft-round/panda';
import { penguinSoftRound } from './soft-round/penguin';
import { slothSoftRound } from './soft-round/sloth';
import { turtleSoftRound } from './soft-round/turtle';

export {
  foxSoftRound,
  koalaSoftRound,
  otterSoftRound,
  pandaSoftRound,
  penguinSoftRound,
  slothSoftRound,
  turtleSoftRound,
};

/**
 * The same array as SPECIES under a second name, not a copy.
 */
export const ANIMALS = SPECIES;

/**
 * Being keyed by Species, the table fails to compile while a species lacks its rig.
 */
export const COMPANION_RIGS: Readonly<Record<Species, CompanionRig>> = {
  panda: pandaSoftRound,
  penguin: penguinSoftRound,
  turtle: turtleSoftRound,
  koala: koalaSoftRound,
  otter: otterSoftRound,
  fox: foxSoftRound,
  sloth: slothSoftRound,
};
