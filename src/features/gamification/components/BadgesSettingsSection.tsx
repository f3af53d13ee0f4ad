import { useStore } from 'zustand';
import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { NavRow, SwitchItem } from '@/ui';
import { useBadgeList, useGamification } from '../hooks';

export const BadgesSettingsSection = ({ onOpen }: { onOpen: () => void }) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { store, devTools, setPreviewDrafts } = useGamification();
  const isPreview = useStore(store, ({ previewDrafts }) => previewDrafts);
  const n = useBadgeList().earned.length;
  return (
    <>
      <NavRow
        icon="medal"
        tint="warm"
        title={t('gamification.badges.open')}
        subtitle={shapeDigits(t('gamification.badges.summary', { n }), digits)}
        onPress={onOpen}
        testID="settings-badges"
      />
      {devTools && (
        <SwitchItem
          title={t('gamification.dev.previewDrafts')}
          value={isPreview}
          onValueChange={setPreviewDrafts}
        />
      )}
    </>
  );
};
