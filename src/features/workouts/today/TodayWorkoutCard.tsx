/*
 * Decides what the person sees for today's workout: the setup card while there are no settings,
 * otherwise a finished program, a rest day or the plan itself. The current program, if there is
 * one, decides whether a workout is due; without one the chosen weekdays do. The plan is queried
 * just when a workout is due, with options that include a stored wish for another plan. Wishes are
 * tied to string keys made from the day, the source and the settings, so they lapse by themselves
 * when one of these changes.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useNow, useReading } from '@/app/services';
import { dayOf } from '@/platform/time';
import { AppText, Button, Card, SHARE, useMoveFocus } from '@/ui';
import { RestDayError } from '../api';
import { WRAPPING_ROW } from '../components/look';
import { TextLink } from '../components/texts';
import { useWorkoutTexts } from '../format';
import { useWorkoutService, useWorkoutSettings } from '../hooks';
import { useAnotherPlan, usePlanQuery } from '../plans/queries';
import {
  type AnotherPlan,
  DEFAULT_PLAN_OPTIONS,
  type PreviewRequest,
  TODAY,
} from '../plans/request';
import { useCurrentProgram } from '../programs/queries';
import { readAnother } from '../store';
import type { WorkoutSettings } from '../training/settings';
import { isTrainingDay } from '../training/week';
import { PlanCard, SetupCard } from './PlanCard';

type Props = {
  onPreview: (request: PreviewRequest) => void;
  onOpenPlayer: () => void;
  onSetUp: () => void;
  onChoosePrograms: () => void;
  /** With it, a link to the hub stands under the card. */
  onOpenHub?: () => void;
};

export const TodayWorkoutCard = (props: Props) => {
  const settings = useWorkoutSettings();
  return (
    <View style={{ gap: 8 }} testID="today-workout">
      {settings ? <Today {...props} settings={settings} /> : <SetupCard onPress={props.onSetUp} />}
      {props.onOpenHub && (
        <TextLink
          text="workouts.hub.openHub"
          onPress={props.onOpenHub}
          look={{ tone: 'primary', bold: true }}
          testID="today-open-hub"
        />
      )}
    </View>
  );
};

const Today = ({ settings, ...host }: Props & { settings: WorkoutSettings }) => {
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const program = useCurrentProgram();
  const now = useNow();
  const source = program?.source ?? TODAY;
  // Home stays open for days: a wish holds for the day and the session that it was made for.
  const occasion = JSON.stringify([dayOf(now), source]);
  // Holds the occasion and not a plain true, so nothing has to reset it. Pressed on Thursday, it
  // no longer equals Friday's occasion, and Friday goes by the weekdays again.
  const [trainsAnywayOn, setTrainsAnywayOn] = useState<string | null>(null);
  // Settings are part of this key because a plan made for 30 minutes at home no longer fits once
  // either is changed. The wish is stored and read under the same key; the two must stay alike, or
  // a stored wish would not be found.
  const fitted = JSON.stringify([occasion, settings]);
  const options = { ...DEFAULT_PLAN_OPTIONS, ...useReading(workouts, readAnother, fitted) };
  const another = useAnotherPlan((wish: AnotherPlan) => workouts.setAnother(fitted, wish));
  const { forget } = another;
  // A wish, and its failure, went with the plan that it was about.
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each plan that fits anew
  useEffect(forget, [forget, fitted]);
  // For buttons whose press removes the card they stand on. Focus would otherwise be left on a
  // control that is gone, which loses a screen reader's place.
  const [place, moveFocus] = useMoveFocus('control');
  /** For a button that goes with its card. */
  const movingOn = (act: () => void) => () => {
    // The change comes first, and focus is moved after it.
    act();
    moveFocus();
  };

  // With a program, the weekdays and the wish to train anyway are not looked at. A program day
  // that is not known counts as due, so the query goes out and may come back with RestDayError,
  // which the rest card below also handles.
  const isDue = program
    ? !program.finished && !program.day?.rest
    : trainsAnywayOn === occasion || isTrainingDay(settings, now);
  const query = useQuery({ ...usePlanQuery()(source, options), enabled: isDue });
  const plan = query.data?.plan;

  // The order of the checks matters. A finished program is taken first, so that it isn't shown as
  // resting, and a program's rest day comes before the general one because it has a next day to go
  // on to.
  const card = () => {
    if (program?.detail && program.finished) {
      const chooseAnother = () => {
        // The program is left before the host moves on to the choice of a new one.
        workouts.leaveProgram();
        host.onChoosePrograms();
      };
      return (
        <Card tone="soft">
          <AppText bold>{t('workouts.home.programDone', { title: program.detail.title })}</AppText>
          <Button kind="outline" label={t('workouts.home.chooseAnother')} onPress={chooseAnother} />
        </Card>
      );
    }
    if (program && (program.day?.rest || query.error instanceof RestDayError)) {
      // Day and program id go to passRestDay as they were on this card. The day is also the
      // button's key, so when one rest day follows another, React mounts a new button instead of
      // keeping the pressed one.
      const { day, id } = program.progress;
      const caption = t('workouts.sheet.todayCaption');
      return (
        <Card tone="soft" testID="today-program-rest">
          {program.detail && (
            <AppText variant="caption" tone="primaryInk" bold>
              {t('workouts.home.programDay', { day, days: program.detail.days })}
            </AppText>
          )}
          <AppText>{t('workouts.home.programRest')}</AppText>
          <Button
            key={day}
            kind="outline"
            label={t('workouts.home.nextDay')}
            onPress={movingOn(() => workouts.passRestDay(day, id))}
          />
          <Button
            kind="ghost"
            label={t('workouts.today.trainAnyway')}
            onPress={() => host.onPreview({ source: TODAY, title: null, caption })}
          />
        </Card>
      );
    }
    if (!isDue) {
      return (
        <Card tone="soft" style={[WRAPPING_ROW, { gap: 12 }]}>
          <AppText variant="callout" style={[SHARE, { flexBasis: 140 }]}>
            {t('workouts.today.restDay')}
          </AppText>
          <Button
            kind="outline"
            size="small"
            label={t('workouts.today.trainAnyway')}
            onPress={movingOn(() => setTrainsAnywayOn(occasion))}
            testID="today-train-anyway"
          />
        </Card>
      );
    }
    // Any query error still left here is passed on as being offline; a RestDayError within a
    // program has already been turned into the rest card.
    return (
      <PlanCard
        {...{ settings, program, options, plan, now, another }}
        isOffline={query.isError}
        onPreview={host.onPreview}
        onOpenPlayer={host.onOpenPlayer}
      />
    );
  };

  // This wrapper stays mounted while the card inside it is exchanged, which gives moveFocus a
  // lasting place to look in.
  return <View ref={place}>{card()}</View>;
};
