import { nextDose } from '@native/gelto-core-rn';
import { useState } from 'react';
import { useDigits, useServices } from '@/app/services';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import { AppText, RowBlock } from '@/ui';
import { DEMO_REGIMEN, DEMO_WEEKDAYS } from '../demo-regimen';

/** Shows that the calculation library answers on this device. */
export const CoreCheck = () => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { clock } = useServices();
  const [answer] = useState(() => nextDose(DEMO_REGIMEN, clock().toISOString()));
  return (
    <RowBlock testID="core-check" style={{ gap: 2 }}>
      <AppText bold>{t('coreSpike.heading')}</AppText>
      <AppText variant="caption" tone="muted">
        {t('coreSpike.demoSchedule', { count: DEMO_WEEKDAYS.length })}
      </AppText>
      <AppText variant="caption">
        {answer.ok
          ? t('coreSpike.nextDemoReminder', {
              instant: bidiIsolate(keepTogether(shapeDigits(answer.value, digits))),
            })
          : t('coreSpike.error', { code: answer.error.code })}
      </AppText>
    </RowBlock>
  );
};

/** Half an instant at the end of a line reads like a date of its own. */
const keepTogether = (instant: string): string => instant.replaceAll('-', '-\u2060');
