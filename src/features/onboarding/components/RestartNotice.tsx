import { useShellState } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText } from '@/ui';

/** Stands while the layout still runs in the direction of the language before. */
export const RestartNotice = () => {
  const { t } = useTranslator();
  if (!useShellState().restartRequired) return null;
  return (
    <AppText variant="caption" tone="muted" aria-live="polite" testID="restart-required">
      {t('language.restartRequired')}
    </AppText>
  );
};
