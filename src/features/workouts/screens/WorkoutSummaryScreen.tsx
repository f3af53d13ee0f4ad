import { View, type ViewStyle } from 'react-native';
import { useReading, useServices } from '@/app/services';
import { useLatestWeight } from '@/features/body';
import { ZizuArt } from '@/features/companion';
import { MoodFace } from '@/features/symptoms/components';
import { useTranslator } from '@/i18n';
import { openWebPage } from '@/platform/links';
import {
  AppText,
  Button,
  Chip,
  Group,
  IconButton,
  RadioGroup,
  radii,
  Screen,
  SHARE,
  Touchable,
  thickBorder,
  usePalette,
} from '@/ui';
import { goBackOrHome, type Navigation, type RouteProps } from '@/ui/navigation';
import { GymStats } from '../components/GymStats';
import { CENTRED, GROW, useGymTint, WRAPPING_ROW } from '../components/look';
import { SectionHead, TextLink } from '../components/texts';
import { vocabLabel } from '../exercises/vocabulary';
import { useWorkoutTexts } from '../format';
import { useStreak, useWorkoutService } from '../hooks';
import { readSession } from '../store';
import {
  COMPENDIUM_URL,
  estimateKcal,
  movesDone,
  musclesWorked,
  sessionMinutes,
} from '../training/figures';
import { SESSION_FEELS, type WorkoutSession } from '../training/sessions';

/** The session is stored when this opens; how it felt is all that is added here. */
export const WorkoutSummaryScreen = ({ navigation, route }: RouteProps<'WorkoutSummary'>) => {
  const { t } = useTranslator();
  const session = useReading(useWorkoutService(), readSession, route.params.sessionId);
  const onClose = () => close(navigation);
  if (!session) {
    return (
      <Screen topInset>
        <Button label={t('workouts.summary.done')} onPress={onClose} />
      </Screen>
    );
  }
  const footer = (
    <>
      <IconButton
        icon="share"
        kind="plain"
        accessibilityLabel={t('workouts.summary.share')}
        onPress={() => navigation.navigate('Share')}
        testID="summary-share"
      />
      <View style={GROW}>
        <Button
          icon="home"
          label={t('workouts.summary.home')}
          onPress={onClose}
          testID="summary-home"
        />
      </View>
    </>
  );
  return (
    <Screen topInset footer={footer} testID="workout-summary">
      <Praise completed={session.completed} />
      <Figures session={session} />
      <Feels session={session} />
      <Muscles muscles={musclesWorked(session)} />
    </Screen>
  );
};

const close = (navigation: Navigation) => {
  const below = navigation.getState().routes.map(({ name }) => name);
  const target = (['WorkoutHome', 'Home'] as const).find((name) => below.includes(name));
  if (target) navigation.popTo(target);
  else goBackOrHome(navigation);
};

const Praise = ({ completed }: { completed: boolean }) => {
  const { t } = useTranslator();
  const { t: withDigits } = useWorkoutTexts();
  const name = useServices().nudges.firstName();
  const count = useStreak();
  return (
    <>
      <View style={[HERO, { backgroundColor: useGymTint().ground }]}>
        {count > 0 && (
          <View style={{ alignSelf: 'flex-start' }}>
            <Chip label={withDigits('workouts.home.streakBody', { count })} />
          </View>
        )}
        <ZizuArt pose="cheer" width={150} height={200} />
      </View>
      <View style={{ gap: 4 }}>
        <AppText variant="display" accessibilityRole="header" style={CENTRED}>
          {name ? t('workouts.summary.titleNamed', { name }) : t('workouts.summary.title')}
        </AppText>
        <AppText tone="muted" style={CENTRED}>
          {t(completed ? 'workouts.summary.body' : 'workouts.summary.endedEarly')}
        </AppText>
      </View>
    </>
  );
};

const Figures = ({ session }: { session: WorkoutSession }) => {
  const kcal = estimateKcal(session.exercises, useLatestWeight()?.weightKg ?? null);
  return (
    <View style={{ gap: 4 }}>
      <GymStats
        minutes={sessionMinutes(session)}
        moves={movesDone(session.exercises).length}
        kcal={kcal}
        kcalLabel="workouts.summary.kcalEstimate"
      />
      {kcal !== null && (
        <TextLink
          text="workouts.summary.energySource"
          look={{ style: { textDecorationLine: 'underline' } }}
          onPress={() => openWebPage(COMPENDIUM_URL)}
        />
      )}
    </View>
  );
};

const Feels = ({ session }: { session: WorkoutSession }) => {
  const { t } = useTranslator();
  const workouts = useWorkoutService();
  const { line, primary, primarySoft, surface } = usePalette();
  return (
    <View style={{ gap: 10 }}>
      <SectionHead title="workouts.summary.howWasIt" hint="workouts.summary.oneTap" />
      <RadioGroup label={t('workouts.summary.howWasIt')} style={WRAPPING_ROW}>
        {SESSION_FEELS.map((feel) => {
          const isChosen = feel === session.feel;
          return (
            <Touchable
              key={feel}
              role="radio"
              label={t(`workouts.summary.feels.${feel}`)}
              checked={isChosen}
              tabIndex={feel === (session.feel ?? SESSION_FEELS[0]) ? 0 : -1}
              onPress={() => workouts.setSessionFeel(session.id, feel)}
              style={(pressed) => [
                FEEL,
                thickBorder(isChosen ? primary : line, 1.5),
                { backgroundColor: isChosen ? primarySoft : surface, opacity: pressed ? 0.85 : 1 },
              ]}
            >
              <MoodFace mood={FACES[feel]} size={44} />
              <AppText
                variant="label"
                weight={isChosen ? 'extrabold' : 'semibold'}
                tone={isChosen ? 'primaryInk' : 'default'}
              >
                {t(`workouts.summary.feels.${feel}`)}
              </AppText>
            </Touchable>
          );
        })}
      </RadioGroup>
    </View>
  );
};

const Muscles = ({ muscles }: { muscles: string[] }) => {
  const { t, language } = useTranslator();
  if (muscles.length === 0) return null;
  return (
    <Group label={t('workouts.summary.muscles')}>
      <View style={WRAPPING_ROW}>
        {muscles.map((muscle) => (
          <Chip key={muscle} tone="neutral" label={vocabLabel('muscles', muscle, language)} />
        ))}
      </View>
    </Group>
  );
};

const FACES = { hard: 'tired', good: 'good', great: 'great' } as const;

const HERO: ViewStyle = {
  alignItems: 'center',
  padding: 16,
  paddingBottom: 0,
  borderRadius: radii.xl,
};

const FEEL: ViewStyle = {
  ...SHARE,
  alignItems: 'center',
  gap: 4,
  padding: 10,
  borderRadius: radii.lg,
};
