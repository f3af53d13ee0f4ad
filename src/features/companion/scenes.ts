// Apart from the poses, which every start loads.
const files: Record<string, string | undefined> = import.meta.glob('/assets/zizu/med/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
});

/**
 * Takes the file name without folder or extension. A name that matches no bundled picture gives
 * undefined and raises no error.
 */
const picture = (name: string): string | undefined => files[`/assets/zizu/med/${name}.webp`];

/**
 * Each picture is looked up by name and may be undefined, so whoever draws a scene has to cope
 * with a gap.
 */
export type ZizuScene = {
  loop: string | undefined;
  still: string | undefined;
  /** The picture as which it begins. */
  start: string | undefined;
  /** How long a scene lasts that plays once; null for one that loops. */
  ms: number | null;
  /** Width divided by height. */
  aspect: number;
};

/**
 * With `startsAs`, a scene that plays once opens on another scene's still: 'dose-react' plays
 * 02-dose-react for 3417 ms but starts from 02-dose-idle-still, the still of 'dose-idle'. Without
 * it, the scene starts from its own still.
 */
const scene = (file: string, aspect = 1, ms: number | null = null, startsAs = file): ZizuScene => ({
  loop: picture(file),
  still: picture(`${file}-still`),
  start: picture(`${startsAs}-still`),
  ms,
  aspect,
});

/**
 * Slightly taller than wide: at a height of 200 such a scene is 185 wide.
 */
const HOME_ASPECT = 0.925;

/** Zizu in his place, doing something. */
export const ZIZU_SCENES = {
  'home-thirsty': scene('03-home-thirsty', HOME_ASPECT),
  'home-drank': scene('03-home-drank', HOME_ASPECT),
  'home-hungry': scene('03-home-hungry', HOME_ASPECT),
  gym: scene('05-gym', 17 / 14),
  'dose-history': scene('06-glasses', 0.75),
  'your-path': scene('06-reading', 0.75),
  measurements: scene('06-measuring'),
  'food-cook': scene('04-food-cook', HOME_ASPECT),
  'home-rest': scene('03-home-rest', HOME_ASPECT),
  'home-bedtime': scene('03-home-bedtime', HOME_ASPECT),
  'home-idle': scene('03-home-idle', HOME_ASPECT),
  'sleep-time': scene('00-sleep-time'),
  height: scene('00-height'),
  weight: scene('00-weight', 0.75),
  goal: scene('00-goal'),
  'pill-or-pen': scene('00-pill-or-pen'),
  wake: scene('00-wake'),
  'pen-pick': scene('00-pen-pick'),
  'pen-brand': scene('00-pen-brand'),
  'pill-pick': scene('00-pill-pick'),
  'pill-brand': scene('00-pill-brand'),
  calendar: scene('00-calendar'),
  sex: scene('00-sex'),
  'med-idle': scene('01-med-idle'),
  'med-react-pen': scene('01-med-react-pen', 1, 3209, '01-med-idle'),
  'med-react-pill': scene('01-med-react-pill', 1, 3584, '01-med-idle'),
  'dose-idle': scene('02-dose-idle'),
  'dose-react': scene('02-dose-react', 1, 3417, '02-dose-idle'),
} satisfies Record<string, ZizuScene>;

/**
 * The exact keys survive because the table uses `satisfies`; a plain Record annotation would widen
 * this to string.
 */
export type ZizuSceneName = keyof typeof ZIZU_SCENES;
