/*
 * Turns a mood into the address of its bundled picture and shows that picture at the width asked
 * for.
 */
import { Picture } from '@/ui';
import type { Mood } from '../records';

export const MoodFace = ({ mood, size, testID }: { mood: Mood; size: number; testID?: string }) => (
  <Picture source={faceOf(mood)} width={size} testID={testID} />
);

/** The address of a mood's picture. */
export const faceOf = (mood: Mood): string | undefined =>
  files[`/assets/zizu/face/zizu-face-${FACES[mood]}.webp`];

const FACES: Record<Mood, string> = {
  great: 'joy',
  good: 'smile',
  okay: 'content',
  tired: 'calm',
  sad: 'sad',
  nauseous: 'nauseous',
  anxious: 'worried',
};

/**
 * Loaded eagerly, so the addresses are there at once and `faceOf` can answer without waiting; a
 * path without a file gives undefined.
 */
const files: Record<string, string | undefined> = import.meta.glob('/assets/zizu/face/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
});
