/*
 * Lists the weight entries, or an empty state when there are none. Each row shows weight, date and
 * any note, and a press opens the weight log with the entry's id for editing.
 */
import { View, type ViewStyle } from 'react-native';
import { EmptyState } from '@/features/companion';
import {
  AppText,
  edgeLine,
  Icon,
  LongList,
  RowBlock,
  RowGroup,
  Screen,
  Touchable,
  usePalette,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Caption, Title } from '../components/texts';
import { useWeightEntries } from '../hooks';
import type { WeightEntry } from '../records';
import { useBodyTexts } from '../useBodyTexts';

export const WeightListScreen = () => {
  const { t } = useBodyTexts();
  const entries = useWeightEntries();
  return (
    <Screen testID="weight-list-screen">
      <Title title={t('body.list.title')} />
      <RowGroup>
        {entries.length > 0 ? (
          <LongList items={entries} keyOf={idOf} renderItem={rowOf} rowHeight={69} />
        ) : (
          <RowBlock>
            <EmptyState pose="note" text={t('body.list.empty')} />
          </RowBlock>
        )}
      </RowGroup>
    </Screen>
  );
};

/**
 * This and `rowOf` stand outside the component so that `LongList` gets the same two functions on
 * each render; written inline, they would be new ones every time.
 */
const idOf = ({ id }: WeightEntry) => id;

const rowOf = (entry: WeightEntry) => <WeightRow entry={entry} />;

/**
 * `describedBy` is set under the same condition as the note's caption and uses the same id, so it
 * does not point at an element that is absent. Change the two together.
 */
const WeightRow = ({ entry: { id, localDate, weightKg, notes } }: { entry: WeightEntry }) => {
  const { t, day, weight } = useBodyTexts();
  const { navigate } = useNavigation();
  const { inkMuted, line } = usePalette();
  // The texts are formatted once for both the visible lines and the row's spoken label, so the two
  // cannot differ.
  const shown = { date: day(localDate), weight: weight(weightKg) };
  return (
    <Touchable
      label={t('body.list.edit', shown)}
      describedBy={notes ? `note-${id}` : undefined}
      onPress={() => navigate('WeightLog', { entryId: id })}
      focusInside
      testID={`weight-row-${id}`}
      style={(pressed) => [ROW, edgeLine('top', line), pressed && { opacity: 0.7 }]}
    >
      <View style={{ flex: 1 }}>
        <AppText bold>{shown.weight}</AppText>
        <Caption>{shown.date}</Caption>
        {notes && (
          <Caption id={`note-${id}`} tone="default">
            {notes}
          </Caption>
        )}
      </View>
      <Icon name="chevronForward" size={18} color={inkMuted} />
    </Touchable>
  );
};

const ROW: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  paddingHorizontal: 16,
  paddingVertical: 12,
};
