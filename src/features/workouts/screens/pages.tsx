/*
 * Turns navigation routes into the session preview or the setup panel. Two of the screens shape a
 * plan request for a shared page, which shows the setup instead until settings are stored. Leaving
 * goes back where the stack allows it and otherwise puts the hub in place of the screen.
 */
import { useTranslator } from '@/i18n';
import { type Navigation, type RouteProps, useNavigation } from '@/ui/navigation';
import { useWorkoutSettings } from '../hooks';
import { type PreviewRequest, TODAY } from '../plans/request';
import { SessionPreview } from '../preview/SessionPreview';
import { SetupPanel } from '../setup/SetupPanel';

export const WorkoutDayScreen = ({ route }: RouteProps<'WorkoutDay'>) => {
  const { t } = useTranslator();
  // The params may come as text: "2" becomes 2, while "x" or nothing becomes 0, and "a,,b" becomes
  // a and b. An absent exclude stays undefined.
  const { source, title = null, regenerations, exclude } = route.params;
  return (
    <PreviewPage
      source={source}
      title={title}
      caption={t(`workouts.sheet.${source.kind}Caption`)}
      regenerations={Number(regenerations) || 0}
      exclude={exclude?.split(',').filter(Boolean)}
    />
  );
};

export const WorkoutSuggestionScreen = () => {
  const { t } = useTranslator();
  return <PreviewPage source={TODAY} title={null} caption={t('workouts.suggestion.title')} />;
};

export const WorkoutSetupScreen = ({ navigation }: RouteProps<'WorkoutSetup'>) => {
  const onDone = () => {
    const isAboveHub = navigation.getState().routes.some(({ name }) => name === 'WorkoutHome');
    if (isAboveHub) navigation.goBack();
    else navigation.replace('WorkoutHome');
  };
  return <SetupPanel mode="page" onDone={onDone} />;
};

/** No plan can be made without a setup, so that comes first; a link can lead here too. */
const PreviewPage = (request: PreviewRequest) => {
  const navigation = useNavigation();
  const settings = useWorkoutSettings();
  // Nothing to do when done: with settings stored, the next render passes this line and shows the
  // preview.
  if (!settings) return <SetupPanel mode="page" onDone={() => {}} />;
  return (
    <SessionPreview
      mode="page"
      request={request}
      onStarted={() => navigation.navigate('WorkoutPlayer')}
      onOpenExercise={(exercise) =>
        navigation.navigate('ExerciseDetail', { id: exercise.id, exercise })
      }
      onClose={() => leave(navigation)}
    />
  );
};

const leave = (navigation: Navigation) =>
  navigation.canGoBack() ? navigation.goBack() : navigation.replace('WorkoutHome');
