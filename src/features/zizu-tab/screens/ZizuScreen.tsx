import { View, type ViewStyle } from 'react-native';
import { ZizuArt } from '@/features/companion';
import { usePrimaryMedicationId } from '@/features/medication';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, ListRow, Screen, SectionLabel, spacing, useFontScale } from '@/ui';
import { type Destination, Later, useNavigation } from '@/ui/navigation';
import { Tiles } from '../components/Tiles';
import { WaterRow } from '../components/WaterRow';
import { MORE, type Row, TOOLS } from '../rows';

/** All that can be logged, one tap away, and how it stands today. */
export const ZizuScreen = () => (
  <Screen testID="zizu-screen">
    <Greeting />
    <WaterRow />
    <Tiles />
    <Later>
      <Rows label="zizuTab.tools" rows={TOOLS} />
      <Rows label="home.more" rows={MORE} />
    </Later>
  </Screen>
);

const Greeting = () => {
  const { t } = useTranslator();
  return (
    <View style={GREETING}>
      <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: 200 * useFontScale(), gap: 4 }}>
        <AppText variant="display" accessibilityRole="header">
          {t('zizuTab.title')}
        </AppText>
        <AppText tone="muted">{t('zizuTab.subtitle')}</AppText>
      </View>
      <ZizuArt pose="wave" width={66} height={88} />
    </View>
  );
};

// With large text the words need the whole width, and Zizu stands above them.
const GREETING: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap-reverse',
  alignItems: 'center',
  gap: spacing.md,
};

const Rows = ({ label, rows }: { label: PlainKey; rows: readonly Row[] }) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const medicationId = usePrimaryMedicationId();
  const open = (to: Destination) => {
    // The history is that of one medication; without any, the list says how to begin.
    if (to[0] !== 'MedicationList' || medicationId === null) navigation.navigate(...to);
    else navigation.navigate('MedicationHistory', { medicationId });
  };
  return (
    <View style={{ gap: 10 }}>
      <SectionLabel>{t(label)}</SectionLabel>
      {rows.map(({ to, title, subtitle, ...look }) => (
        <ListRow
          key={title}
          {...look}
          title={t(title)}
          subtitle={t(subtitle)}
          onPress={() => open(to)}
          testID={`zizu-to-${to[0]}`}
        />
      ))}
    </View>
  );
};
