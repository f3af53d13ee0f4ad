// Rendered people with known sizes, to prove the body scan on. Nothing of this is shipped.
import { createHash, randomUUID } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { type Shot, type Stand, shoot } from './camera';
import type { Person } from './figure';
import { type Tape, tapeOf } from './tape';

export { gravityOf, type Stand, standWithin } from './camera';
export type { Person, Tape };

export const SLIM: Person = {
  name: 'slim',
  heightCm: 162,
  build: 0.05,
  skin: [238, 196, 170],
  hair: [120, 78, 40],
  top: [190, 60, 70],
};

export const MIDDLE: Person = {
  name: 'middle',
  heightCm: 180,
  build: 0.45,
  skin: [196, 142, 104],
  hair: [34, 26, 22],
  top: [50, 105, 170],
};

export const HEAVY: Person = {
  name: 'heavy',
  heightCm: 171,
  build: 1,
  skin: [122, 80, 56],
  hair: [20, 18, 18],
  top: [60, 135, 100],
};

/** The middle one, with 6 cm less by the tape. */
export const NARROWER: Person = { ...MIDDLE, name: 'narrower', waistChangeCm: -6 };

export const UPRIGHT: Stand = { heightCm: 90, leanBackDeg: 0, rollDeg: 0 };
export const LEANING: Stand = { heightCm: 70, leanBackDeg: 6, rollDeg: 3 };

/** Rendered once: only a change of the figures or the camera renders it again. */
export const photoOf = async (
  person: Person | null,
  view: 'front' | 'side',
  stand = UPRIGHT,
): Promise<Shot> => {
  const { jpeg, outline } = await kept([person, view, stand], async () => {
    const shot = await shoot(person, view, stand);
    return { jpeg: shot.jpeg.toString('base64'), outline: shot.outline };
  });
  return { jpeg: Buffer.from(jpeg, 'base64'), outline };
};

export const trueSizesOf = (person: Person): Promise<Tape> =>
  kept([person], async () => tapeOf(person));

const FOLDER = '.cache/people';
const SOURCES = [
  ...['figure', 'skin', 'camera', 'tape'].map((name) => `e2e/support/people/${name}.ts`),
  ...['mesh', 'sdf'].map((name) => `design/zizu/form/${name}.ts`),
];

const kept = async <Made>(key: unknown, make: () => Promise<Made>): Promise<Made> => {
  const hash = createHash('sha256').update(JSON.stringify(key));
  for (const source of SOURCES) hash.update(fs.readFileSync(source));
  const file = path.join(FOLDER, `${hash.digest('hex').slice(0, 16)}.json`);
  if (fs.existsSync(file)) return JSON.parse(fs.readFileSync(file, 'utf8'));
  const made = await make();
  // Renamed into place, since another test may be reading it.
  const draft = path.join(FOLDER, randomUUID());
  fs.mkdirSync(FOLDER, { recursive: true });
  fs.writeFileSync(draft, JSON.stringify(made));
  fs.renameSync(draft, file);
  return made;
};
