/*
 * Offers the theme, the language, the calendar, the digits and the feedback switches. The choices
 * defined here keep no state of their own: they read the current value with usePreferences and
 * write a new one through preferences.set, so what appears selected is the preference itself. The
 * theme stands outside Later, the other groups inside it.
 */
import { useNow, usePreferences, useServices } from '@/app/services';
import { LanguagePicker } from '@/features/onboarding';
import { formatLongDate, shapeDigits, useTranslator } from '@/i18n';
import { AppText, ChoiceItem, OptionGroup, RowGroup, SettingsGroup, SwitchItem } from '@/ui';
import { Later } from '@/ui/navigation';
import { ThemeChoice } from './ThemeChoice';

export const AppearanceSettings = () => {
  const { t } = useTranslator();
  return (
    <>
      <SettingsGroup label={t('settings.theme.label')}>
        <ThemeChoice />
      </SettingsGroup>
      <Later>
        <SettingsGroup label={t('settings.groups.languageCalendar')}>
          <RowGroup>
            <ChoiceItem label={t('language.label')}>
              <LanguagePicker />
            </ChoiceItem>
            <CalendarChoice />
            <DigitsChoice />
          </RowGroup>
        </SettingsGroup>
        <SettingsGroup label={t('settings.groups.options')}>
          <RowGroup>
            {FEEDBACK.map((field) => (
              <FeedbackSwitch key={field} field={field} />
            ))}
          </RowGroup>
        </SettingsGroup>
      </Later>
    </>
  );
};

/**
 * The caption below the options writes today's date in the chosen calendar, so that the effect of
 * a choice can be seen right here. It uses the chosen digits too, and therefore also changes with
 * the digits option.
 */
const CalendarChoice = () => {
  const { t } = useTranslator();
  const { preferences } = useServices();
  const now = useNow();
  const { calendar, digits } = usePreferences();
  return (
    <ChoiceItem label={t('settings.calendar.label')}>
      <OptionGroup
        label={t('settings.calendar.label')}
        options={(['jalali', 'gregorian'] as const).map((value) => ({
          value,
          label: t(`settings.calendar.${value}`),
        }))}
        selected={calendar}
        onSelect={(value) => preferences.set('calendar', value)}
        testID="calendar-options"
      />
      <AppText variant="caption" tone="muted">
        {t('settings.calendar.today', { date: formatLongDate(now, calendar, digits, t) })}
      </AppText>
    </ChoiceItem>
  );
};

/**
 * Each value is at once what is stored, what shapeDigits takes and the end of a translation key,
 * so another kind of digits needs a text under settings.digits as well.
 */
const DigitsChoice = () => {
  const { t } = useTranslator();
  const { preferences } = useServices();
  const { digits } = usePreferences();
  return (
    <ChoiceItem label={t('settings.digits.label')}>
      <OptionGroup
        label={t('settings.digits.label')}
        options={(['persian', 'latin'] as const).map((value) => ({
          value,
          // A sample shows its own digits.
          label: shapeDigits(t(`settings.digits.${value}`), value),
        }))}
        selected={digits}
        onSelect={(value) => preferences.set('digits', value)}
        testID="digits-options"
      />
    </ChoiceItem>
  );
};

/**
 * Each entry names a preference and builds the keys around it: 'sound' gives the title
 * settings.feedback.sound, the subtitle settings.feedback.soundHint and the test ID sound-switch.
 * The order here is the order on the screen.
 */
const FEEDBACK = ['haptics', 'sound', 'confetti'] as const;

/**
 * A component per field calls its hooks itself, so the list can be mapped without calling hooks in
 * a loop.
 */
const FeedbackSwitch = ({ field }: { field: (typeof FEEDBACK)[number] }) => {
  const { t } = useTranslator();
  const { preferences } = useServices();
  return (
    <SwitchItem
      title={t(`settings.feedback.${field}`)}
      subtitle={t(`settings.feedback.${field}Hint`)}
      value={usePreferences()[field]}
      onValueChange={(isOn) => preferences.set(field, isOn)}
      testID={`${field}-switch`}
    />
  );
};
