import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { spacing } from '../../theme';
import { SHARE } from '../hug';
import type { ChoiceOption } from '../RadioGroup';
import { ChoiceGroup } from './ChoiceGroup';
import type { ChoicesLook } from './choice-looks';

export type ChoicesProps<Value extends string> = {
  /** The accessibility name of the group. */
  label: string;
  options: readonly ChoiceOption<Value>[];
  selected: readonly Value[];
  /** What is selected after a press is for the caller to decide. */
  onSelect: (value: Value) => void;
  look?: ChoicesLook;
  columns?: number;
  multiple?: boolean;
  /** The group sits on a card or panel, not on the screen's ground. */
  onPaper?: boolean;
};

export const Choices = <Value extends string>({
  look = 'tile',
  columns,
  ...rest
}: ChoicesProps<Value>) =>
  look === 'segment' || columns === undefined ? (
    <ChoiceGroup {...rest} look={look} />
  ) : (
    <ChoiceGroup
      {...rest}
      look={look}
      style={COLUMN}
      optionStyle={{ flexGrow: 1 }}
      arrange={(cells) => <Grid cells={cells} columns={columns} isRound={look === 'round'} />}
    />
  );

type GridProps = { cells: readonly ReactNode[]; columns: number; isRound: boolean };

// Empty cells fill a short last row, so that its options stay as wide as those above them.
const Grid = ({ cells, columns, isRound }: GridProps) => {
  const rows = Array.from({ length: Math.ceil(cells.length / columns) }, (_, row) => row);
  const places = Array.from({ length: columns }, (_, place) => place);
  return rows.map((row) => (
    <View key={row} style={isRound ? ROUND_ROW : TILE_ROW}>
      {places.map((place) => (
        <View key={place} style={isRound ? EQUAL_SHARE : SHARE}>
          {cells[row * columns + place]}
        </View>
      ))}
    </View>
  ));
};

const COLUMN: ViewStyle = { flexDirection: 'column', flexWrap: 'nowrap' };

const EQUAL_SHARE: ViewStyle = { flex: 1, minWidth: 0 };

const ROUND_ROW: ViewStyle = { flexDirection: 'row', gap: 6 };

const TILE_ROW: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm };
