/*
 * Draws the symptoms of the check-in form: the picker, a button for the standard symptoms still
 * held back, a hint once the own symptoms reach their limit, and two ways to the screen that
 * manages them. The form itself lives with the parent. Each edit goes up through `onChange` as a
 * function from one form to the next, and the new `form` prop then runs through `listChoices`
 * again. Kept here are only the felt symptoms as first read, and the ids offered before leaving
 * for the other screen.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  Icon,
  LinkButton,
  radii,
  sizes,
  Touchable,
  useFocusAfter,
  usePalette,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useSymptomsService } from '../../hooks';
import { useCustomSymptoms, useShowsShotAnxiety } from '../../readings';
import type { Checkin } from '../../records';
import { listFeltSymptoms } from '../../store';
import { type CheckinForm, clearChoice, listChoices, rateChoice, toggleChoice } from './form';
import { SymptomPicker } from './SymptomPicker';

type SymptomsCardProps = {
  form: CheckinForm;
  /**
   * Null for a new check-in. The own symptoms rated in an edited one keep their cards even when
   * archived.
   */
  edited: Checkin | null;
  /**
   * Takes a function, not a finished form, so that a late caller such as the focus listener builds
   * on the form it is handed.
   */
  onChange: (change: (form: CheckinForm) => CheckinForm) => void;
};

export const SymptomsCard = ({ form, edited, onChange }: SymptomsCardProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const navigation = useNavigation();
  const { lineStrong, primary, primarySoft } = usePalette();
  const { db } = useSymptomsService();
  // Read once: what this form stores while it stays open moves no card.
  const [felt] = useState(() => listFeltSymptoms(db));
  // The two hooks inside the argument run on every render and must stay unconditional. `hidden`
  // counts standard symptoms only: with 14 offered, none felt and none picked, 6 show and 8 are
  // hidden.
  const { choices, hidden, isFull } = listChoices(
    form,
    {
      edited,
      felt,
      customs: useCustomSymptoms(),
      injects: useShowsShotAnxiety(),
    },
    t,
    digits,
  );
  const picker = useRef<View>(null);
  // Showing all brings `hidden` to 0, which removes the very button that was pressed, so the
  // picker is named as the place for the focus.
  useFocusAfter(form.showsAll, picker, 'control');
  const offered = choices.map(({ id }) => id);
  /** Those offered when the screen of the own symptoms was opened. */
  const known = useRef<readonly string[]>(null);
  // As an effect event it reads the `offered` and `onChange` of the latest render, while the
  // listener is subscribed once per navigation object. Without a snapshot `includes` yields
  // undefined, not false, so an ordinary focus opens nothing. With `custom-a` known and
  // `custom-a`, `custom-b` offered now, only `custom-b` is opened, ahead of the others.
  const openAdded = useEffectEvent(() => {
    const added = offered.filter((id) => known.current?.includes(id) === false);
    // Cleared so that the next focus does not open the same ones twice.
    known.current = null;
    if (added.length > 0) onChange((now) => ({ ...now, opened: [...added, ...now.opened] }));
  });
  // Whoever left to add a symptom, or to switch one on again, feels it.
  useEffect(() => navigation.addListener('focus', () => openAdded()), [navigation]);
  // The snapshot has to be taken before navigating: on return it is what tells new choices from
  // old.
  const manage = () => {
    known.current = offered;
    navigation.navigate('CustomSymptoms');
  };
  return (
    <Card style={{ paddingHorizontal: 16, paddingTop: 10 }}>
      <View>
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
          <AppText variant="heading" accessibilityRole="header" style={{ flex: 1 }}>
            {t('symptoms.checkin.symptoms')}
          </AppText>
          <LinkButton
            label={t('symptoms.checkin.edit')}
            accessibilityLabel={t('symptoms.checkin.customManage')}
            onPress={manage}
          />
        </View>
        <AppText variant="caption" tone="muted">
          {t('symptoms.checkin.symptomsHint')}
        </AppText>
      </View>
      <View ref={picker}>
        <SymptomPicker
          choices={choices}
          asked={form.asked}
          label={t('symptoms.checkin.symptoms')}
          digits={digits}
          onToggle={(id) => onChange((now) => toggleChoice(now, id))}
          onRate={(id, score) => onChange((now) => rateChoice(now, id, score))}
          onClear={(id) => onChange((now) => clearChoice(now, id))}
        />
      </View>
      {hidden > 0 && (
        <View style={{ alignItems: 'center' }}>
          <Button
            kind="ghost"
            size="small"
            icon="chevronDown"
            label={t('symptoms.checkin.showAll', { count: hidden })}
            onPress={() => onChange((now) => ({ ...now, showsAll: true }))}
            testID="symptoms-show-all"
          />
        </View>
      )}
      {isFull && (
        <AppText variant="caption" tone="muted" role="status">
          {t('symptoms.checkin.customHint')}
        </AppText>
      )}
      <Touchable
        label={t('symptoms.checkin.customManage')}
        onPress={manage}
        testID="symptoms-another"
        style={(pressed) => [
          DASHED,
          { borderColor: lineStrong },
          pressed && { backgroundColor: primarySoft },
        ]}
      >
        <Icon name="plus" size={18} strokeWidth={2.2} color={primary} />
        <AppText variant="label" tone="accent" style={{ flexShrink: 1 }}>
          {t('symptoms.checkin.another')}
        </AppText>
      </Touchable>
    </Card>
  );
};

/**
 * A minimum height, not a fixed one, lets the button grow when its label wraps.
 */
const DASHED: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  gap: 8,
  minHeight: sizes.control,
  paddingHorizontal: 16,
  borderWidth: 1,
  borderStyle: 'dashed',
  borderRadius: radii.md,
};
