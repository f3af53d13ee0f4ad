import { useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import { callTopics } from '@/features/care-call';
import { CareCallCard } from '@/features/care-call/components';
import { ZizuArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card, Screen, useFocusAfter } from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { ClinicianNote } from '../components/ClinicianNote';
import { CheckinFormView } from '../components/checkin/CheckinFormView';
import { useSymptomsService } from '../hooks';
import type { CheckinInput } from '../records';
import { getCheckin } from '../store';

/** Records how the person feels, or changes the check-in that is named. */
export const CheckinScreen = (props: RouteProps<'Checkin'>) => (
  // A link may ask for a new check-in while an old one is open.
  <OneCheckin key={props.route.params?.checkinId} {...props} />
);

const OneCheckin = ({ navigation, route }: RouteProps<'Checkin'>) => {
  const { t } = useTranslator();
  const { db } = useSymptomsService();
  const id = route.params?.checkinId;
  // Read once: what a sync brings meanwhile does not reset the form.
  const [edited] = useState(() => (id === undefined ? null : getCheckin(db, id)));
  const [saved, setSaved] = useState<CheckinInput | null>(null);
  const confirmation = useRef<ScrollView>(null);
  useFocusAfter(saved, confirmation, 'title');
  const [isDeclined, setDeclined] = useState(false);
  useFocusAfter(isDeclined, confirmation, 'control');
  const close = () => goBackOrHome(navigation);

  if (id !== undefined && !edited) {
    return (
      <Screen>
        <AppText role="alert">{t('symptoms.checkin.notFound')}</AppText>
      </Screen>
    );
  }
  if (!saved) return <CheckinFormView edited={edited} onSaved={setSaved} onDeleted={close} />;
  return (
    <Screen testID="checkin-saved" scrollRef={confirmation}>
      <Card tone="soft" style={{ alignItems: 'center', gap: 4 }}>
        <ZizuArt pose={saved.mood ?? 'journal'} width={120} height={160} />
        <AppText variant="title" accessibilityRole="header">
          {t('symptoms.checkin.saved')}
        </AppText>
        <AppText style={{ textAlign: 'center' }}>{t('symptoms.checkin.savedBody')}</AppText>
      </Card>
      {!isDeclined && (
        <CareCallCard
          topics={callTopics(saved)}
          onYes={(reasons) => navigation.replace('CareCall', { reasons })}
          onNo={() => setDeclined(true)}
        />
      )}
      <Button label={t('symptoms.checkin.done')} onPress={close} testID="checkin-done" />
      <ClinicianNote plain />
    </Screen>
  );
};
