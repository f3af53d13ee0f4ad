// Found by the build, so a picture that is missing is simply absent here.
const files: Record<string, string | undefined> = import.meta.glob(
  ['/assets/zizu/*.webp', '/assets/zizu/anim/*.webp'],
  { eager: true, query: '?url', import: 'default' },
);

const picture = (name: string): string | undefined => files[`/assets/zizu/${name}.webp`];

const POSES = [
  'wave',
  'note',
  'water',
  'walk',
  'food',
  'calm',
  'sit',
  'journal',
  'checklist',
  'point',
  'cheer',
  'great',
  'good',
  'okay',
  'tired',
  'sad',
  'nauseous',
  'anxious',
] as const;

/** The last seven bear the names of the moods that can be checked in. */
export type ZizuPoseName = (typeof POSES)[number];

type Pictures = Readonly<Record<ZizuPoseName, string | undefined>>;

const ofEachPose = (folder: string): Pictures =>
  Object.fromEntries(POSES.map((pose) => [pose, picture(`${folder}zizu-${pose}`)])) as Pictures;

/** Addresses of the still pictures. */
export const ZIZU_POSES = ofEachPose('');

/** Addresses of the same poses in motion; some have none. */
export const ZIZU_ANIMATIONS = ofEachPose('anim/');

/** Width divided by height of every pose. */
export const ZIZU_POSE_ASPECT = 0.75;

export const ZIZU_WELCOME = picture('zizu-welcome');

/** With the places for injections in plain sight. */
export const ZIZU_SITES = picture('zizu-sites');

export const ZIZU_HEAD = picture('zizu-head');
