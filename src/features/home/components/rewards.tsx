import { useEffect } from 'react';
import { useFeedback } from '@/features/feedback';
import { useBadgeCelebration } from '@/features/gamification';
import { FirstStepsCard, NewBadgeSheet, ThisWeekCard } from '@/features/gamification/components';
import { useScreenFocused } from '@/ui';
import { useNavigation } from '@/ui/navigation';

export const FirstSteps = () => {
  const { navigate } = useNavigation();
  return (
    <FirstStepsCard
      onFeeling={() => navigate('Checkin')}
      onGarden={() => navigate('CompanionRoom')}
    />
  );
};

export const Week = () => {
  const { navigate } = useNavigation();
  return <ThisWeekCard onOpenStreak={() => navigate('Badges')} />;
};

/** What was earned on another screen waits until home is in front. */
export const Celebration = () => {
  const { navigate } = useNavigation();
  const play = useFeedback();
  const { key, badges, close } = useBadgeCelebration(useScreenFocused());
  useEffect(() => {
    if (key > 0) play('celebrate');
  }, [key, play]);
  const seeBadges = () => {
    close();
    navigate('Badges');
  };
  return <NewBadgeSheet badges={badges} onClose={close} onSeeBadges={seeBadges} />;
};
