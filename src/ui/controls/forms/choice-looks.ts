import type { ViewStyle } from 'react-native';
import { MIN_TOUCH, type Palette, radii, shadows, spacing } from '../../theme';
import { thickBorder } from '../thick-border';

export type ChoicesLook = 'tile' | 'pill' | 'segment' | 'round';

type ChoiceStyle = {
  shape: ViewStyle & { minHeight: number };
  checked: (palette: Palette) => ViewStyle;
  unchecked: (palette: Palette, onPaper: boolean) => ViewStyle;
  checkedInk: keyof Palette;
  uncheckedInk: keyof Palette;
};

const chosen = ({ primary, primarySoft }: Palette, borderWidth: number): ViewStyle => ({
  ...thickBorder(primary, borderWidth),
  backgroundColor: primarySoft,
});

const PILL: ChoiceStyle = {
  shape: { minHeight: 44, borderRadius: 22, borderWidth: 1, paddingHorizontal: 18 },
  checked: (palette) => chosen(palette, 1.5),
  unchecked: ({ lineStrong, surface }) => ({ borderColor: lineStrong, backgroundColor: surface }),
  checkedInk: 'primaryInk',
  uncheckedInk: 'ink',
};

export const CHOICE_LOOKS: Record<ChoicesLook, ChoiceStyle> = {
  pill: PILL,
  round: {
    ...PILL,
    shape: { minHeight: 44, borderRadius: 22, borderWidth: 1 },
  },
  tile: {
    shape: {
      minHeight: MIN_TOUCH,
      borderRadius: radii.md,
      borderWidth: 1,
      paddingHorizontal: spacing.sm,
    },
    checked: (palette) => chosen(palette, 2),
    unchecked: ({ bg, lineStrong, surface }, onPaper) => ({
      borderColor: lineStrong,
      backgroundColor: onPaper ? surface : bg,
    }),
    checkedInk: 'primaryInk',
    uncheckedInk: 'ink',
  },
  segment: {
    shape: { minHeight: 44, borderRadius: radii.sm, paddingHorizontal: spacing.xs },
    checked: ({ surface }) => ({ backgroundColor: surface, ...shadows.sm }),
    unchecked: () => ({}),
    checkedInk: 'ink',
    uncheckedInk: 'inkMuted',
  },
};
