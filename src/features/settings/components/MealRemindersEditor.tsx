/*
 * Edits the list of meal reminders. The list lives outside these components: a hook supplies the
 * items, and a change hands a whole new list to setMealReminders. A row reports to the editor
 * through its callbacks and holds only the draft of a time. The switch and the meal take effect at
 * once, while a picked time waits for Save. As soon as one reminder is enabled, a part below the
 * list deals with the permission.
 */
import { useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { sameValue } from '@/data/sync';
import {
  MEALS,
  type MealReminderItem,
  minutesToTime,
  snapMinutes,
  suggestMealReminder,
  timeToMinutes,
  useHydrationService,
  useMealReminderItems,
} from '@/features/hydration';
import {
  OnlyWhileOpenNote,
  ReminderPermissionPanel,
  useReminderPermission,
} from '@/features/reminders';
import { shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Icon,
  MIN_TOUCH,
  NavRow,
  OptionGroup,
  RowBlock,
  RowGroup,
  radii,
  SettingsGroup,
  SmallButton,
  Switch,
  sizes,
  TimePicker,
  Touchable,
  useFocusAfter,
  useMoveFocus,
  usePalette,
} from '@/ui';

export const MealRemindersEditor = () => {
  const { t } = useTranslator();
  const { setMealReminders } = useHydrationService();
  const items = useMealReminderItems();
  // Without a suggestion the row for adding disappears and the note on the limit takes its place.
  const suggested = suggestMealReminder(items);
  const [list, moveToList] = useMoveFocus('control');
  // The ref goes to whichever row is last, so after an addition it sits on the new one.
  const [lastRow, moveToLastRow] = useMoveFocus('control');
  const note = (key: 'intro' | 'limit') => (
    <AppText variant="caption" tone="muted">
      {t(`mealReminders.settings.${key}`)}
    </AppText>
  );
  return (
    <SettingsGroup label={t('mealReminders.settings.title')}>
      {note('intro')}
      <View ref={list}>
        <RowGroup>
          {items.length === 0 && (
            <RowBlock>
              <AppText tone="muted">{t('mealReminders.settings.empty')}</AppText>
            </RowBlock>
          )}
          {items.map((item, index) => (
            <View
              // biome-ignore lint/suspicious/noArrayIndexKey: items have no id; with another length every row begins anew
              key={`${items.length}-${index}`}
              ref={index === items.length - 1 ? lastRow : undefined}
            >
              <MealReminderRow
                index={index}
                item={item}
                onChange={(changed) => setMealReminders(items.with(index, changed))}
                onRemove={() => {
                  // `toSpliced` copies, so the current items stay untouched. Removing the second
                  // of three turns the keys 3-0, 3-1 and 3-2 into 2-0 and 2-1: all rows are
                  // mounted anew, and a draft open in another row is dropped too. The pressed
                  // button goes with its row, hence the move of the focus to the list.
                  setMealReminders(items.toSpliced(index, 1));
                  moveToList();
                }}
              />
            </View>
          ))}
          {suggested && (
            <NavRow
              icon="plus"
              tone="accent"
              chevron={false}
              title={t('mealReminders.settings.add')}
              onPress={() => {
                // The new reminder has to go to the end, where moveToLastRow looks for it.
                setMealReminders([...items, suggested]);
                moveToLastRow();
              }}
              testID="meal-reminder-add"
            />
          )}
        </RowGroup>
      </View>
      {!suggested && note('limit')}
      {items.some(({ enabled }) => enabled) && <Hindrance />}
    </SettingsGroup>
  );
};

/** Why the reminders will not come, and what can be done about it. */
const Hindrance = () => {
  // The permission comes first: any status but 'granted' shows the panel, and the note on
  // reminders that need the app open appears only after that.
  const { status } = useReminderPermission();
  if (status === 'granted') return <OnlyWhileOpenNote />;
  return (
    <RowGroup>
      <ReminderPermissionPanel />
    </RowGroup>
  );
};

/**
 * Used for the picker's step and for snapping the time it opens with. Both must agree, or the
 * draft could start between two steps.
 */
const MINUTE_STEP = 5;

/**
 * `onChange` takes a whole item, because the editor replaces the entry at this position. The row
 * itself needs `index` only for its test IDs.
 */
type MealReminderRowProps = {
  index: number;
  item: MealReminderItem;
  onChange: (item: MealReminderItem) => void;
  onRemove: () => void;
};

const MealReminderRow = ({ index, item, onChange, onRemove }: MealReminderRowProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { primary, primarySoft } = usePalette();
  const head = useRef<View>(null);
  // Null while the editor is closed. `of` is the reminder the draft belongs to, and `minutes` is
  // the picked time, which nothing outside the row knows before Save.
  const [editor, setEditor] = useState<{ of: MealReminderItem; minutes: number } | null>(null);
  // Save and Cancel vanish with the editor, so the focus needs a place that remains. The head is
  // there in both states.
  useFocusAfter(editor === null, head, 'control');
  // A sync can put another reminder in this row, and Save would then change the wrong one.
  if (editor && !sameValue(editor.of, item)) setEditor(null);

  // For changes that take effect at once. They alter the item, and the comparison above would then
  // take it for another reminder and close the editor, so an open draft is moved on to the changed
  // item. A draft of 08:30 over a reminder at 08:00 thus survives a tap on the switch, and the
  // stored time stays 08:00 until Save.
  const change = (part: Partial<MealReminderItem>) => {
    const changed = { ...item, ...part };
    onChange(changed);
    // A closed editor stays closed, as null is passed through.
    setEditor(editor && { ...editor, of: changed });
  };
  // Serves the time button and Cancel alike; closing discards the draft. A reminder at 08:02 opens
  // on a multiple of five minutes, and Save then writes that time even if the picker was not
  // touched.
  const toggleEditor = () =>
    setEditor(
      editor ? null : { of: item, minutes: snapMinutes(timeToMinutes(item.time), MINUTE_STEP) },
    );
  // The spoken labels are filled from these too, since the switches and remove buttons of several
  // rows would otherwise sound the same.
  const named = {
    meal: t(`mealReminders.meals.${item.meal}`),
    time: shapeDigits(item.time, digits),
  };
  const testID = `meal-reminder-${index}`;

  return (
    <RowBlock testID={testID} style={{ gap: 12 }}>
      <View ref={head} style={{ flexDirection: 'row', alignItems: 'center', gap: 16 }}>
        <View style={{ flex: 1, alignItems: 'flex-start', gap: 6 }}>
          <AppText bold>{named.meal}</AppText>
          <Touchable
            label={t('mealReminders.settings.timeChange', named)}
            expanded={editor !== null}
            onPress={toggleEditor}
            slop={4}
            testID={`${testID}-time`}
            style={(pressed) => [
              TIME,
              { backgroundColor: primarySoft, opacity: pressed ? 0.8 : 1 },
            ]}
          >
            <AppText
              // A translated page keeps the old text in place, so a new time gets a text of its own.
              key={named.time}
              bold
              tone="accent"
              style={{ minWidth: MIN_TOUCH, textAlign: 'center', writingDirection: 'ltr' }}
            >
              {[named.time]}
            </AppText>
            <Icon name="edit" size={16} color={primary} />
          </Touchable>
        </View>
        <Switch
          label={t('mealReminders.settings.switchA11y', named)}
          value={item.enabled}
          onValueChange={(enabled) => change({ enabled })}
          thumbColor="#FFFFFF"
        />
      </View>
      {editor && (
        <>
          <TimePicker
            value={editor.minutes}
            onChange={(minutes) => setEditor({ ...editor, minutes })}
            minuteStep={MINUTE_STEP}
            label={t('mealReminders.settings.timeFor', named)}
            format={(value) => shapeDigits(String(value), digits)}
            testID={`${testID}-picker`}
          />
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
            <SmallButton
              label={t('mealReminders.settings.timeSave')}
              onPress={() => {
                // Does not go through `change`, as the editor closes right away and no draft has
                // to follow the item.
                onChange({ ...item, time: minutesToTime(editor.minutes) });
                setEditor(null);
              }}
              testID={`${testID}-save`}
            />
            <SmallButton label={t('mealReminders.settings.timeCancel')} onPress={toggleEditor} />
          </View>
        </>
      )}
      <OptionGroup
        label={t('mealReminders.settings.meal')}
        options={MEALS.map((value) => ({ value, label: t(`mealReminders.meals.${value}`) }))}
        selected={item.meal}
        onSelect={(meal) => change({ meal })}
      />
      <SmallButton
        tone="danger"
        icon="trash"
        label={t('mealReminders.settings.remove')}
        accessibilityLabel={t('mealReminders.settings.removeA11y', named)}
        onPress={onRemove}
      />
    </RowBlock>
  );
};

/**
 * Only the fixed part of the time button's look. Its colour and opacity depend on the palette and
 * on being pressed, so they are added where it is rendered.
 */
const TIME: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 6,
  minHeight: sizes.controlSmall,
  paddingHorizontal: 14,
  borderRadius: radii.pill,
};
