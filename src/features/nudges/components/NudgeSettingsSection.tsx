import { useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { useDigits, useServices } from '@/app/services';
import { FIRST_NAME_MAX } from '@/data/first-name';
import { shapeDigits, useTranslator } from '@/i18n';
import { AppText, Button, RowBlock, RowGroup, SettingsGroup, SwitchItem, TextField } from '@/ui';
import { bedtimeOf, DEFAULT_SLEEP_MIN } from '../plan/day';
import { WIND_DOWN_MIN } from '../plan/minutes';
import { NUDGE_KINDS } from '../settings';
import { TimeRow } from './TimeRow';

export const NudgeSettingsSection = () => {
  const { t } = useTranslator();
  const { nudges } = useServices();
  const { settings } = useStore(nudges.store);
  return (
    <SettingsGroup label={t('nudges.settings.title')}>
      <AppText variant="caption" tone="muted">
        {t('nudges.settings.intro')}
      </AppText>
      <RowGroup>
        <NameRow />
        {NUDGE_KINDS.map((kind) => (
          <SwitchItem
            key={kind}
            title={t(`nudges.settings.${kind}`)}
            subtitle={t(`nudges.settings.${kind}Hint`, { minutes: WIND_DOWN_MIN })}
            value={settings[kind]}
            onValueChange={(isOn) => nudges.update({ [kind]: isOn })}
            testID={`nudges-${kind}`}
          />
        ))}
        <TimeRow
          label={t('nudges.settings.wake')}
          time={settings.wake}
          onSave={(wake) => nudges.update({ wake })}
          testID="nudges-wake"
        />
        <BedtimeRow />
      </RowGroup>
    </SettingsGroup>
  );
};

const NameRow = () => {
  const { t } = useTranslator();
  const { nudges } = useServices();
  const [name, setName] = useState(() => nudges.firstName() ?? '');
  return (
    <RowBlock>
      <TextField
        inCard
        label={t('nudges.settings.name')}
        hint={t('nudges.settings.nameHint')}
        placeholder={t('nudges.settings.namePlaceholder')}
        value={name}
        onChangeText={(typed) => {
          setName(typed);
          nudges.setFirstName(typed);
        }}
        maxLength={FIRST_NAME_MAX}
        keyboard={{ autoComplete: 'given-name', autoCapitalize: 'words', enterKeyHint: 'done' }}
        testID="nudges-name"
      />
    </RowBlock>
  );
};

const BedtimeRow = () => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { nudges } = useServices();
  const { settings } = useStore(nudges.store);
  const { usualBed } = useMemo(() => nudges.activity(), [nudges]);
  const origin = usualBed
    ? t('nudges.settings.bedFromLog')
    : t('nudges.settings.bedFromWake', { hours: DEFAULT_SLEEP_MIN / 60 });
  return (
    <TimeRow
      label={t('nudges.settings.bed')}
      time={bedtimeOf(settings, { usualBed })}
      note={settings.bed ? undefined : shapeDigits(origin, digits)}
      onSave={(bed) => nudges.update({ bed })}
      testID="nudges-bed"
    >
      {settings.bed && usualBed && (
        <Button
          size="small"
          kind="secondary"
          label={t('nudges.settings.bedOwn')}
          onPress={() => nudges.update({ bed: null })}
          testID="nudges-bed-from-log"
        />
      )}
    </TimeRow>
  );
};
