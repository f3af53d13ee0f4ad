import { useState } from 'react';
import { useServices } from '@/app/services';
import { setWilting, wiltingOn } from '@/features/garden';
import { useTranslator } from '@/i18n';
import { NavRow, RowGroup, SettingsGroup, SwitchItem } from '@/ui';
import { useNavigation } from '@/ui/navigation';

export const GardenSettings = () => {
  const { t } = useTranslator();
  const { db } = useServices().body;
  const navigation = useNavigation();
  const [canWilt, setCanWilt] = useState(() => wiltingOn(db));
  const change = (isOn: boolean) => {
    setWilting(db, isOn);
    setCanWilt(isOn);
  };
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
          value={canWilt}
          onValueChange={change}
          testID="wilting-switch"
        />
      </RowGroup>
    </SettingsGroup>
  );
};
