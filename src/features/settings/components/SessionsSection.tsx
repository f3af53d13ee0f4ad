import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { View } from 'react-native';
import { useAuthState, usePreferences, useServices } from '@/app/services';
import { type DeviceSession, ErrorMessage } from '@/features/auth';
import { bidiIsolate, formatLongDate, keepNumbers, shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Chip,
  NavRow,
  RowBlock,
  RowGroup,
  SettingsGroup,
  SmallButton,
  spacing,
  useFontScale,
} from '@/ui';
import { DeleteAccount } from './DeleteAccount';

/** The devices of the account, and the two ways to leave it. */
export const SessionsSection = () => {
  const auth = useAuthState();
  if (auth.status !== 'signed_in') return null;
  return (
    <>
      <Sessions userId={auth.userId} />
      <SignOut />
      <DeleteAccount />
    </>
  );
};

const Sessions = ({ userId }: { userId: string }) => {
  const { t } = useTranslator();
  const { accountApi } = useServices();
  const cache = useQueryClient();
  const queryKey = ['sessions', userId];
  const { data, isPending, isError } = useQuery({ queryKey, queryFn: accountApi.sessions });
  const revoke = useMutation({
    mutationFn: accountApi.revokeSession,
    // Awaited, so that the row stays busy until it drops out of the list.
    onSuccess: () => cache.invalidateQueries({ queryKey }),
  });
  return (
    <SettingsGroup label={t('account.sessions.label')} testID="sessions">
      <RowGroup>
        {isPending && (
          <RowBlock>
            <AppText tone="muted">{t('common.loading')}</AppText>
          </RowBlock>
        )}
        {isError && (
          <RowBlock>
            <AppText tone="danger">{t('account.sessions.error')}</AppText>
          </RowBlock>
        )}
        {data?.items.map((session) => (
          <SessionRow
            key={session.id}
            session={session}
            isRevoking={revoke.isPending && revoke.variables === session.id}
            onRevoke={() => revoke.mutate(session.id)}
          />
        ))}
        {revoke.isError && (
          <RowBlock>
            <ErrorMessage error={revoke.error} />
          </RowBlock>
        )}
      </RowGroup>
      <AppText variant="caption" tone="muted">
        {t('account.sessions.phoneOnly')}
      </AppText>
    </SettingsGroup>
  );
};

type SessionRowProps = { session: DeviceSession; isRevoking: boolean; onRevoke: () => void };

const SessionRow = ({ session, isRevoking, onRevoke }: SessionRowProps) => {
  const { t } = useTranslator();
  const { calendar, digits } = usePreferences();
  const { platform, app_version: version } = session.device;
  const device = t('account.sessions.device', {
    platform: t(`account.platforms.${isPhone(platform) ? platform : 'other'}`),
    version: bidiIsolate(version),
  });
  const lastSeen = formatLongDate(new Date(session.last_seen_at), calendar, digits, t);
  const end = session.current ? (
    <Chip tone="soft" label={t('account.sessions.thisDevice')} />
  ) : (
    <SmallButton
      tone="danger"
      label={t('account.sessions.revoke')}
      accessibilityLabel={t('account.sessions.revokeA11y', { device })}
      busy={isRevoking}
      onPress={onRevoke}
      testID="revoke-session"
    />
  );
  // Beside large letters it would leave the device a column of single words.
  const isBelow = useFontScale() > 1.2;
  return (
    <NavRow
      icon="phone"
      tint="muted"
      title={shapeDigits(device, digits)}
      subtitle={keepNumbers(t('account.sessions.lastSeen', { date: lastSeen }))}
      trailing={!isBelow && end}
      testID={session.current ? 'this-session' : 'other-session'}
    >
      {isBelow && <View style={{ paddingTop: spacing.xs }}>{end}</View>}
    </NavRow>
  );
};

const isPhone = (platform: string) => platform === 'ios' || platform === 'android';

const SignOut = () => {
  const { t } = useTranslator();
  const { auth } = useServices();
  const signOut = useMutation({ mutationFn: auth.signOut });
  return (
    <RowGroup>
      <NavRow
        icon="logOut"
        tone="danger"
        title={t('account.signOut')}
        subtitle={t('account.signOutHint')}
        chevron={false}
        busy={signOut.isPending}
        onPress={() => signOut.mutate()}
        testID="sign-out"
      />
    </RowGroup>
  );
};
