import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useServices } from '@/app/services';
import { isPlausiblePhone, normalisePhone } from '@/features/auth';
import { useLanguage, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Choices,
  Group,
  Screen,
  ScreenLead,
  TextField,
  useLatestAnswer,
  useMoveFocus,
} from '@/ui';
import type { CareCallOutcome } from '../api';
import {
  CARE_CALL_NOTE_MAX,
  CARE_CALL_PHONE_MAX,
  CARE_CALL_REASONS,
  CARE_CALL_WHEN,
  type CareCallReason,
  type CareCallWhen,
  knownReasons,
  plainPhone,
} from '../request';
import { EmergencyNote } from './EmergencyNote';

export type Taken = Exclude<CareCallOutcome, 'invalid_phone'>;

type CareCallFormProps = {
  topics: readonly string[];
  onTaken: (outcome: Taken) => void;
  onCancel: () => void;
};

export const CareCallForm = ({ topics, onTaken, onCancel }: CareCallFormProps) => {
  const { t } = useTranslator();
  const language = useLanguage() === 'fa' ? 'fa' : 'en';
  const { careCallApi } = useServices();
  const ask = useLatestAnswer();
  const [phone, setPhone] = useState('');
  const [when, setWhen] = useState<CareCallWhen>('soon');
  const [reasons, setReasons] = useState(() => knownReasons(topics));
  const [note, setNote] = useState('');
  const [isInvalid, setInvalid] = useState(false);
  const [state, setState] = useState<'idle' | 'sending' | 'failed'>('idle');
  // A second press can come before the button is drawn as busy.
  const isSending = useRef(false);
  // The field is far above the button: each refusal brings it back into view.
  const [phoneField, moveFocus] = useMoveFocus('field');

  const enter = (next: typeof state) => {
    isSending.current = next === 'sending';
    setState(next);
  };
  const refuseNumber = () => {
    enter('idle');
    setInvalid(true);
    moveFocus();
  };
  const send = () => {
    if (isSending.current) return;
    if (!isPlausiblePhone(phone)) return refuseNumber();
    setInvalid(false);
    enter('sending');
    ask(
      careCallApi.request(
        { phone: normalisePhone(plainPhone(phone)), reasons, when, note },
        language,
      ),
      (outcome) => (outcome === 'invalid_phone' ? refuseNumber() : onTaken(outcome)),
      () => enter('failed'),
    );
  };
  const toggle = (reason: CareCallReason) =>
    setReasons((picked) =>
      picked.includes(reason) ? picked.filter((other) => other !== reason) : [...picked, reason],
    );

  return (
    <Screen testID="care-call">
      <ScreenLead title={t('careCall.title')} lead={t('careCall.lead')} />
      <EmergencyNote />
      <View ref={phoneField}>
        <TextField
          label={t('careCall.phone')}
          value={phone}
          onChangeText={(text) => {
            setPhone(text);
            setInvalid(false);
          }}
          placeholder={t('careCall.phonePlaceholder')}
          hint={isInvalid ? t('careCall.phoneInvalid') : undefined}
          invalid={isInvalid}
          maxLength={CARE_CALL_PHONE_MAX}
          keyboard={{ inputMode: 'tel', autoComplete: 'tel', autoCapitalize: 'none' }}
          ltr
          testID="care-call-phone"
        />
      </View>
      <Group label={t('careCall.when')}>
        <Choices
          look="pill"
          label={t('careCall.when')}
          options={CARE_CALL_WHEN.map((value) => ({
            value,
            label: t(`careCall.whenOptions.${value}`),
          }))}
          selected={[when]}
          onSelect={setWhen}
        />
      </Group>
      <Group label={t('careCall.reasons')}>
        <Choices
          look="pill"
          multiple
          label={t('careCall.reasons')}
          options={CARE_CALL_REASONS.map((value) => ({
            value,
            label: t(`careCall.reason.${value}`),
          }))}
          selected={reasons}
          onSelect={toggle}
        />
        <AppText variant="caption" tone="muted">
          {t('careCall.reasonsHint')}
        </AppText>
      </Group>
      <TextField
        label={t('careCall.note')}
        value={note}
        onChangeText={setNote}
        placeholder={t('careCall.notePlaceholder')}
        maxLength={CARE_CALL_NOTE_MAX}
        multiline
        testID="care-call-note"
      />
      <AppText variant="caption" tone="muted">
        {t('careCall.consent')}
      </AppText>
      {state === 'failed' && (
        <AppText tone="danger" role="alert">
          {t('careCall.failed')}
        </AppText>
      )}
      <View style={{ gap: 4 }}>
        <Button
          label={t('careCall.send')}
          disabled={phone.trim() === ''}
          busy={state === 'sending'}
          onPress={send}
          testID="care-call-send"
        />
        <Button kind="ghost" label={t('careCall.cancel')} onPress={onCancel} />
      </View>
    </Screen>
  );
};
