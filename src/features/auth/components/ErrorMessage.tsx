import { useDigits } from '@/app/services';
import { ApiError, type ApiErrorKey } from '@/data/http';
import { shapeDigits, type Translator, useTranslator } from '@/i18n';
import { AppText } from '@/ui';

/** What went wrong in one line, announced as it appears. */
export const ErrorMessage = ({ error }: { error: unknown }) => {
  const { t } = useTranslator();
  const digits = useDigits();
  if (!error) return null;
  return (
    <AppText tone="danger" role="alert" aria-live="assertive" testID="error-message">
      {shapeDigits(errorText(error, t), digits)}
    </AppText>
  );
};

export const errorKeyOf = (error: unknown): ApiErrorKey =>
  error instanceof ApiError ? error.key : 'auth.failed';

const errorText = (error: unknown, t: Translator): string => {
  const text = t(errorKeyOf(error));
  if (!(error instanceof ApiError) || error.key !== 'auth.otp_invalid') return text;
  const count = Number.parseFloat(error.params.attempts_left ?? '');
  return Number.isFinite(count) ? `${text} ${t('auth.otp.attemptsLeft', { count })}` : text;
};
