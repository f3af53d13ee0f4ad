import { useMutation } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useServices } from '@/app/services';
import { wasHandedOver } from '@/data/account';
import { ApiError } from '@/data/http';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card, NavRow, RowGroup, useFocusAfter } from '@/ui';

/** A row that opens into the question whether the person means it. */
export const DeleteAccount = () => {
  const [isOpen, setOpen] = useState(false);
  const place = useRef<View>(null);
  // The question's title and not its first button: a second Enter must not delete the account.
  useFocusAfter(isOpen, place, isOpen ? 'title' : 'control');
  return (
    <View ref={place}>
      {isOpen ? (
        <Confirmation onCancel={() => setOpen(false)} />
      ) : (
        <Opener onOpen={() => setOpen(true)} />
      )}
    </View>
  );
};

const Opener = ({ onOpen }: { onOpen: () => void }) => {
  const { t } = useTranslator();
  return (
    <RowGroup>
      <NavRow
        icon="trash"
        tone="danger"
        title={t('account.delete.open')}
        subtitle={t('account.delete.openHint')}
        chevron={false}
        onPress={onOpen}
        testID="open-delete-account"
      />
    </RowGroup>
  );
};

const Confirmation = ({ onCancel }: { onCancel: () => void }) => {
  const { t } = useTranslator();
  const { auth, localTexts } = useServices();
  // Fails only while the account still exists; after that this screen is gone with everything else.
  const deletion = useMutation({ mutationFn: auth.deleteAccount });
  return (
    <Card testID="delete-account">
      <AppText variant="heading" accessibilityRole="header">
        {t('account.delete.title')}
      </AppText>
      <AppText>{t('account.delete.body')}</AppText>
      {wasHandedOver(localTexts.db) && (
        <AppText testID="delete-others">{t('account.delete.others')}</AppText>
      )}
      {/* Only what is added to a region that was there already is read out. */}
      <View aria-live="polite" style={{ gap: 14 }}>
        <AppText tone="danger" bold>
          {t('account.delete.final')}
        </AppText>
        {deletion.isError && (
          <AppText tone="danger" testID="delete-failed">
            {t(failureOf(deletion.error))}
          </AppText>
        )}
      </View>
      <Button
        kind="destructive"
        icon="trash"
        label={t(deletion.isPending ? 'account.delete.deleting' : 'account.delete.confirm')}
        disabled={deletion.isPending}
        onPress={() => deletion.mutate()}
        testID="confirm-delete-account"
      />
      <Button
        kind="ghost"
        label={t('account.delete.cancel')}
        disabled={deletion.isPending}
        onPress={onCancel}
        testID="keep-account"
      />
      <AppText variant="caption" tone="muted">
        {t('account.delete.note')}
      </AppText>
    </Card>
  );
};

/** Without any answer nobody knows whether something was removed, so nothing is said of it. */
const failureOf = (error: unknown) =>
  error instanceof ApiError && error.status === null ? 'errors.network' : 'account.delete.failed';
