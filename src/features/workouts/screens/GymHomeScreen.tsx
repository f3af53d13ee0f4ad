import { Activity, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useNow } from '@/app/services';
import { IconButton, InfoNote, Screen, ScreenHeader, useScreenFocused } from '@/ui';
import { Later, type RouteProps, useNavigation } from '@/ui/navigation';
import { ROW } from '../components/look';
import { RepdbCredit, SectionHead } from '../components/texts';
import { useWorkoutTexts } from '../format';
import { useWorkoutService, useWorkoutSettings } from '../hooks';
import { EntryRow } from '../hub/EntryRow';
import { BodyTiles, QuickSessions } from '../hub/quick-starts';
import { UndoToast } from '../hub/UndoToast';
import { WeekCard } from '../hub/WeekCard';
import type { PreviewRequest } from '../plans/request';
import { SessionPreview } from '../preview/SessionPreview';
import { ProgramRow } from '../programs/ProgramRow';
import { ProgramsSheet } from '../programs/ProgramsSheet';
import { type CurrentProgram, useCurrentProgram } from '../programs/queries';
import type { ProgramSummary } from '../programs/records';
import { SetupPanel } from '../setup/SetupPanel';
import { TodayWorkoutCard } from '../today/TodayWorkoutCard';
import { isTrainingDay } from '../training/week';

/** The gym tab. */
export const GymHomeScreen = ({ navigation }: RouteProps<'WorkoutHome'>) => {
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const settings = useWorkoutSettings();
  const program = useCurrentProgram();
  const running = program && !program.finished ? program : null;
  const now = useNow();
  const [sheet, setSheet] = useState<'setup' | 'programs' | 'preview' | null>(null);
  // Kept while its sheet slides out. Each opening begins anew.
  const [preview, setPreview] = useState<{ request: PreviewRequest; opening: number } | null>(null);
  const [isMoveOpen, setMoveOpen] = useState(false);
  useEffect(() => navigation.addListener('focus', () => setMoveOpen(false)), [navigation]);
  const [toast, setToast] = useState<{ text: string; undo: string } | null>(null);

  const close = () => setSheet(null);
  const openPrograms = () => setSheet('programs');
  const openPreview = (request: PreviewRequest) => {
    setPreview({ request, opening: (preview?.opening ?? 0) + 1 });
    setSheet('preview');
  };
  const openPlayer = () => {
    // At once, so that the next screen can take the focus.
    setPreview(null);
    close();
    navigation.navigate('WorkoutPlayer');
  };
  const startProgram = ({ id, days, title }: ProgramSummary) => {
    const undo = workouts.startProgram(id, days);
    const left = running?.detail && { day: running.progress.day, previous: running.detail.title };
    setToast(
      undo && left ? { text: t('workouts.programs.switched', { title, ...left }), undo } : null,
    );
  };

  return (
    <>
      <Screen topInset testID="gym-home">
        <ScreenHeader
          title={t('workouts.title')}
          action={
            <View style={[ROW, { gap: 8 }]}>
              <IconButton
                icon="search"
                kind="plain"
                accessibilityLabel={t('workouts.library')}
                onPress={() => navigation.navigate('ExerciseLibrary')}
                testID="gym-library"
              />
              <IconButton
                icon="sliders"
                kind="plain"
                accessibilityLabel={t('workouts.today.editSetup')}
                onPress={() => setSheet('setup')}
                testID="gym-setup"
              />
            </View>
          }
        />
        {settings && <WeekCard settings={settings} />}
        <TodayWorkoutCard
          onPreview={openPreview}
          onOpenPlayer={openPlayer}
          onSetUp={() => setSheet('setup')}
          onChoosePrograms={openPrograms}
        />
        {settings && (running || !isTrainingDay(settings, now)) && (
          <EntryRow
            title="workouts.suggestion.title"
            hint="workouts.suggestion.hint"
            action="workouts.suggestion.open"
            onPress={() => navigation.navigate('WorkoutSuggestion')}
            testID="gym-suggestion"
          />
        )}
        <Later>
          <SectionHead title="workouts.hub.quickStart" hint="workouts.hub.oneTap" />
          <BodyTiles
            onPress={(focus) =>
              openPreview({
                source: { kind: 'focus', focus },
                title: null,
                caption: t('workouts.sheet.focusCaption'),
              })
            }
          />
          <ProgramEntry running={running} onPreview={openPreview} onChoose={openPrograms} />
          <QuickSessions onOpenPlayer={openPlayer} />
          <InfoNote>{t('workouts.today.note')}</InfoNote>
          <RepdbCredit />
          <View style={{ height: ROOM_FOR_TOAST }} />
        </Later>
      </Screen>
      {preview && (
        // While a move is looked at, the sheet waits with its changes.
        <Activity mode={isMoveOpen ? 'hidden' : 'visible'}>
          <SessionPreview
            key={preview.opening}
            mode="sheet"
            visible={sheet === 'preview'}
            request={preview.request}
            onClose={close}
            onStarted={openPlayer}
            onOpenExercise={(exercise) => {
              setMoveOpen(true);
              navigation.navigate('ExerciseDetail', { id: exercise.id, exercise });
            }}
          />
        </Activity>
      )}
      <SetupSheet isAsked={sheet === 'setup'} onClose={close} />
      <ProgramsSheet visible={sheet === 'programs'} onClose={close} onStart={startProgram} />
      <UndoToast
        text={toast?.text ?? null}
        actionLabel={t('workouts.programs.undo')}
        onAction={() => {
          if (toast) workouts.startProgram(toast.undo);
          setToast(null);
        }}
        onHide={() => setToast(null)}
      />
    </>
  );
};

const ROOM_FOR_TOAST = 64;

/** It alone follows the focus: the whole hub would else be drawn again before the next screen is. */
const SetupSheet = ({ isAsked, onClose }: { isAsked: boolean; onClose: () => void }) => {
  const navigation = useNavigation();
  const settings = useWorkoutSettings();
  const isInFront = useScreenFocused();
  return (
    <SetupPanel
      mode="sheet"
      visible={isInFront && (isAsked || !settings)}
      onDone={onClose}
      onClose={() => {
        onClose();
        if (!settings && isInFront && navigation.canGoBack()) navigation.goBack();
      }}
    />
  );
};

type ProgramEntryProps = {
  running: CurrentProgram | null;
  onPreview: (request: PreviewRequest) => void;
  onChoose: () => void;
};

const ProgramEntry = ({ running, onPreview, onChoose }: ProgramEntryProps) => {
  const { t } = useWorkoutTexts();
  if (!running?.detail) {
    return (
      <EntryRow
        title="workouts.home.programs"
        hint="workouts.programs.chooseHint"
        action="workouts.programs.choose"
        onPress={onChoose}
        testID="gym-programs"
      />
    );
  }
  const { progress, detail, day, source } = running;
  const minutes = day?.minutes ?? detail.minutesMin;
  return (
    <ProgramRow
      program={detail}
      meta={t('workouts.hub.programMeta', { day: progress.day, days: detail.days, minutes })}
      fraction={progress.completed.length / detail.days}
      action="continue"
      onAction={() => onPreview({ source, title: day?.title ?? null, caption: detail.title })}
      press={{ label: t('workouts.programs.change'), onPress: onChoose }}
    />
  );
};
