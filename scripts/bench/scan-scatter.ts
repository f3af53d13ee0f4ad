// How far two careful scans of a body differ that has not changed, in the numbers that are shown.
import { parseReleasedBodySeed } from '@/features/body/params';
import {
  SCAN_SCATTER,
  type ScanCircumferences,
  type ScanSession,
  SIZE_METRICS,
} from '@/features/body/records';
import { compositionOf } from '@/features/body/report/composition';
import { sizePoints } from '@/features/body/trends/series';
import { PLACE_IN_PICTURE } from '@/features/body-scan/components/figure';
import { GEOMETRY_VERSION } from '@/features/body-scan/geometry/readings';
import { createDice } from '@/platform/random/test-dice';
import { type Person, type Stand, standWithin } from '../../e2e/support/people';
import { type Model, measurePerson } from '../../e2e/support/people/measure';
import { BODY_PARAMS } from '../../server/body/params';
import { type BenchRow, median } from './row';

const SCANS_EACH = 8;

export const scatterRows = async (model: Model, people: Person[]): Promise<BenchRow[]> => {
  const differences = new Map<keyof typeof SCAN_SCATTER, number[]>();
  const compare = (name: keyof typeof SCAN_SCATTER, values: number[]) =>
    differences.set(name, [
      ...(differences.get(name) ?? []),
      ...values.flatMap((a, at) => values.slice(at + 1).map((b) => Math.abs(a - b))),
    ]);
  for (const person of people) {
    const sessions = (await scansOf(model, person)).map((sizes) => sessionOf(person, sizes));
    for (const metric of SIZE_METRICS) {
      compare(
        metric,
        sizePoints(metric, 'scan', [], sessions).map(({ value }) => value),
      );
    }
    for (const sex of ['female', 'male'] as const) {
      compare(
        'fat_kg',
        sessions.flatMap((session) => compositionOf(session, sex, METHOD).fat?.fatMassKg ?? []),
      );
    }
  }
  return [...differences].map(([name, apart]) => ({
    name: `one pair of scans in ten differs by, ${name.split('_')[0]}`,
    value: apart.toSorted((a, b) => a - b)[Math.floor(0.9 * apart.length)] ?? 0,
    unit: name === 'fat_kg' ? 'kg' : 'cm',
    // What is said of it is rounded.
    limit: SCAN_SCATTER[name] + 0.5,
    note: `half of them by ${median(apart).toFixed(1)}`,
  }));
};

const METHOD = parseReleasedBodySeed(BODY_PARAMS)?.bodyFat ?? null;

/** Each time the phone is set up anew, and the person fills the outline as well as one does. */
const scansOf = async (model: Model, person: Person): Promise<ScanCircumferences[]> => {
  const dice = createDice(person.heightCm);
  const about = (middle: number, apart: number) =>
    Math.round(100 * (middle + apart * (dice.number(2001) / 1000 - 1))) / 100;
  const scans: ScanCircumferences[] = [];
  while (scans.length < SCANS_EACH) {
    const phone = {
      ...standWithin(person, PLACE_IN_PICTURE, about(3, 3)),
      rollDeg: about(0, 2),
    };
    const stand = (turnDeg: number, armsDeg: number, armsApart: number): Stand => ({
      ...phone,
      away: about(phone.away ?? 1, 0.04),
      asideCm: about(0, 8),
      turnedDeg: about(0, turnDeg),
      armsDeg: about(armsDeg, armsApart),
    });
    const { sizes } = await measurePerson(model, person, stand(5, 45, 8), stand(8, 8, 4));
    scans.push(sizes);
  }
  return scans;
};

const sessionOf = (
  { heightCm, build }: Person,
  circumferencesCm: ScanCircumferences,
): ScanSession => ({
  id: '',
  methodVersion: GEOMETRY_VERSION,
  measuredAt: '2026-01-01T12:00:00.000Z',
  localDate: '2026-01-01',
  heightCm,
  weightKg: (21 + 12 * build) * (heightCm / 100) ** 2,
  circumferencesCm,
  qualityScore: 1,
  note: null,
  shape: null,
  confidence: null,
});
