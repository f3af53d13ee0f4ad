/*
 * Asks for the consent that a photo scan needs, by filling a shared consent page with this
 * feature's purpose and texts. Errors are translated into text keys of the nutrition feature, and
 * the button onward is passed in as a function of the page's busy state.
 */
import { ConsentPage } from '@/features/hints/components';
import { useTranslator } from '@/i18n';
import { Button } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { toNutritionError } from '../online/errors';
import { CONSENT_PURPOSE } from '../photo/service';

/**
 * Going on replaces this screen, so that going back from the scan does not lead here again. The
 * button is left out when the route says `fromSettings`, and disabled while the page is busy.
 */
export const ScanConsentScreen = ({ navigation, route }: RouteProps<'FoodScanConsent'>) => {
  const { t } = useTranslator();
  return (
    <ConsentPage
      purpose={CONSENT_PURPOSE}
      texts={{
        title: 'nutrition.scan.consent.title',
        toggle: 'nutrition.scan.consent.toggle',
        signIn: 'nutrition.errors.signInRequired',
        openSettings: 'nutrition.scan.consent.openSettings',
      }}
      points={[
        ['sparkle', 'nutrition.scan.consent.whatIsSent'],
        ['lock', 'nutrition.scan.consent.stripped'],
        ['trash', 'nutrition.scan.consent.deleted'],
        ['info', 'nutrition.scan.consent.estimates'],
        ['shield', 'nutrition.scan.consent.withdraw'],
      ]}
      errorKeyOf={(error) => toNutritionError(error).key}
      // From the settings there is no meal that a photo could go into.
      onward={(isBusy) =>
        !route.params?.fromSettings && (
          <Button
            icon="camera"
            label={t('nutrition.scan.consent.continue')}
            disabled={isBusy}
            onPress={() => navigation.replace('FoodScan')}
            testID="consent-continue"
          />
        )
      }
      testID="scan-consent-screen"
    />
  );
};
