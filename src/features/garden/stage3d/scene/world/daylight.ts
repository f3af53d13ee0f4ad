import { DirectionalLight, Group, HemisphereLight } from 'three';
import { DAY_COLORS, type DayPart } from '../../../vocabulary';
import { tone } from './clay/form';
import type { Air } from './clay/material';

type Daylight = {
  /** What the clay's colours are multiplied by, where the light falls and where it does not. */
  light: readonly [number, number, number];
  shade: readonly [number, number, number];
  /** How strongly lamps shine. */
  lamps: number;
  /** The colours of the two lights for Zizu, and their strength. */
  figure: readonly [string, string, number];
};

export const DAYLIGHT: Record<DayPart, Daylight> = {
  dawn: {
    light: [1.08, 0.99, 0.96],
    shade: [0.86, 0.78, 0.88],
    lamps: 0.2,
    figure: ['#FFEBD9', '#FFF0F0', 1],
  },
  day: {
    light: [1.03, 1.03, 1],
    shade: [0.8, 0.83, 0.86],
    lamps: 0,
    figure: ['#FFF4E6', '#F3FBFF', 1],
  },
  dusk: {
    light: [1.08, 0.92, 0.84],
    shade: [0.76, 0.67, 0.8],
    lamps: 0.55,
    figure: ['#FFD9B3', '#FFE2DB', 0.95],
  },
  night: {
    light: [0.6, 0.72, 0.95],
    shade: [0.4, 0.5, 0.78],
    lamps: 1,
    figure: ['#E4E6FF', '#C4CCFF', 0.8],
  },
};

/** Lights the clay, and Zizu to match it. */
export const createDaylight = (air: Air) => {
  const key = new DirectionalLight();
  const sky = new HemisphereLight('#FFFFFF', '#FFC9A8');
  key.position.set(-3.4, 4.4, 4.6);
  const lights = new Group().add(key, sky);
  return {
    /** Turned with the view, as the clay's light is. */
    lights,
    show: (part: DayPart) => {
      const { light, shade, figure } = DAYLIGHT[part];
      air.light.value.fromArray(light);
      air.shade.value.fromArray(shade);
      air.haze.value.copy(tone(DAY_COLORS[part].sky[2]));
      key.color.set(figure[0]);
      sky.color.set(figure[1]);
      key.intensity = 1.9 * figure[2];
      sky.intensity = 2.2 * figure[2];
    },
  };
};
