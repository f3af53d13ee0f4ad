/*
 * Shows a consent page and the settings row that leads to one, for the purpose and texts they are
 * given. Both read `useConsent`, so the switch and the row's subtitle follow `isAllowed` and not a
 * state of their own. On opening, the page refreshes the offers and, for a signed-in user, the
 * consent; a turn of the switch goes to the keeper, and a failure ends up in `errors`.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useConsent, useServices } from '@/app/services';
import { CONSENT_PURPOSES, type ConsentPurpose } from '@/data/ai';
import { bidiIsolate, type PlainKey, type TextKey, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  Errors,
  IconBadge,
  type IconName,
  NavRow,
  RowGroup,
  Screen,
  ScreenHeader,
  SettingsGroup,
  SwitchRow,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { HINT_CONSENT_PURPOSE } from '../api';

type ConsentPageProps = {
  purpose: ConsentPurpose;
  texts: Record<'title' | 'toggle' | 'signIn' | 'openSettings', PlainKey>;
  points: readonly (readonly [IconName, PlainKey])[];
  /**
   * Gives the text for whatever `grant` or `revoke` rejected with; `Errors` shows it below the
   * cards.
   */
  errorKeyOf: (error: unknown) => TextKey;
  /** The way on, shown while the consent is held and of use. */
  onward?: (isBusy: boolean) => ReactNode;
  testID: string;
};

/** What is sent and to whom, and the switch. It always shows what the phone holds. */
export const ConsentPage = (props: ConsentPageProps) => {
  const { purpose, texts, points, errorKeyOf, onward, testID } = props;
  const { t } = useTranslator();
  const { ai } = useServices();
  const navigation = useNavigation();
  const { keeper, isSignedIn, isOffered, isAllowed } = useConsent(purpose);
  const [isBusy, setBusy] = useState(false);
  const [errors, setErrors] = useState<readonly TextKey[]>([]);

  // Runs again when `isSignedIn` changes, so signing in while the page is mounted refreshes the
  // consent too. A failed refresh is swallowed, and no error appears for it.
  useEffect(() => {
    void ai.refreshOffers();
    if (isSignedIn) keeper.refresh().catch(() => {});
  }, [ai, keeper, isSignedIn]);

  // A press while `isBusy` is ignored. The catch comes before `setBusy(false)`, so a rejected call
  // also frees the switch again.
  const turn = async (isOn: boolean) => {
    if (isBusy) return;
    setBusy(true);
    setErrors([]);
    await (isOn ? keeper.grant() : keeper.revoke()).catch((error) =>
      setErrors([errorKeyOf(error)]),
    );
    setBusy(false);
  };

  // The switch also shows for a held consent when the offer is gone or the user is signed out, so
  // that it can still be turned off. Offered but signed out and without consent, the page shows
  // only the way to Settings; `onward` needs both consent and offer.
  return (
    <Screen testID={testID}>
      <ScreenHeader title={t(texts.title)} />
      <Card style={{ gap: 16 }}>
        {points.map(([icon, key]) => (
          <View key={key} style={{ flexDirection: 'row', gap: 12 }}>
            <IconBadge icon={icon} stroke size={40} />
            <AppText style={{ flex: 1 }}>{t(key)}</AppText>
          </View>
        ))}
      </Card>
      {!isOffered && (
        <Card tone="note" testID="consent-unavailable">
          <AppText role="alert">{t('hints.consent.unavailable')}</AppText>
        </Card>
      )}
      {(isAllowed || (isSignedIn && isOffered)) && (
        <Card>
          <SwitchRow
            label={t(texts.toggle)}
            value={isAllowed}
            onValueChange={turn}
            testID="consent-switch"
          />
        </Card>
      )}
      {isOffered && !isSignedIn && (
        <Card tone="note">
          <AppText role="alert">{t(texts.signIn)}</AppText>
          <Button
            kind="secondary"
            icon="settings"
            label={t(texts.openSettings)}
            onPress={() => navigation.navigate('Settings')}
            testID="consent-settings"
          />
        </Card>
      )}
      <Errors keys={errors} />
      {isAllowed && isOffered && onward?.(isBusy)}
      <AppText variant="caption" tone="muted">
        {t('hints.consent.version', { version: bidiIsolate(CONSENT_PURPOSES[purpose].version) })}
      </AppText>
    </Screen>
  );
};

type ConsentRowProps = {
  purpose: ConsentPurpose;
  texts: Record<'label' | 'title' | 'on' | 'off', PlainKey>;
  onOpen: () => void;
  testID: string;
};

/** Without a model it shows only to somebody who has a consent to withdraw. */
export const ConsentRow = ({ purpose, texts, onOpen, testID }: ConsentRowProps) => {
  const { t } = useTranslator();
  const { isOffered, isAllowed } = useConsent(purpose);
  if (!isOffered && !isAllowed) return null;
  return (
    <SettingsGroup label={t(texts.label)}>
      <RowGroup>
        <NavRow
          icon="sparkle"
          title={t(texts.title)}
          subtitle={t(isAllowed ? texts.on : texts.off)}
          onPress={onOpen}
          testID={testID}
        />
      </RowGroup>
    </SettingsGroup>
  );
};

/**
 * Leaves the hiding to `ConsentRow`, so this can render nothing at all; what surrounds it must not
 * count on a row.
 */
export const HintSettingsSection = ({ onOpen }: { onOpen: () => void }) => (
  <ConsentRow
    purpose={HINT_CONSENT_PURPOSE}
    texts={{
      label: 'hints.settings.label',
      title: 'hints.settings.title',
      on: 'hints.settings.on',
      off: 'hints.settings.off',
    }}
    onOpen={onOpen}
    testID="settings-hints"
  />
);
