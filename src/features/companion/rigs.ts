import { COMPANION_RIGS, type CompanionRig, type Species } from '@design/companion/core';

export const hasOwnRig = (animal: string): animal is Species =>
  Object.hasOwn(COMPANION_RIGS, animal);

/** An animal that this version does not know is drawn as the panda. */
export const rigFor = (animal: string): CompanionRig =>
  COMPANION_RIGS[hasOwnRig(animal) ? animal : 'panda'];
