/*
 * Draws the filter controls of the exercise library: a button with a count badge, a row of
 * removable chips, and a sheet with one option group for each filter. None of them keeps the
 * choice itself. They read the same Filters object and hand a complete new one to onChange, so the
 * owner has to store it and pass it back. KINDS drives both the chips and the sheet, and tells
 * which facet list and vocabulary belong to a filter.
 */
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  Button,
  Group,
  Icon,
  LinkButton,
  OptionGroup,
  radii,
  sizes,
  Touchable,
  usePalette,
} from '@/ui';
import { ROW, WRAPPING_ROW } from '../components/look';
import { GymSheet, SheetHead } from '../components/sheets';
import { WaitingLine } from '../components/texts';
import { useWorkoutTexts } from '../format';
import type { ExerciseFacets } from './records';
import { vocabLabel } from './vocabulary';

export type Filters = Record<'equipment' | 'muscle', string | null>;

/**
 * Null means that a filter does not narrow anything. The clear link hands out this very object, so
 * changes must copy it, as the spreads below do, and not write to it.
 */
export const NO_FILTERS: Filters = { equipment: null, muscle: null };

/** Each filter with the name of its words in the facets and in the vocabulary. */
const KINDS = [
  ['equipment', 'equipment'],
  ['muscle', 'muscles'],
] as const;

/** No facet has a blank id. */
const ALL = '';

type Props = { filters: Filters; onChange: (filters: Filters) => void };

export const FilterButton = ({ filters, onPress }: { filters: Filters; onPress: () => void }) => {
  const { t, number } = useWorkoutTexts();
  const { ink, lineStrong, primary, surface } = usePalette();
  const count = countOf(filters);
  return (
    <Touchable
      label={t('exercises.filters', { count })}
      onPress={onPress}
      style={[BUTTON, { borderColor: lineStrong, backgroundColor: surface }]}
      testID="exercise-filters"
    >
      <Icon name="sliders" color={ink} />
      {count > 0 && (
        <View style={[BADGE, { backgroundColor: primary }]}>
          <AppText variant="micro" tone="onAccent">
            {number(count)}
          </AppText>
        </View>
      )}
    </Touchable>
  );
};

export const ActiveFilters = ({ filters, onChange }: Props) => {
  const { t, language } = useWorkoutTexts();
  if (countOf(filters) === 0) return null;
  return (
    <View style={WRAPPING_ROW}>
      {KINDS.map(([filter, kind]) => {
        // A null key draws no chip. With equipment set and muscle null, the row holds one chip and
        // the clear link.
        const key = filters[filter];
        // The spread keeps the other filter, so taking away the equipment leaves the chosen muscle
        // in place.
        const remove = () => onChange({ ...filters, [filter]: null });
        return (
          key && (
            <ActiveChip key={filter} label={vocabLabel(kind, key, language)} onRemove={remove} />
          )
        );
      })}
      <LinkButton label={t('exercises.clear')} onPress={() => onChange(NO_FILTERS)} />
    </View>
  );
};

type FilterSheetProps = Props & {
  visible: boolean;
  /**
   * While this is undefined the sheet shows a waiting line in place of the option groups.
   */
  facets: ExerciseFacets | undefined;
  /**
   * The count on the footer button. It comes from the owner, since the sheet does not know the
   * results.
   */
  total: number;
  onClose: () => void;
};

/** A filter holds from the moment it is chosen; the button only closes the sheet. */
export const FilterSheet = ({ filters, onChange, facets, total, ...sheet }: FilterSheetProps) => {
  const { t, language } = useWorkoutTexts();
  // onClose travels to GymSheet inside the spread and also serves the footer button. OptionGroup
  // gets ALL where a filter is null, and a choice of ALL is turned back into null before onChange,
  // so ALL does not reach the owner.
  return (
    <GymSheet
      {...sheet}
      label={t('exercises.filtersTitle')}
      closeLabel={t('exercises.filtersDone')}
      footer={
        <Button label={t('exercises.showResults', { count: total })} onPress={sheet.onClose} />
      }
      testID="filter-sheet"
    >
      <SheetHead title={t('exercises.filtersTitle')} />
      {facets ? (
        KINDS.map(([filter, kind]) => (
          <Group key={filter} label={t(`exercises.${filter}`)}>
            <OptionGroup
              label={t(`exercises.${filter}`)}
              options={[
                { value: ALL, label: t('exercises.all') },
                ...facets[kind].map(({ id }) => ({
                  value: id,
                  label: vocabLabel(kind, id, language),
                })),
              ]}
              selected={filters[filter] ?? ALL}
              onSelect={(key) => onChange({ ...filters, [filter]: key === ALL ? null : key })}
            />
          </Group>
        ))
      ) : (
        <WaitingLine text="exercises.loading" />
      )}
    </GymSheet>
  );
};

const ActiveChip = ({ label, onRemove }: { label: string; onRemove: () => void }) => {
  const { t } = useWorkoutTexts();
  const { primaryInk, primarySoft } = usePalette();
  return (
    <Touchable
      label={t('exercises.removeFilter', { label })}
      onPress={onRemove}
      slop={4}
      style={[CHIP, { backgroundColor: primarySoft }]}
    >
      <AppText variant="label" tone="primaryInk" style={{ flexShrink: 1 }}>
        {label}
      </AppText>
      <Icon name="close" size={16} color={primaryInk} />
    </Touchable>
  );
};

/**
 * Null values drop out: equipment set and muscle null give 1. A result of 0 hides both the badge
 * and the row of chips.
 */
const countOf = (filters: Filters) => Object.values(filters).filter(Boolean).length;

const BUTTON: ViewStyle = {
  width: sizes.control,
  height: sizes.control,
  alignItems: 'center',
  justifyContent: 'center',
  borderWidth: 1,
  borderRadius: radii.sm,
};

/**
 * The negative offsets let the badge overlap the button's corner, and end instead of right follows
 * the writing direction. The minimum width keeps a single digit from making it too narrow.
 */
const BADGE: ViewStyle = {
  position: 'absolute',
  top: -6,
  end: -6,
  alignItems: 'center',
  minWidth: 20,
  paddingHorizontal: 4,
  paddingVertical: 2,
  borderRadius: radii.pill,
};

/**
 * The full-width limit works together with flexShrink on the label: a long label gives way inside
 * the chip, and the close icon keeps its place.
 */
const CHIP: ViewStyle = {
  ...ROW,
  gap: 6,
  minHeight: sizes.controlSmall,
  maxWidth: '100%',
  paddingHorizontal: 14,
  borderRadius: radii.pill,
};
