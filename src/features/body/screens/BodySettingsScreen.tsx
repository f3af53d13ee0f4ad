/*
 * A settings form with two ways of writing. Goal, start and height live in a local draft until the
 * button sends their changes to the service, whereas sex goes straight to the service from its
 * control. The draft is kept beside the numbers it started from, and a save hands both, with the
 * current settings, to changedNumbers. After a save the draft becomes the new starting point and
 * the notice shows until a number or a unit is changed.
 */
import { useState } from 'react';
import { useSaving } from '@/app/services';
import {
  AppText,
  Button,
  FootNote,
  FormFooter,
  NavRow,
  RowBlock,
  RowGroup,
  Screen,
  Segmented,
  SettingsGroup,
} from '@/ui';
import { Later, type RouteProps } from '@/ui/navigation';
import { type NumberSetting, SettingRow } from '../components/SettingRow';
import { Caption, SavedNotice, SPREAD, Title } from '../components/texts';
import { UnitChoice } from '../components/UnitChoice';
import { SEX_LABELS } from '../format';
import { useBodyService, useBodySettings, useWeightEntries } from '../hooks';
import { SEXES } from '../records';
import { changedNumbers, type HeldNumbers, scalesOf } from '../settings/changes';
import { HealthImportCard, ScanSwitchCard, SmartScaleCard } from '../settings/devices';
import { useBodyTexts } from '../useBodyTexts';

/** Goal, start and height are saved together by the button; everything else acts at once. */
export const BodySettingsScreen = ({ navigation }: RouteProps<'BodySettings'>) => {
  const { t, weight } = useBodyTexts();
  const service = useBodyService();
  const settings = useBodySettings();
  const entries = useWeightEntries();
  // Only the first render reads settings here. Later changes to the settings, such as a new sex,
  // reach neither this baseline nor the draft, so numbers that are still being edited are not
  // overwritten.
  const [opened, setOpened] = useState<HeldNumbers>(settings);
  const [held, setHeld] = useState(opened);
  const [isSaved, setSaved] = useState(false);
  const saving = useSaving();
  // Undefined without entries: the goal row then has no suggestion, and the row for the current
  // weight says that nothing is logged. The start row takes its suggestion from the other end of
  // the list.
  const latestKg = entries[0]?.weightKg;

  // Builds the props that the three number rows share. The scale follows the current settings,
  // while the value comes from the draft.
  const row = (setting: NumberSetting) => ({
    setting,
    scale: scalesOf(settings)[setting],
    value: held[setting],
    // The updater form builds on the newest draft, so two rows that change in one batch both keep
    // their value. Any edit also takes the saved notice away, as the draft may no longer match
    // what was stored.
    onChange: (value: number | null) => {
      setHeld((numbers) => ({ ...numbers, [setting]: value }));
      setSaved(false);
    },
  });
  // The numbers are compared inside the callback, and what goes wrong shows through saving.errors
  // in the footer.
  const save = () =>
    saving.save(
      () => service.setSettings(changedNumbers(held, opened, settings)),
      () => {
        // Moves the baseline to the draft that this save sent. If the goal was opened at 80 and
        // saved as 78, the next save gets 78 as its opened value, so going back to 80 can be told
        // from no change.
        setOpened(held);
        setSaved(true);
      },
    );

  // The sex control has a segment for no answer: null in the settings selects 'unset', and
  // choosing 'unset' writes null, so the word itself is never stored.
  return (
    <Screen
      testID="body-settings-screen"
      footer={
        <FormFooter errors={saving.errors} stays>
          <SavedNotice text={isSaved && t('body.settings.saved')} testID="body-settings-saved" />
          <Button label={t('body.settings.save')} onPress={save} testID="body-settings-save" />
        </FormFooter>
      }
    >
      <Title title={t('body.settings.title')} lead={t('body.settings.intro')} />
      <RowGroup>
        <SettingRow
          {...row('goalWeightKg')}
          label={t('body.progress.goal')}
          hint={t('body.settings.goalHint')}
          suggested={latestKg}
          testID="body-goal"
        />
        <SettingRow
          {...row('startWeightKg')}
          label={t('body.settings.startShort')}
          hint={t('body.settings.startHint')}
          suggested={entries.at(-1)?.weightKg}
          testID="body-start"
        />
      </RowGroup>
      <SettingsGroup label={t('body.settings.about')}>
        <RowGroup>
          <SettingRow
            {...row('heightCm')}
            label={t('body.settings.heightShort')}
            testID="body-height"
          />
          <NavRow
            title={t('body.settings.current')}
            subtitle={latestKg ? weight(latestKg) : t('body.settings.notLogged')}
            accessibilityLabel={[t('body.settings.current'), t('body.latest.log')].join(
              t('common.listSeparator'),
            )}
            onPress={() => navigation.navigate('WeightLog')}
            testID="body-settings-current"
          />
        </RowGroup>
      </SettingsGroup>
      <Later>
        <SettingsGroup label={t('body.settings.sex')}>
          <RowGroup>
            <RowBlock>
              <Segmented
                label={t('body.settings.sex')}
                segments={(['unset', ...SEXES] as const).map((value) => ({
                  value,
                  label: t(SEX_LABELS[value]),
                }))}
                selected={settings.sex ?? 'unset'}
                onSelect={(sex) => service.setSettings({ sex: sex === 'unset' ? null : sex })}
                stretch
                testID="body-sex"
              />
              <Caption>{t('body.settings.sexHint')}</Caption>
            </RowBlock>
          </RowGroup>
        </SettingsGroup>
        <SettingsGroup label={t('body.settings.units')}>
          <RowGroup>
            {UNIT_ROWS.map(([setting, testID]) => (
              <RowBlock key={setting} style={SPREAD}>
                <AppText weight="semibold">{t(`body.settings.${setting}`)}</AppText>
                <UnitChoice setting={setting} onChosen={() => setSaved(false)} testID={testID} />
              </RowBlock>
            ))}
          </RowGroup>
        </SettingsGroup>
        <ScanSwitchCard />
        <HealthImportCard />
        <SmartScaleCard />
        <FootNote>{t('body.settings.note')}</FootNote>
      </Later>
    </Screen>
  );
};

/**
 * Each setting name is also the end of its text key, so a new row needs a text under body.settings
 * as well. The component reads this only while rendering, when the module has been evaluated, so
 * it may stand below its use.
 */
const UNIT_ROWS = [
  ['weightUnit', 'body-weight-unit'],
  ['lengthUnit', 'body-length-unit'],
] as const;
