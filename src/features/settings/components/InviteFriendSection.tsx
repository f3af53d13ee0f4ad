/*
 * Lets somebody who is signed in share an invitation link, and shows how many have joined once the
 * stats have arrived. A tap runs a mutation that gets the link, words the message and opens the
 * share sheet; a failure on the way appears below the row.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { View } from 'react-native';
import { useAuthState, useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, NavRow, RowBlock } from '@/ui';

export const REFERRAL_STATS_QUERY = ['referrals', 'stats'] as const;

/**
 * The signed-in part is a component of its own, so that its stats query does not start for anybody
 * else.
 */
export const InviteFriendSection = () =>
  useAuthState().status === 'signed_in' ? <SignedInInvite /> : null;

const SignedInInvite = () => {
  const { t } = useTranslator();
  const { referralApi, share } = useServices();
  const { data: stats } = useQuery({
    queryKey: REFERRAL_STATS_QUERY,
    queryFn: referralApi.stats,
  });
  const invite = useMutation({ mutationFn: useInvite() });
  return (
    <>
      <NavRow
        icon="share"
        title={t(share.available ? 'referrals.invite' : 'referrals.title')}
        subtitle={t('referrals.body')}
        chevron={false}
        busy={invite.isPending}
        onPress={share.available ? () => invite.mutate() : undefined}
        testID="invite-friend"
      >
        {stats && (
          <AppText variant="caption" bold>
            {t('referrals.joined', { count: stats.joined })}
          </AppText>
        )}
      </NavRow>
      <View aria-live="polite">
        {invite.isError && (
          <RowBlock>
            <AppText tone="danger">{t('referrals.failed')}</AppText>
          </RowBlock>
        )}
      </View>
    </>
  );
};

const useInvite = () => {
  const { t } = useTranslator();
  const { nudges, referralApi, share } = useServices();
  const serverData = useQueryClient();
  // The link is fetched once and then taken from the cache. A failed fetch leaves nothing there,
  // so the next tap asks again.
  return async () => {
    // A browser opens the sheet only within seconds of a tap. After a slow answer the next one shares.
    const { url } = await serverData.fetchQuery({
      queryKey: ['referrals', 'code'],
      queryFn: referralApi.myCode,
      staleTime: 'static',
      retry: false,
    });
    // Read at the tap and not on rendering, so a name changed meanwhile counts. Without one, the
    // message that names nobody is used.
    const person = nudges.firstName();
    const message = person
      ? t('referrals.messagePerson', { url, person })
      : t('referrals.message', { url });
    await share.shareText(message, t('referrals.title'));
  };
};
