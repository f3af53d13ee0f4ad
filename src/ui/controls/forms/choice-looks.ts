import type { ViewStyle } from 'react-native';
import { MIN_TOUCH, type Palette, radii, shadows, sizes, spacing } from '../../theme';
import { outline } from '../hairline';
import { SHARE } from '../hug';
import type { SteadyLabelProps } from '../SteadyLabel';
import { thickBorder } from '../thick-border';

export type ChoicesLook = 'tile' | 'pill' | 'segment' | 'round';

type ChoiceStyle = {
  group: (palette: Palette) => ViewStyle;
  shape: ViewStyle;
  /** How far the touch area reaches beyond every edge. */
  slop: number;
  checked: (palette: Palette) => ViewStyle;
  unchecked: (palette: Palette, onPaper: boolean) => ViewStyle;
  pressed: (palette: Palette, isOn: boolean) => ViewStyle | false;
  /** Of the label, chosen and not. */
  inks: readonly [keyof Palette, keyof Palette];
  /** For a label that is bolder while it is chosen. */
  steady?: Omit<SteadyLabelProps, 'text'>;
};

const SHAPE: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  minHeight: 44,
  maxWidth: '100%',
  paddingVertical: 6,
  borderWidth: 1,
};

const chosen = ({ primary, primarySoft }: Palette, borderWidth: number): ViewStyle => ({
  ...thickBorder(primary, borderWidth),
  backgroundColor: primarySoft,
});

const PILL: ChoiceStyle = {
  group: () => ({ flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm }),
  shape: { ...SHAPE, paddingHorizontal: 18, borderRadius: 22 },
  slop: 2,
  checked: (palette) => chosen(palette, 1.5),
  unchecked: ({ lineStrong, surface }) => ({ borderColor: lineStrong, backgroundColor: surface }),
  pressed: () => ({ opacity: 0.8 }),
  inks: ['primaryInk', 'ink'],
};

const SEGMENT: ChoiceStyle = {
  ...PILL,
  group: ({ line, surfaceSunken }) => ({
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 4,
    padding: 4,
    borderRadius: radii.md,
    backgroundColor: surfaceSunken,
    ...outline(line),
  }),
  shape: {
    ...{ ...SHAPE, ...SHARE },
    paddingHorizontal: spacing.xs,
    borderWidth: 0,
    borderRadius: radii.sm,
  },
  checked: ({ line, surface }) => ({ borderColor: line, backgroundColor: surface, ...shadows.sm }),
  unchecked: () => ({ borderColor: 'transparent' }),
  inks: ['ink', 'inkMuted'],
};

export const CHOICE_LOOKS: Record<ChoicesLook | 'option' | 'track', ChoiceStyle> = {
  pill: PILL,
  round: { ...PILL, shape: { ...SHAPE, borderRadius: 22 } },
  tile: {
    ...PILL,
    shape: {
      ...SHAPE,
      minHeight: MIN_TOUCH,
      paddingHorizontal: spacing.sm,
      borderRadius: radii.md,
    },
    slop: 0,
    checked: (palette) => chosen(palette, 2),
    unchecked: ({ bg, lineStrong, surface }, onPaper) => ({
      borderColor: lineStrong,
      backgroundColor: onPaper ? surface : bg,
    }),
  },
  segment: SEGMENT,
  /** Of `OptionGroup`. */
  option: {
    ...PILL,
    shape: {
      ...SHAPE,
      // A long label breaks only where it has the pill's own width.
      alignItems: 'stretch',
      minHeight: sizes.controlSmall,
      paddingVertical: 4,
      paddingHorizontal: 16,
      borderRadius: radii.lg,
    },
    slop: 4,
    pressed: ({ surfaceSunken }, isOn) => !isOn && { backgroundColor: surfaceSunken },
    steady: { variant: 'label', weight: 'bold', numberOfLines: 3 },
  },
  /** Of `Segmented`. */
  track: {
    ...SEGMENT,
    group: (palette) => ({ ...SEGMENT.group(palette), gap: 2 }),
    shape: {
      ...SHAPE,
      flexShrink: 1,
      minWidth: MIN_TOUCH,
      paddingVertical: 0,
      paddingHorizontal: 14,
      borderRadius: radii.sm,
    },
    slop: 4,
    pressed: () => false,
    steady: { variant: 'callout', weight: 'medium' },
  },
};
