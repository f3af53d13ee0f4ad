/*
 * Lists the medications as cards, or invites the user to add the first one. `Medications` loads
 * regimens and logs once for the whole list and hands each card its share, which saves a lookup
 * hook per card. Below the cards come the recent doses of the primary medication alone.
 */
import { View, type ViewStyle } from 'react-native';
import { SceneAbove } from '@/features/onboarding';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card, Icon, InfoNote, Screen, ScreenHeader, usePalette } from '@/ui';
import { Later, useNavigation } from '@/ui/navigation';
import { MedicationCard } from '../components/MedicationCard';
import { RecentDoses } from '../components/RecentDoses';
import {
  useCatalogRefresh,
  useDisplayName,
  useDoseLogsByMedication,
  useMedicationNow,
  useMedications,
  usePrimaryMedicationId,
  useRegimens,
} from '../hooks';

export const MedicationListScreen = () => {
  const { t } = useTranslator();
  useCatalogRefresh();
  // Decides the body and the header's button together. The invitation brings its own add button,
  // so the header leaves its one out and a single button with that test id is on screen.
  const isEmpty = useMedications().length === 0;
  return (
    <Screen testID="medication-list">
      <ScreenHeader title={t('medication.list.title')} action={!isEmpty && <AddButton isShort />} />
      {isEmpty ? <Invitation /> : <Medications />}
      <Later>
        <InfoNote>{t('medication.disclaimer')}</InfoNote>
      </Later>
    </Screen>
  );
};

const Medications = () => {
  const navigation = useNavigation();
  const now = useMedicationNow();
  const regimens = useRegimens();
  // A map by medication id. A medication without logs may have no key in it, hence the empty
  // arrays below.
  const logs = useDoseLogsByMedication();
  const medications = useMedications();
  const nameOf = useDisplayName();
  const primaryId = usePrimaryMedicationId();
  // Accepts null because there may be no primary medication; null matches no regimen and gives
  // null back.
  const regimenOf = (id: string | null) =>
    regimens.find(({ medicationId }) => medicationId === id) ?? null;
  // Null for a primary medication without a schedule, and then the recent doses are not shown.
  const primary = regimenOf(primaryId);
  // With a single medication this is false and the doses need no name. With two or more it is the
  // primary one, whose name says which card the doses belong to.
  const named = medications.length > 1 && medications.find(({ id }) => id === primaryId);
  return (
    <>
      {medications.map((medication) => (
        <MedicationCard
          key={medication.id}
          medication={medication}
          regimen={regimenOf(medication.id)}
          logs={logs.get(medication.id) ?? []}
          now={now}
          onPress={() => navigation.navigate('MedicationDetail', { medicationId: medication.id })}
        />
      ))}
      {primary && (
        <Later>
          <RecentDoses
            regimen={primary}
            logs={logs.get(primary.medicationId) ?? []}
            now={now}
            name={named ? nameOf(named) : undefined}
          />
        </Later>
      )}
    </>
  );
};

const Invitation = () => {
  const { t } = useTranslator();
  const { primary } = usePalette();
  return (
    <Card testID="medication-list-empty">
      <View style={{ alignItems: 'center', gap: 8 }}>
        <SceneAbove scene="pill-or-pen" size={150} />
        <AppText variant="heading" accessibilityRole="header" style={{ textAlign: 'center' }}>
          {t('medication.list.emptyTitle')}
        </AppText>
        <AppText tone="muted" style={{ textAlign: 'center' }}>
          {t('medication.list.empty')}
        </AppText>
      </View>
      {POINTS.map((point) => (
        <View key={point} style={POINT}>
          <Icon name="check" size={20} strokeWidth={2.2} color={primary} />
          <AppText style={{ flex: 1 }}>{t(`medication.list.emptyPoints.${point}`)}</AppText>
        </View>
      ))}
      <AddButton />
    </Card>
  );
};

/**
 * The short form changes the look and the visible label only; a screen reader gets the full label
 * in both. The edit screen is opened without parameters, which is what makes it add a medication
 * rather than change one.
 */
const AddButton = ({ isShort = false }: { isShort?: boolean }) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  return (
    <Button
      icon="plus"
      {...(isShort && { kind: 'outline', size: 'small' })}
      label={t(isShort ? 'medication.list.addShort' : 'medication.list.add')}
      accessibilityLabel={t('medication.list.add')}
      onPress={() => navigation.navigate('MedicationEdit')}
      testID="medication-add"
    />
  );
};

/**
 * The order here is the order on screen. `as const` keeps the literal types, so the text keys
 * built from them can be checked; a new point needs a text under `emptyPoints`.
 */
const POINTS = ['remind', 'log', 'history'] as const;

const POINT: ViewStyle = { flexDirection: 'row', alignItems: 'flex-start', gap: 10 };
