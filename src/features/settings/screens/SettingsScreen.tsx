import { BadgesSettingsSection } from '@/features/gamification/components';
import { useTranslator } from '@/i18n';
import { InfoNote, RowGroup, Screen, ScreenHeader, SettingsGroup } from '@/ui';
import { Later, useNavigation } from '@/ui/navigation';
import { AccountHeader } from '../components/AccountHeader';
import { InviteFriendSection } from '../components/InviteFriendSection';
import { LinkRow } from '../components/LinkRow';
import { SessionsSection } from '../components/SessionsSection';
import { SignInRows } from '../components/SignInRows';
import { StorageRiskNote } from '../components/StorageRiskNote';
import { VersionInfo } from '../components/VersionInfo';
import { SECTIONS, SETTINGS_SECTIONS } from '../sections';

export const SettingsScreen = () => {
  const { t } = useTranslator();
  const { navigate } = useNavigation();
  return (
    <Screen testID="settings-screen">
      <ScreenHeader title={t('settings.title')} />
      <AccountHeader />
      <StorageRiskNote />
      <SettingsGroup label={t('account.label')}>
        <RowGroup>
          <SignInRows />
          <LinkRow
            to={['CompanionSettings']}
            icon="sprout"
            title={t('settings.companion.change')}
            subtitle={t('settings.companion.current', { name: t('companion.zizu.name') })}
            testID="open-companion-settings"
          />
          <LinkRow
            to={['BodySettings']}
            icon="user"
            tint="warm"
            title={t('settings.personal.title')}
            subtitle={t('settings.personal.subtitle')}
            testID="open-body-settings"
          />
          <Later>
            <LinkRow
              to={['MedicationList']}
              icon="syringe"
              title={t('settings.medications.title')}
              subtitle={t('settings.medications.subtitle')}
              testID="open-medications"
            />
            <BadgesSettingsSection onOpen={() => navigate('Badges')} />
            <InviteFriendSection />
          </Later>
        </RowGroup>
      </SettingsGroup>
      <Later>
        <SessionsSection />
        <SectionRows />
        <InfoNote>{t('home.disclaimer')}</InfoNote>
        <VersionInfo />
      </Later>
    </Screen>
  );
};

const SectionRows = () => {
  const { t } = useTranslator();
  return (
    <SettingsGroup label={t('settings.sections.label')}>
      <RowGroup>
        {SETTINGS_SECTIONS.map((section, place) => (
          <LinkRow
            key={section}
            to={['SettingsSection', { section }]}
            icon={SECTIONS[section].icon}
            tint={place % 2 === 0 ? 'soft' : 'warm'}
            title={t(`settings.sections.${section}.title`)}
            subtitle={t(`settings.sections.${section}.subtitle`)}
            testID={`open-section-${section}`}
          />
        ))}
      </RowGroup>
    </SettingsGroup>
  );
};
