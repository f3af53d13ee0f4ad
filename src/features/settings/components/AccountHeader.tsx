/*
 * Shows a card with an avatar beside texts that follow the auth state: a loading line, the
 * signed-out texts, or the identity with a line on the sync below it. The signed-out wording also
 * depends on where the local database says the entries are, while the identity is asked of the
 * account API by a query.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { useAuthState, useDigits, useServices, useSyncStatus } from '@/app/services';
import { whereEntriesAre } from '@/data/account';
import type { Identity } from '@/features/auth';
import { ZIZU_HEAD } from '@/features/companion';
import { bidiIsolate, type PlainKey, shapeDigits, type Translator, useTranslator } from '@/i18n';
import { AppText, Card, Picture, radii, usePalette } from '@/ui';

/** Who is signed in, and how their data stands. */
export const AccountHeader = () => (
  <Card testID="account-header" style={{ flexDirection: 'row', alignItems: 'center', gap: 16 }}>
    <Avatar />
    <View style={{ flex: 1, gap: 4 }}>
      <AccountTexts />
    </View>
  </Card>
);

const AVATAR = 76;

/**
 * The picture is 66 wide in a circle of 76, which leaves 5 on either side, and it stands on the
 * bottom edge.
 */
const Avatar = () => (
  <View
    aria-hidden
    style={{
      alignItems: 'center',
      justifyContent: 'flex-end',
      width: AVATAR,
      height: AVATAR,
      borderRadius: radii.pill,
      backgroundColor: usePalette().primarySoft,
    }}
  >
    <Picture source={ZIZU_HEAD} width={66} />
  </View>
);

const AccountTexts = () => {
  const { t } = useTranslator();
  const auth = useAuthState();
  switch (auth.status) {
    case 'loading':
      return <AppText tone="muted">{t('common.loading')}</AppText>;
    case 'signed_out':
      return <SignedOut isNews={auth.revoked} />;
    case 'signed_in':
      return (
        <>
          <SignedInAs userId={auth.userId} />
          <SyncLine />
        </>
      );
  }
};

/**
 * `isNews` does not decide whether the revoked text appears, only whether it is marked as an
 * alert. The text itself depends on `where` being 'unsure'.
 */
const SignedOut = ({ isNews }: { isNews: boolean }) => {
  const { t } = useTranslator();
  const where = whereEntriesAre(useServices().localTexts.db);
  return (
    <>
      <AppText variant="heading">
        {t(where === 'here' ? 'account.guest' : 'account.signedOut')}
      </AppText>
      {where === 'unsure' && (
        <AppText variant="caption" role={isNews ? 'alert' : undefined}>
          {t('account.revoked')}
        </AppText>
      )}
      <AppText variant="caption" tone="muted">
        {t(where === 'both' ? 'account.leftBody' : 'account.signedOutBody')}
      </AppText>
    </>
  );
};

const SignedInAs = ({ userId }: { userId: string }) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { accountApi } = useServices();
  // With the user id in the key, the cached answer for one account is not shown for another.
  const { data: me } = useQuery({ queryKey: ['me', userId], queryFn: accountApi.me });
  // Covers a failed query as well as a pending one, so the card keeps a heading without a network.
  if (!me) return <AppText variant="heading">{t('account.label')}</AppText>;
  // Only the first identity is named. An account with an empty list gets no heading, but its sync
  // line still shows.
  const [identity] = me.identities;
  if (!identity) return null;
  return (
    <AppText variant="heading" testID="identity">
      {identityText(identity, t, (text) => shapeDigits(text, digits))}
    </AppText>
  );
};

const identityText = (
  { provider, phone_hint: phone, email_hint: email }: Identity,
  t: Translator,
  shape: (text: string) => string,
): string => {
  // A phone hint wins over an email hint, and the provider is named only without either. Just the
  // phone has its digits shaped, since an address must keep its characters. Isolating keeps the
  // hint in its own order within a right-to-left sentence.
  if (phone) return t('account.signedInAsPhone', { phone: bidiIsolate(shape(phone)) });
  if (email) return t('account.signedInAs', { email: bidiIsolate(email) });
  return t('account.signedInWith', { provider: t(`account.providers.${provider}`) });
};

const SyncLine = () => {
  const { t } = useTranslator();
  const sync = useSyncStatus();
  const text = () => {
    if (sync.state === 'syncing') return t('account.sync.syncing');
    if (sync.state === 'error') {
      return t('account.sync.error', { reason: t(sync.error as PlainKey) });
    }
    // Reached in whatever state is neither syncing nor an error, so the time of the last sync
    // alone tells a finished sync from none at all.
    return t(sync.lastSyncedAt ? 'account.sync.idle' : 'account.sync.never');
  };
  return (
    <AppText variant="caption" tone="muted" testID={`sync-${sync.state}`}>
      {text()}
    </AppText>
  );
};
