/** What is there from the first day: lawn, path, fence, hedge, and the hills behind them. */
import { Group, type Material, Mesh } from 'three';
import { bake, type Form, together } from '../clay/form';
import { TURN } from '../clay/shapes';
import { fence, hedge } from './border';
import { hills, woods } from './hills';
import { foreground, ground, meadow, path, wateringCan } from './lawn';

export const createLand = (material: Material) => {
  const meshOf = (form: Form) => new Mesh(bake(form), material);
  const floor = meshOf(together(path(), ground()));
  // After what stands on it, so that no pixel is drawn twice.
  floor.renderOrder = 1;
  const near = meshOf(foreground());
  near.renderOrder = 1.5;
  const root = new Group().add(
    floor,
    near,
    ...sliced(together(meadow(), fence(), hedge(), wateringCan()), 8).map(meshOf),
    ...sliced(together(woods(), hills()), 10).map(meshOf),
  );
  return {
    root,
    /** Turned with the view. */
    near,
  };
};

/** Cut like a cake, so that the slices out of sight cost nothing. */
const sliced = (form: Form, count: number): Form[] => {
  const sliceOf = ({ matrix: { elements } }: Form[number]) =>
    Math.round((Math.atan2(elements[12]!, elements[14]!) / TURN + 1) * count) % count;
  return Array.from({ length: count }, (_, slice) =>
    form.filter((part) => sliceOf(part) === slice),
  );
};
