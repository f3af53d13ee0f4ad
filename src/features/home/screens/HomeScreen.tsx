import { RestartNotice } from '@/features/onboarding';
import { useReminderQuestion } from '@/features/reminders';
import { useTranslator } from '@/i18n';
import { InfoNote, Screen, useScreenFocused } from '@/ui';
import { Later } from '@/ui/navigation';
import { Cards } from '../components/Cards';
import { CompanionCard } from '../components/CompanionCard';
import { HomeHeader } from '../components/HomeHeader';
import { useCompanionDay } from '../day';

/** The day at a glance, and the way to everything else. It owns no data. */
export const HomeScreen = () => {
  const { t } = useTranslator();
  return (
    <Screen topInset testID="home-screen">
      <HomeHeader />
      <Direction />
      <Companion />
      <Later>
        <Cards />
        <InfoNote>{t('home.disclaimer')}</InfoNote>
        <ReminderQuestion />
      </Later>
    </Screen>
  );
};

/** By itself, so that a mood or a glass does not draw every card of home again. */
const Companion = () => <CompanionCard {...useCompanionDay()} />;

/** By itself, so that a sync does not draw home again. */
const ReminderQuestion = () => {
  useReminderQuestion();
  return null;
};

/** Said by the screen in front alone: the settings have the same notice. */
const Direction = () => useScreenFocused() && <RestartNotice />;
