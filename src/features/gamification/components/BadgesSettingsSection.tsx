/*
 * Offers a settings row that opens the badges and tells how many are earned, with a switch for
 * previewing drafts below it when devTools is on.
 */
import { useStore } from 'zustand';
import { useTranslator } from '@/i18n';
import { NavRow, SwitchItem } from '@/ui';
import { useBadgeList, useGamification } from '../hooks';

export const BadgesSettingsSection = ({ onOpen }: { onOpen: () => void }) => {
  const { t } = useTranslator();
  const { store, devTools, setPreviewDrafts } = useGamification();
  const isPreview = useStore(store, ({ previewDrafts }) => previewDrafts);
  // An award whose badge is not among the definitions is not counted, as the earned list is built
  // from the definitions.
  const n = useBadgeList().earned.length;
  return (
    <>
      <NavRow
        icon="medal"
        tint="warm"
        title={t('gamification.badges.open')}
        subtitle={t('gamification.badges.summary', { n })}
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
