import type { ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { AppText, Icon, radii, Touchable, usePalette } from '@/ui';
import { useNavigation } from '@/ui/navigation';

/** Leads to the garden and says what waits there. */
export const GardenPill = ({ thirsty, waiting }: { thirsty: number; waiting: number }) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const navigation = useNavigation();
  const { primary, surface } = usePalette();
  const text = () => {
    if (thirsty > 0) return t('home.garden.thirsty', { count: thirsty });
    if (waiting > 0) return t('home.garden.waiting', { count: waiting });
    return t('home.garden.open');
  };
  const label = shapeDigits(text(), digits);
  return (
    <Touchable
      label={label}
      onPress={() => navigation.navigate('CompanionRoom')}
      slop={6}
      testID="home-garden"
      style={[PILL, { backgroundColor: surface }]}
    >
      <Icon name="sprout" size={16} color={primary} />
      <AppText variant="caption" weight="bold" tone="primaryInk" style={{ flexShrink: 1 }}>
        {label}
      </AppText>
    </Touchable>
  );
};

const PILL: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  alignSelf: 'flex-start',
  gap: 6,
  minHeight: 32,
  marginTop: 2,
  // May reach into the empty edge of Zizu's picture, to stay on one line.
  marginEnd: -6,
  paddingHorizontal: 10,
  paddingVertical: 4,
  borderRadius: radii.pill,
};
