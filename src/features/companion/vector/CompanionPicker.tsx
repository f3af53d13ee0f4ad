/*
 * Lets the user choose one animal from a grid of radio tiles, each with a still portrait, a name
 * and a line on its personality. The choice belongs to the caller: it comes in as `selected`, and
 * presses go out through `onSelect`. The one thing kept here is the measured width, from which the
 * tile and then the portrait get their sizes.
 */
import { useId, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { COMPANION_ANIMALS } from '@/data/preferences';
import { useTranslator } from '@/i18n';
import {
  AppText,
  MIN_TOUCH,
  RadioGroup,
  radii,
  spacing,
  Touchable,
  thickBorder,
  useFontScale,
  usePalette,
  useResolvedColorScheme,
} from '@/ui';
import type { CompanionAnimal } from '../moods';
import type { CompanionRenderer } from '../renderer';
import { CompanionPortrait } from './CompanionPortrait';

export type CompanionPickerProps = {
  selected: CompanionAnimal;
  /** Called on every press, also of the animal that is chosen already. */
  onSelect: (animal: CompanionAnimal) => void;
  renderer?: CompanionRenderer;
  testID?: string;
};

export const CompanionPicker = ({
  selected,
  onSelect,
  renderer,
  testID = 'companion-picker',
}: CompanionPickerProps) => {
  const { t } = useTranslator();
  const { lineStrong, primary, surface, surfaceSunken } = usePalette();
  const room = useResolvedColorScheme();
  // Prefix for the caption ids that the tiles name in `describedBy`; it keeps two pickers on one
  // page from sharing ids.
  const hintId = useId();
  // Zero until the first layout; until then the tiles take TILE_WIDTH.
  const [width, setWidth] = useState(0);
  // In two columns, large text breaks the longer names in the middle of a word.
  const isLargeText = useFontScale() > 1.2;
  // With large text a tile is as wide as the whole grid, which leaves one column.
  const fitted = isLargeText ? width : gridFor(width).tile;
  const tile = width > 0 ? fitted : TILE_WIDTH;
  const portrait = Math.max(0, Math.min(PORTRAIT_MAX, tile - 2 * spacing.md));
  return (
    <View onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width))}>
      <RadioGroup label={t('companion.choose.label')} style={GRID} testID={testID}>
        {COMPANION_ANIMALS.map((animal) => {
          // Also decides the tab stop: the chosen tile gets tabIndex 0 and the others -1.
          const isChosen = animal === selected;
          return (
            <Touchable
              key={animal}
              role="radio"
              label={t(`companion.name.${animal}`)}
              describedBy={`${hintId}-${animal}`}
              checked={isChosen}
              tabIndex={isChosen ? 0 : -1}
              onPress={() => onSelect(animal)}
              testID={`companion-option-${animal}`}
              style={(pressed) => [
                TILE,
                isChosen ? thickBorder(primary, 2) : thickBorder(lineStrong, 1),
                { width: tile, backgroundColor: isChosen || pressed ? surfaceSunken : surface },
              ]}
            >
              <CompanionPortrait
                {...{ animal, room, renderer }}
                size={portrait}
                testID={`companion-still-${animal}`}
              />
              <AppText bold style={CENTRED}>
                {t(`companion.name.${animal}`)}
              </AppText>
              <AppText id={`${hintId}-${animal}`} variant="caption" tone="muted" style={CENTRED}>
                {t(`companion.personality.${animal}`)}
              </AppText>
            </Touchable>
          );
        })}
      </RadioGroup>
    </View>
  );
};

/** As many columns as have room, and never fewer than two. */
export const gridFor = (width: number): { columns: number; tile: number } => {
  // A row of n tiles has n - 1 gaps, so one more GAP on the width makes the division exact. Were
  // GAP 8, a width of 424 would give 432 / 144 = 3 columns.
  const columns = Math.max(2, Math.floor((width + GAP) / (TILE_WIDTH + GAP)));
  // Rounded down, because a row even slightly too wide would wrap its last tile. A width of 0
  // would come out negative and is held at 0.
  return { columns, tile: Math.max(0, Math.floor((width - GAP * (columns - 1)) / columns)) };
};

const TILE_WIDTH = 136;
const PORTRAIT_MAX = 96;
/**
 * Has to stand above GRID, which reads it as the module loads. `gridFor` counts with the same gap
 * that GRID lays out.
 */
const GAP = spacing.sm;

const GRID: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: GAP };

const TILE: ViewStyle = {
  alignItems: 'center',
  gap: spacing.xs,
  minHeight: MIN_TOUCH,
  paddingHorizontal: spacing.sm,
  paddingTop: spacing.sm,
  paddingBottom: spacing.md,
  borderRadius: radii.md,
};

/**
 * TILE centres its children at their own width; stretching gives the text the full width to wrap
 * and centre in.
 */
const CENTRED = { alignSelf: 'stretch', textAlign: 'center' } as const;
