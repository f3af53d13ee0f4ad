import type { KeptPictures } from '@/platform/offline';
import { type Exercise, PICTURES_PATH } from './records';

/** Takes the addresses as an exercise holds them. */
export type ExercisePictures = Pick<KeptPictures, 'atHand' | 'find'> & {
  /** A workout must not need the network once it is planned. */
  keep: (exercises: readonly Exercise[]) => void;
};

export const createExercisePictures = (
  apiBaseUrl: string,
  kept: KeptPictures,
): ExercisePictures => {
  const urlOf = (address: string) =>
    address.startsWith(PICTURES_PATH) ? apiBaseUrl.replace(/\/$/, '') + address : address;
  return {
    atHand: (address) => kept.atHand(urlOf(address)),
    find: (address) => kept.find(urlOf(address)),
    keep: (exercises) => {
      for (const address of exercises.flatMap(({ images }) => Object.values(images))) {
        if (address) void kept.keep(urlOf(address));
      }
    },
  };
};
