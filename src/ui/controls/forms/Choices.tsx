import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { MIN_TOUCH, radii, spacing, usePalette } from '../../theme';
import { AppText } from '../AppText';
import { outline } from '../hairline';
import { SHARE } from '../hug';
import { type ChoiceOption, RadioGroup, tabStop } from '../RadioGroup';
import { Touchable } from '../Touchable';
import { CHOICE_LOOKS, type ChoicesLook } from './choice-looks';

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
  label,
  options,
  selected,
  onSelect,
  look = 'tile',
  columns,
  multiple = false,
  onPaper = false,
}: ChoicesProps<Value>) => {
  const palette = usePalette();
  const { shape, checked, unchecked, checkedInk, uncheckedInk } = CHOICE_LOOKS[look];
  const isChecked = (value: string) => selected.some((chosen) => chosen === value);
  const reachable = tabStop(options, isChecked);
  const isGrid = look !== 'segment' && columns !== undefined;

  const cells = options.map(({ value, label: text, accessibilityLabel = text }) => {
    const isOn = isChecked(value);
    return (
      <Touchable
        key={value}
        role={multiple ? 'checkbox' : 'radio'}
        label={accessibilityLabel}
        checked={isOn}
        onPress={() => onSelect(value)}
        slop={(MIN_TOUCH - shape.minHeight) / 2}
        tabIndex={multiple || value === reachable ? 0 : -1}
        style={(pressed) => [
          OPTION,
          shape,
          isOn ? checked(palette) : unchecked(palette, onPaper),
          look === 'segment' && SHARE,
          isGrid && { flexGrow: 1 },
          pressed && { opacity: 0.8 },
        ]}
      >
        <AppText
          bold
          style={{ color: palette[isOn ? checkedInk : uncheckedInk], textAlign: 'center' }}
        >
          {text}
        </AppText>
      </Touchable>
    );
  });

  const group = (style: ViewStyle, children: ReactNode) =>
    multiple ? (
      <View role="group" aria-label={label} style={style}>
        {children}
      </View>
    ) : (
      <RadioGroup label={label} style={style}>
        {children}
      </RadioGroup>
    );

  if (look === 'segment') {
    return group(
      { ...TRACK, backgroundColor: palette.surfaceSunken, ...outline(palette.line) },
      cells,
    );
  }
  if (columns === undefined) return group(FLOW, cells);
  return group(
    { gap: spacing.sm },
    <Grid cells={cells} columns={columns} isRound={look === 'round'} />,
  );
};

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

const OPTION: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  maxWidth: '100%',
  paddingVertical: 6,
};

const EQUAL_SHARE: ViewStyle = { flex: 1, minWidth: 0 };

const ROUND_ROW: ViewStyle = { flexDirection: 'row', gap: 6 };

const TILE_ROW: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm };

const FLOW: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm };

const TRACK: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  gap: 4,
  padding: 4,
  borderRadius: radii.md,
};
