/*
 * Shows a card with three first steps, each a button until it is done and a ticked, disabled
 * checkbox from then on. The install date, the closing and the garden visit are read from local
 * texts, while water and feeling are looked up in the flags of the activity days. The card renders
 * nothing once it is closed, too old or complete.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { useReading, useServices } from '@/app/services';
import type { Database } from '@/data/database';
import { getLocal } from '@/data/local-keys';
import { useDrinkGlass } from '@/features/hydration';
import { useTranslator } from '@/i18n';
import { DAY_MS } from '@/platform/time';
import {
  AppText,
  Card,
  createStyles,
  Icon,
  IconButton,
  MIN_TOUCH,
  radii,
  Touchable,
  usePalette,
} from '@/ui';
import { useActivityDays } from '../hooks';
import type { ActivityFlag } from '../records';
import { GARDEN_VISITED_KEY } from '../store';

export const FIRST_STEPS_DAYS = 14;

/**
 * Any stored value counts as closed. The time that close writes is not read in this component.
 */
const CLOSED_KEY = 'home.first_steps_closed';

type Props = { onFeeling: () => void; onGarden: () => void };

/** A newcomer's checklist, until it is done, closed or two weeks old. */
export const FirstStepsCard = ({ onFeeling, onGarden }: Props) => {
  const { t } = useTranslator();
  const { clock, localTexts } = useServices();
  const styles = useStyles();
  const days = useActivityDays();
  const drinkGlass = useDrinkGlass();
  const { installedAt, isClosed, hasSeenGarden } = useReading(localTexts, readSteps);
  const age = clock().getTime() - installedAt;
  // The age is tested with a negated <= because an install date that cannot be parsed makes it
  // NaN. Every comparison with NaN is false, so the card stays hidden, while age > limit would let
  // it show. Exactly 14 days still shows. The hooks all stand above this return, since React needs
  // the same calls on each render.
  if (isClosed || !(age <= FIRST_STEPS_DAYS * DAY_MS)) return null;

  // Searches all the days given, not just today. As flags are never removed, a step stays done
  // when the glass that completed it is taken back.
  const hasHad = (flag: ActivityFlag) => days.some(({ flags }) => flags.has(flag));
  const steps: StepProps[] = [
    { step: 'water', isDone: hasHad('water'), onPress: drinkGlass },
    { step: 'feeling', isDone: hasHad('checkin'), onPress: onFeeling },
    { step: 'garden', isDone: hasSeenGarden, onPress: onGarden },
  ];
  if (steps.every(({ isDone }) => isDone)) return null;

  const close = () => localTexts.set(CLOSED_KEY, clock().toISOString());
  return (
    <Card testID="first-steps" style={styles.card}>
      <View style={styles.row}>
        <AppText variant="heading" accessibilityRole="header" style={styles.text}>
          {t('home.firstSteps.title')}
        </AppText>
        <IconButton
          icon="close"
          kind="plain"
          size="small"
          accessibilityLabel={t('home.firstSteps.close')}
          onPress={close}
        />
      </View>
      {steps.map((props) => (
        <Step key={props.step} {...props} />
      ))}
    </Card>
  );
};

/**
 * Closing and the garden visit count by the mere presence of a value, whatever it says. The
 * install date becomes milliseconds, to be compared with the clock.
 */
const readSteps = (db: Database) => ({
  installedAt: Date.parse(getLocal(db, 'installed_at') ?? ''),
  isClosed: getLocal(db, CLOSED_KEY) !== null,
  hasSeenGarden: getLocal(db, GARDEN_VISITED_KEY) !== null,
});

/**
 * The step's name is also its React key, the end of its test id and part of its translation key,
 * so renaming one means renaming its text too.
 */
type StepProps = { step: 'water' | 'feeling' | 'garden'; isDone: boolean; onPress: () => void };

const Step = ({ step, isDone, onPress }: StepProps) => {
  const { t } = useTranslator();
  const { inkInverse, inkMuted } = usePalette();
  const styles = useStyles();
  const label = t(`home.firstSteps.${step}`);
  // Points at the wrapper, which stays in place while the button inside turns into a disabled
  // checkbox. Its tabIndex of -1 lets code focus it without adding a stop for the Tab key.
  const place = useRef<View>(null);
  const press = () => {
    // This button gives way to its tick at once; the focus stays with the row.
    if (step === 'water') place.current?.focus();
    onPress();
  };
  return (
    <View ref={place} tabIndex={-1}>
      <Touchable
        label={label}
        // Screen readers say "checked" of no button.
        {...(isDone && { role: 'checkbox', checked: true, disabled: true })}
        onPress={press}
        testID={`first-step-${step}`}
        style={(pressed) => [styles.row, pressed && styles.pressed]}
      >
        <View style={[styles.tick, isDone && styles.ticked]}>
          {isDone && <Icon name="check" size={14} strokeWidth={3} color={inkInverse} />}
        </View>
        <AppText
          tone={isDone ? 'muted' : 'default'}
          weight={isDone ? 'regular' : 'semibold'}
          style={styles.text}
        >
          {label}
        </AppText>
        {!isDone && <Icon name="chevronForward" size={18} color={inkMuted} />}
      </Touchable>
    </View>
  );
};

/**
 * The heading and the steps share row and text. The height is a minimum, so a row can grow with
 * large text.
 */
const useStyles = createStyles(({ lineStrong, primary }) => ({
  card: { gap: 0, paddingVertical: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: MIN_TOUCH },
  pressed: { opacity: 0.7 },
  text: { flex: 1, paddingVertical: 6 },
  tick: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 24,
    height: 24,
    borderWidth: 2,
    borderColor: lineStrong,
    borderRadius: radii.pill,
  },
  ticked: { borderColor: primary, backgroundColor: primary },
}));
