import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Icon, type IconName, Touchable, usePalette } from '@/ui';
import type { Exercise } from '../exercises/records';
import { useWorkoutTexts } from '../format';
import { levelBars } from '../plans/figures';
import { circle, GROW, ROW, useGymStyles } from './look';
import { ExerciseThumb } from './pictures';
import { ExerciseText } from './texts';

export type Trailing = 'add' | 'added' | 'swap' | 'remove' | 'chevron' | 'none';

type ExerciseRowProps = {
  exercise: Exercise;
  meta: string;
  trailing?: Trailing;
  onPress?: () => void;
  /** Makes the trailing mark a button. */
  action?: { label: string; onPress: () => void };
  dimmed?: boolean;
};

export const ExerciseRow = (props: ExerciseRowProps) => {
  const { exercise, meta, trailing = 'chevron', onPress, action, dimmed } = props;
  const levelId = useId();
  const { list } = useWorkoutTexts();
  const content = (
    <>
      <ExerciseThumb exercise={exercise} size={56} />
      <View style={GROW}>
        <ExerciseText of={exercise} variant="callout" bold>
          {exercise.title}
        </ExerciseText>
        <AppText variant="caption" tone="muted">
          {meta}
        </AppText>
        <LevelBars id={levelId} difficulty={exercise.difficulty} />
      </View>
    </>
  );
  return (
    <View
      style={[useGymStyles().bordered, FRAME, dimmed && { opacity: 0.6 }]}
      testID={`move-${exercise.id}`}
    >
      {onPress ? (
        <Touchable
          label={list(exercise.title, meta)}
          describedBy={levelId}
          onPress={onPress}
          style={(pressed) => [ROW, GROW, pressed && { opacity: 0.8 }]}
        >
          {content}
        </Touchable>
      ) : (
        <View style={[ROW, GROW]}>{content}</View>
      )}
      {trailing !== 'none' && <Mark kind={trailing} action={action} />}
    </View>
  );
};

const LevelBars = ({ id, difficulty }: { id: string; difficulty: string }) => {
  const { t } = useTranslator();
  const palette = usePalette();
  const level = levelBars(difficulty);
  const word = t(`workouts.levels.${level}`);
  return (
    <View
      id={id}
      role="img"
      aria-label={t('workouts.day.levelLabel', { level: word })}
      style={BARS}
    >
      {[1, 2, 3].map((bar) => (
        <View
          key={bar}
          style={{
            width: 5,
            height: 6 + 4 * bar,
            borderRadius: 2,
            backgroundColor: palette[bar <= level ? LEVEL_COLORS[level] : 'line'],
          }}
        />
      ))}
      <AppText variant="micro" tone="muted" style={{ marginStart: 4 }}>
        {word}
      </AppText>
    </View>
  );
};

type MarkProps = { kind: keyof typeof ICONS; action: ExerciseRowProps['action'] };

const Mark = ({ kind, action }: MarkProps) => {
  const { inkInverse, inkMuted, primary, primaryInk, primarySoft } = usePalette();
  const quiet = action ? [primarySoft, primaryInk] : ['transparent', inkMuted];
  const [backgroundColor, ink = inkMuted] = kind === 'added' ? [primary, inkInverse] : quiet;
  const style = [circle(36), { backgroundColor }];
  const icon = <Icon name={ICONS[kind]} size={18} strokeWidth={2.2} color={ink} />;
  return action ? (
    <Touchable {...action} slop={8} style={style} testID={`move-${kind}`}>
      {icon}
    </Touchable>
  ) : (
    <View style={style}>{icon}</View>
  );
};

const ICONS = {
  add: 'plus',
  added: 'check',
  swap: 'sync',
  remove: 'trash',
  chevron: 'chevronForward',
} as const satisfies Record<string, IconName>;

const LEVEL_COLORS = { 1: 'primary', 2: 'warning', 3: 'accentStrong' } as const;

const FRAME: ViewStyle = { ...ROW, gap: 8, padding: 10 };

const BARS: ViewStyle = { flexDirection: 'row', alignItems: 'flex-end', gap: 2 };
