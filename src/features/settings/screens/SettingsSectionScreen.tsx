import { useTranslator } from '@/i18n';
import { Screen, ScreenHeader } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { SECTIONS } from '../sections';

export const SettingsSectionScreen = ({ route }: RouteProps<'SettingsSection'>) => {
  const { t } = useTranslator();
  const { section } = route.params;
  const { Content } = SECTIONS[section];
  return (
    <Screen testID={`settings-${section}`}>
      <ScreenHeader title={t(`settings.sections.${section}.title`)} />
      <Content />
    </Screen>
  );
};
