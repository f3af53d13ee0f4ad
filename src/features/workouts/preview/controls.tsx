/*
 * Holds two controls of the preview that keep no state of their own: a bordered group that opens
 * to show its moves, and a chip that works as an on/off switch. The parent owns whether a group is
 * expanded and whether a chip is selected, and changes both through callbacks. MoveGroup combines
 * the parent's expanded value with its own switch, so a group can be closed although the parent
 * has it as open.
 */
import { type ReactNode, useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  Chip,
  DottedLine,
  Icon,
  type IconProps,
  radii,
  SHARE,
  Switch,
  type SwitchProps,
  Touchable,
  thickBorder,
  usePalette,
} from '@/ui';
import { GROW, ROW, useGymStyles, WRAPPING_ROW } from '../components/look';
import { ExerciseThumb } from '../components/pictures';
import { SpokenHint } from '../components/texts';
import type { Exercise } from '../exercises/records';
import { useWorkoutTexts } from '../format';

/**
 * When include is given, the badge is ignored, as the two share one place in the header.
 */
type MoveGroupProps = {
  title: string;
  meta: string;
  exercises: readonly Exercise[];
  expanded: boolean;
  onToggleExpand: () => void;
  /** A group that is switched off cannot be opened. */
  include?: Pick<SwitchProps, 'label' | 'value' | 'onValueChange'>;
  /** Stands where there is no switch. */
  badge?: string;
  children: ReactNode;
};

export const MoveGroup = (props: MoveGroupProps) => {
  const { title, meta, exercises, include, badge } = props;
  const { list } = useWorkoutTexts();
  const { inkInverse, surface } = usePalette();
  const hintId = useId();
  // The comparison with false matters: a group without a switch has undefined here and must count
  // as on.
  const isOff = include?.value === false;
  // The parent's expanded value is not reset by switching off, so a group that was open opens
  // again once it is switched back on.
  const isOpen = props.expanded && !isOff;
  return (
    <View style={useGymStyles().bordered}>
      <View style={[ROW, { padding: 14 }]}>
        <Touchable
          label={list(title, meta)}
          describedBy={hintId}
          expanded={isOpen}
          disabled={isOff}
          onPress={props.onToggleExpand}
          slop={6}
          style={[WRAPPING_ROW, GROW]}
        >
          <View style={SHARE}>
            <AppText weight="extrabold" style={isOff && { opacity: 0.55 }}>
              {title}
            </AppText>
            <DottedLine tone="muted">{meta}</DottedLine>
          </View>
          <View style={{ flexDirection: 'row' }}>
            {exercises.slice(0, 3).map((exercise, index) => (
              <View
                key={exercise.id}
                style={[RING, { backgroundColor: surface }, index > 0 && { marginStart: -14 }]}
              >
                <ExerciseThumb exercise={exercise} size={34} />
              </View>
            ))}
          </View>
          <SpokenHint id={hintId} text="workouts.sheet.groupHint" />
        </Touchable>
        {include ? (
          <Switch {...include} thumbColor={inkInverse} />
        ) : (
          badge && <Chip label={badge} tone="primary" />
        )}
      </View>
      {isOpen && <View style={{ gap: 8, padding: 8, paddingTop: 0 }}>{props.children}</View>}
    </View>
  );
};

type ToggleChipProps = {
  icon: Pick<IconProps, 'name' | 'd'>;
  label: string;
  selected: boolean;
  onPress: () => void;
  testID?: string;
};

/**
 * The label stays in chip, so the spread gives it to Touchable as the spoken name and it is drawn
 * as text as well.
 */
export const ToggleChip = ({ icon, selected, ...chip }: ToggleChipProps) => {
  const { ink, lineStrong, primary, primaryInk, primarySoft, surface } = usePalette();
  // The order is background, border, then the colour shared by icon and text.
  const [backgroundColor, border, color] = selected
    ? [primarySoft, primary, primaryInk]
    : [surface, lineStrong, ink];
  return (
    <Touchable
      {...chip}
      role="switch"
      checked={selected}
      slop={2}
      style={(pressed) => [
        CHIP,
        { ...thickBorder(border, 1.5), backgroundColor },
        pressed && { opacity: 0.85 },
      ]}
    >
      <Icon {...icon} size={18} color={color} />
      <AppText variant="label" bold style={{ color, flexShrink: 1 }}>
        {chip.label}
      </AppText>
    </Touchable>
  );
};

/**
 * The padding shows the surface colour as a rim that sets overlapping thumbnails apart. A
 * thumbnail of 34 becomes 38 wide, and each further one starts 14 earlier, so three take 38 + 24 +
 * 24 = 86.
 */
const RING: ViewStyle = { padding: 2, borderRadius: radii.md };

/**
 * The width limit works together with flexShrink on the label: a long text shrinks and wraps
 * inside the chip, which may grow beyond its minimum height.
 */
const CHIP: ViewStyle = {
  ...ROW,
  gap: 6,
  minHeight: 44,
  maxWidth: '100%',
  paddingHorizontal: 16,
  borderRadius: radii.pill,
};
