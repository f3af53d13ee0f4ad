import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useServices } from '@/app/services';
import { AppText, Button, Chip, InfoNote, radii, Screen, Segmented, usePalette } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { GROW, ROW, WRAPPING_ROW } from '../components/look';
import { PictureBox } from '../components/pictures';
import { AlertLine, ExerciseText, RepdbCredit, WaitingLine } from '../components/texts';
import { useRepeat } from '../components/useRepeat';
import { asExercise, type Exercise, type PoseName, poses } from '../exercises/records';
import { useAdding } from '../exercises/useAdding';
import { equipmentLabel, vocabLabel } from '../exercises/vocabulary';
import { useWorkoutTexts } from '../format';
import { KEPT_AN_HOUR } from '../programs/queries';

export const TRY_SECONDS = 30;

type Props = { exercise: Exercise };

export const ExerciseDetailScreen = ({ route }: RouteProps<'ExerciseDetail'>) => {
  const { id } = route.params;
  const { t, language } = useWorkoutTexts();
  const { exerciseApi } = useServices();
  const passed = asExercise(route.params.exercise);
  const { data, isPending } = useQuery({
    queryKey: ['exercises', 'one', id, language],
    queryFn: () => exerciseApi.get(id, language),
    initialData: passed?.id === id ? passed : undefined,
    ...KEPT_AN_HOUR,
  });
  return (
    <Screen testID="exercise-detail" footer={data && <AddButton exercise={data} />}>
      {data && <ExerciseBody exercise={data} />}
      {isPending && <WaitingLine text="exercises.loading" />}
      {!data && !isPending && <AlertLine text="exercises.notFound" />}
      <InfoNote>{t('exercises.note')}</InfoNote>
      <RepdbCredit />
    </Screen>
  );
};

const AddButton = ({ exercise }: Props) => {
  const { t } = useWorkoutTexts();
  const { isAdded, toggle } = useAdding();
  const look = isAdded(exercise)
    ? ({ kind: 'secondary', icon: 'check', label: t('exercises.detail.added') } as const)
    : ({ icon: 'plus', label: t('exercises.detail.addToToday') } as const);
  return (
    <View style={GROW}>
      <Button {...look} onPress={() => toggle(exercise)} testID="exercise-add" />
    </View>
  );
};

const ExerciseBody = ({ exercise }: Props) => {
  const { t, language, number } = useWorkoutTexts();
  const { primarySoft } = usePalette();
  const muscle = (key: string) => vocabLabel('muscles', key, language);
  return (
    <>
      <ExerciseText of={exercise} variant="title" accessibilityRole="header">
        {exercise.title}
      </ExerciseText>
      <Hero exercise={exercise} />
      <View style={WRAPPING_ROW}>
        <Chip tone="primary" label={equipmentLabel(exercise, language)} />
        <Chip tone="primary" label={vocabLabel('difficulties', exercise.difficulty, language)} />
        {exercise.isUnilateral && (
          <Chip tone="primary" label={t('exercises.detail.oneSideShort')} />
        )}
      </View>
      {exercise.textLang !== language && <InfoNote>{t('exercises.englishOnly')}</InfoNote>}
      {exercise.description !== '' && (
        <ExerciseText of={exercise} tone="muted">
          {exercise.description}
        </ExerciseText>
      )}
      <AppText variant="heading" accessibilityRole="header">
        {t('exercises.detail.muscles')}
      </AppText>
      <View style={WRAPPING_ROW}>
        {exercise.primaryMuscles.map((key) => (
          <Chip key={key} tone="primary" dot label={muscle(key)} />
        ))}
        {exercise.secondaryMuscles.map((key) => (
          <Chip key={key} tone="neutral" label={muscle(key)} />
        ))}
      </View>
      <AppText variant="heading" accessibilityRole="header">
        {t('exercises.detail.steps')}
      </AppText>
      <View role="list" style={{ gap: 12 }}>
        {exercise.instructions.map((step, index) => (
          <View key={step} role="listitem" style={[ROW, { alignItems: 'flex-start' }]}>
            <View style={[STEP, { backgroundColor: primarySoft }]}>
              <AppText variant="micro" tone="primaryInk">
                {number(index + 1)}
              </AppText>
            </View>
            <ExerciseText of={exercise} style={{ flex: 1 }}>
              {step}
            </ExerciseText>
          </View>
        ))}
      </View>
      <TryIt />
    </>
  );
};

const Hero = ({ exercise }: Props) => {
  const { t } = useWorkoutTexts();
  const [chosen, setChosen] = useState<PoseName>();
  const all = poses(exercise);
  const shown = all.find(({ pose }) => pose === chosen) ?? all[0];
  if (!shown) return null;
  const nameOf = (pose: PoseName) => t(`exercises.detail.pose.${pose}`);
  return (
    <View style={{ gap: 8 }}>
      <PictureBox
        address={shown.url}
        label={t('exercises.detail.poseLabel', { title: exercise.title, pose: nameOf(shown.pose) })}
        style={{ aspectRatio: 4 / 3, borderRadius: radii.lg }}
      />
      {all.length > 1 && (
        <Segmented
          label={t('exercises.detail.poses')}
          segments={all.map(({ pose }) => ({ value: pose, label: nameOf(pose) }))}
          selected={shown.pose}
          onSelect={setChosen}
          stretch
        />
      )}
    </View>
  );
};

const TryIt = () => {
  const { t } = useWorkoutTexts();
  const [seconds, setSeconds] = useState<number | null>(null);
  const isCounting = seconds !== null && seconds > 0;
  useRepeat(isCounting, 1000, () => setSeconds((left) => left && left - 1));
  const resting =
    seconds === 0
      ? t('exercises.detail.tried')
      : t('exercises.detail.try', { seconds: TRY_SECONDS });
  return (
    <View aria-live={isCounting ? 'off' : 'polite'}>
      <Button
        kind="ghost"
        icon="history"
        label={isCounting ? t('exercises.detail.trying', { seconds }) : resting}
        onPress={() => setSeconds(isCounting ? null : TRY_SECONDS)}
        testID="exercise-try"
      />
    </View>
  );
};

const STEP: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  minWidth: 26,
  minHeight: 26,
  paddingHorizontal: 6,
  borderRadius: radii.pill,
};
