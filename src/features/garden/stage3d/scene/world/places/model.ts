import type { WiltLevel } from '../../../../vocabulary';
import type { Form, Triple } from '../clay/form';

/** A thing as it stands on its plot: its foot at the origin, its front to +z. */
export type Model = {
  form: Form;
  /** Half the width and half the depth of its shadow. */
  shadow: readonly [number, number];
  /** Light falls through it, so its shadow is pale. */
  isAiry?: boolean;
  lamp?: Triple;
  /** The middle and the radius of water on which rings spread. */
  water?: { at: Triple; radius: number };
};

/** A stage has the same corners at each level of wilting, so that one can flow into the other. */
export type Grower = (stage: number, wilt: WiltLevel) => Model;
