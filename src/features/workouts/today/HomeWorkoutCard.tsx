import { useNavigation } from '@/ui/navigation';
import { TodayWorkoutCard } from './TodayWorkoutCard';

/** On home there are no sheets: the preview is a page, and all else is in the hub. */
export const HomeWorkoutCard = () => {
  const navigation = useNavigation();
  const openHub = () => navigation.navigate('WorkoutHome');
  return (
    <TodayWorkoutCard
      onPreview={({ source, title, regenerations, exclude = [] }) =>
        navigation.navigate('WorkoutDay', {
          source,
          ...(title ? { title } : {}),
          ...(regenerations ? { regenerations, exclude: exclude.join(',') } : {}),
        })
      }
      onOpenPlayer={() => navigation.navigate('WorkoutPlayer')}
      onSetUp={openHub}
      onChoosePrograms={openHub}
      onOpenHub={openHub}
    />
  );
};
