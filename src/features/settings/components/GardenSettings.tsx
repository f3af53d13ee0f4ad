/*
 * Offers a row that opens the companion room and a switch for wilting. The switch keeps no state:
 * it reads its value from localTexts and writes a change back there.
 */
import { useReading, useServices } from '@/app/services';
import { setWilting, wiltingOn } from '@/features/garden';
import { useTranslator } from '@/i18n';
import { NavRow, RowGroup, SettingsGroup, SwitchItem } from '@/ui';
import { useNavigation } from '@/ui/navigation';

export const GardenSettings = () => {
  const { t } = useTranslator();
  // The reading and setWilting must be given the same store, or the switch would not follow a tap.
  const { localTexts } = useServices();
  const navigation = useNavigation();
  return (
    <SettingsGroup label={t('settings.garden.label')}>
      <RowGroup>
        <NavRow
          icon="sprout"
          title={t('home.garden.open')}
          subtitle={t('settings.garden.open')}
          onPress={() => navigation.navigate('CompanionRoom')}
          testID="settings-open-garden"
        />
        <SwitchItem
          title={t('settings.garden.wilting')}
          subtitle={t('settings.garden.wiltingHint')}
          value={useReading(localTexts, wiltingOn)}
          onValueChange={(isOn) => setWilting(localTexts, isOn)}
          testID="wilting-switch"
        />
      </RowGroup>
    </SettingsGroup>
  );
};
