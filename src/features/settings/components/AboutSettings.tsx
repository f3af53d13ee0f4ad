/*
 * Lays out the rows of the about group: a care call row where that is offered, two rows that open
 * the screens on sources, and the check of the calculation library. The promises stand below the
 * group, wrapped in Later.
 */
import { useOffersCalvora } from '@/features/care-call';
import { useTranslator } from '@/i18n';
import { RowGroup, SettingsGroup } from '@/ui';
import { Later } from '@/ui/navigation';
import { CoreCheck } from './CoreCheck';
import { LinkRow } from './LinkRow';
import { ZizuPromises } from './ZizuPromises';

export const AboutSettings = () => {
  const { t } = useTranslator();
  // Decides on the care call row alone; the rows after it are there either way.
  const offersCall = useOffersCalvora();
  return (
    <>
      <SettingsGroup label={t('settings.about.label')}>
        <RowGroup>
          {offersCall && (
            <LinkRow
              to={['CareCall']}
              icon="phone"
              title={t('careCall.settingsTitle')}
              subtitle={t('careCall.settingsBody')}
              testID="open-care-call"
            />
          )}
          <LinkRow
            to={['MedicationSources']}
            iconPath={BOOK}
            title={t('settings.sources.title')}
            subtitle={t('settings.sources.subtitle')}
            testID="open-medication-sources"
          />
          <LinkRow
            to={['DataSources']}
            iconPath={BOOK}
            title={t('settings.dataSources.title')}
            subtitle={t('settings.dataSources.subtitle')}
            testID="open-data-sources"
          />
          <CoreCheck />
        </RowGroup>
      </SettingsGroup>
      <Later>
        <ZizuPromises />
      </Later>
    </>
  );
};

/**
 * Shared by both rows on sources. It may stand below the component because it is read only on
 * rendering, when the module has been evaluated.
 */
const BOOK = 'M4 5a2 2 0 0 1 2-2h12v16H6a2 2 0 0 0-2 2zM4 21V5M8 7h6';
