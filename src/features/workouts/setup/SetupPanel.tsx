/*
 * Edits the workout settings in a draft, shown as a full page or as a sheet with the same fields
 * and button. A control sends a patch of one setting, which is merged into the draft and, once a
 * setup is stored, saved at the same time. The button saves the whole draft and then tells the
 * caller. A draft without a training day can be shown but is never saved.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import {
  AppText,
  Button,
  Choices,
  Group,
  Screen,
  ScreenHeader,
  Segmented,
  useAppSize,
  useFontScale,
} from '@/ui';
import { GROW } from '../components/look';
import { GymSheet, SheetHead } from '../components/sheets';
import { AlertLine } from '../components/texts';
import { useWorkoutTexts } from '../format';
import { useWorkoutService, useWorkoutSettings } from '../hooks';
import {
  DEFAULT_WORKOUT_SETTINGS,
  HOME_EQUIPMENT,
  PLACES,
  WORKOUT_MINUTES,
  type WorkoutSettings,
} from '../training/settings';
import { dayKeyOf, displayDays } from '../training/week';

/**
 * Visibility and closing exist for the sheet alone. The props stay in one object so that a check
 * of the mode lets TypeScript reach them.
 */
type SetupPanelProps = { onDone: () => void } & (
  | { mode: 'page' }
  | { mode: 'sheet'; visible: boolean; onClose: () => void }
);

/** The first setup is saved by its button; after that, every change saves itself. */
export const SetupPanel = (props: SetupPanelProps) => {
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const stored = useWorkoutSettings();
  const visible = props.mode === 'page' || props.visible;
  const [draft, setDraft] = useState(stored ?? DEFAULT_WORKOUT_SETTINGS);
  const [wasVisible, setWasVisible] = useState(visible);
  // Setting state while rendering makes React render again before anything is shown, so a reopened
  // sheet never flashes its old draft. The draft is reset on opening and not on closing; an
  // unsaved one, such as one with no days, is then replaced by what is stored. A page is visible
  // from the start and does not come here.
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) setDraft(stored ?? DEFAULT_WORKOUT_SETTINGS);
  }

  const change = (patch: Partial<WorkoutSettings>) => {
    const next = { ...draft, ...patch };
    setDraft(next);
    // Taking away the last day changes the draft but leaves the stored days as they were. The next
    // day that is picked saves the draft again, with whatever else was changed in between.
    if (stored && next.days.length > 0) workouts.saveSettings(next);
  };
  const build = () => {
    // Saved before the caller is told, because onDone may lead to a screen that needs the
    // settings. The button is disabled without days, which keeps an empty choice from getting
    // here.
    workouts.saveSettings(draft);
    props.onDone();
  };

  const subtitle = t('workouts.setup.subtitle');
  const fields = <Fields draft={draft} onChange={change} />;
  const button = (
    <Button
      label={t('workouts.setup.build')}
      disabled={draft.days.length === 0}
      onPress={build}
      testID="setup-build"
    />
  );
  if (props.mode === 'page') {
    return (
      <Screen testID="workout-setup" footer={<View style={GROW}>{button}</View>}>
        <ScreenHeader title={t('workouts.setup.title')} />
        <AppText tone="muted">{subtitle}</AppText>
        {fields}
      </Screen>
    );
  }
  return (
    <GymSheet
      visible={visible}
      onClose={props.onClose}
      label={t('workouts.setup.title')}
      closeLabel={t('workouts.sheet.close')}
      footer={button}
      testID="workout-setup"
    >
      <SheetHead title={t('workouts.setup.title')} below={subtitle} />
      {fields}
    </GymSheet>
  );
};

type FieldsProps = { draft: WorkoutSettings; onChange: (patch: Partial<WorkoutSettings>) => void };

/**
 * Holds no state of its own: what is selected comes from the draft, and each choice goes back as a
 * patch. The controls work with text, so days and minutes are turned into text for them and back
 * into numbers for the draft.
 */
const Fields = ({ draft, onChange }: FieldsProps) => {
  const { t, number } = useWorkoutTexts();
  const { calendar } = usePreferences();
  // Five lengths with their unit do not fit one line there; the label above names the unit.
  const isNarrow = useAppSize().width < 410 * useFontScale();
  // Equipment is asked for at home only. Switching to another place patches the place alone, so
  // the draft still has the chosen pieces when the person switches back.
  const isHome = draft.place === 'home';
  return (
    <>
      <Group label={t('workouts.setup.days')}>
        <Choices
          label={t('workouts.setup.days')}
          options={displayDays(calendar).map((day) => ({
            value: String(day),
            label: t(`workouts.setup.dayLetters.${dayKeyOf(day)}`),
            accessibilityLabel: t(`calendar.weekdays.${dayKeyOf(day)}`),
          }))}
          selected={draft.days.map(String)}
          onSelect={(day) => onChange({ days: toggled(draft.days, Number(day)) })}
          look="round"
          columns={7}
          multiple
        />
        {draft.days.length === 0 && <AlertLine text="workouts.setup.daysHint" />}
      </Group>
      <Group label={t('workouts.setup.minutes')}>
        <Segmented
          label={t('workouts.setup.minutes')}
          segments={WORKOUT_MINUTES.map((minutes) => {
            // The limit grows with the font: at a scale of 1.2 it is 492, so a width of 480 shows
            // the bare number. Screen readers get the text with its unit either way.
            const whole = t('workouts.setup.minutesOption', { minutes });
            const label = isNarrow ? number(minutes) : whole;
            return { value: String(minutes), label, accessibilityLabel: whole };
          })}
          selected={String(draft.minutes)}
          onSelect={(minutes) => onChange({ minutes: Number(minutes) })}
          stretch
        />
      </Group>
      <Group label={t('workouts.setup.place')}>
        <Segmented
          label={t('workouts.setup.place')}
          segments={PLACES.map((value) => ({ value, label: t(`workouts.setup.places.${value}`) }))}
          selected={draft.place}
          onSelect={(place) => onChange({ place })}
          stretch
        />
      </Group>
      {isHome && (
        <Group label={t('workouts.setup.equipment')}>
          <Choices
            label={t('workouts.setup.equipment')}
            options={HOME_EQUIPMENT.map((value) => ({
              value,
              label: t(`workouts.equipment.${value}`),
            }))}
            selected={draft.equipment}
            onSelect={(piece) => onChange({ equipment: toggled(draft.equipment, piece) })}
            look="pill"
            multiple
          />
        </Group>
      )}
      <AppText variant="caption" tone="muted">
        {t(isHome ? 'workouts.setup.autosaveHome' : 'workouts.setup.autosaveGym')}
      </AppText>
    </>
  );
};

/**
 * Answers a new array and leaves the draft's own untouched: 3 on [1, 3] gives [1], and 5 gives [1,
 * 3, 5]. A new item goes to the end, so the order is that of tapping. Items are compared strictly;
 * the text "3" would not be found among numbers. The comma after Item keeps a .tsx file from
 * reading it as a JSX tag.
 */
const toggled = <Item,>(items: readonly Item[], item: Item): Item[] =>
  items.includes(item) ? items.filter((other) => other !== item) : [...items, item];
