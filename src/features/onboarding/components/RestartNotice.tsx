import { useShellState } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, LiveArea } from '@/ui';

/** Stands while the layout still runs in the direction of the language before. */
export const RestartNotice = () => {
  const { t } = useTranslator();
  const { restartRequired } = useShellState();
  return (
    <LiveArea>
      {restartRequired && (
        <AppText variant="caption" tone="muted" testID="restart-required">
          {t('language.restartRequired')}
        </AppText>
      )}
    </LiveArea>
  );
};
