/*
 * Fills the shared consent page with the purpose, texts and points that belong to the hints. It
 * holds no state of its own; the points appear as an ordered list of icon and text key, and errors
 * are turned into text keys by the HTTP helper.
 */
import { toErrorKey } from '@/data/http';
import { HINT_CONSENT_PURPOSE } from '../api';
import { ConsentPage } from '../components/consent';

export const HintConsentScreen = () => (
  <ConsentPage
    purpose={HINT_CONSENT_PURPOSE}
    texts={{
      title: 'hints.consent.title',
      toggle: 'hints.consent.toggle',
      signIn: 'hints.consent.signIn',
      openSettings: 'hints.consent.openSettings',
    }}
    points={[
      ['sparkle', 'hints.consent.whatIsSent'],
      ['lock', 'hints.consent.notSent'],
      ['share', 'hints.consent.toWhom'],
      ['calendar', 'hints.consent.howOften'],
      ['info', 'hints.consent.general'],
      ['shield', 'hints.consent.withdraw'],
    ]}
    errorKeyOf={toErrorKey}
    testID="hint-consent-screen"
  />
);
