/*
 * Lets a person enter body circumferences for chosen sites, save them together as one measurement,
 * and look through or delete the earlier ones. `useMeasurementForm` holds the unsaved values; the
 * screen uses part of it for the footer and hands the rest to `Sites`, whose rows write back
 * through `hold`. The list of earlier measurements reads the same `useMeasurements` hook that the
 * form takes its starting values from. Nothing reaches the service before the save button is
 * pressed.
 */
import { memo, useRef, useState } from 'react';
import { View } from 'react-native';
import { useSaving } from '@/app/services';
import { EmptyState, ZizuSceneArt } from '@/features/companion';
import {
  AppText,
  Button,
  Card,
  Chip,
  FootNote,
  FormFooter,
  LongList,
  RowGroup,
  Screen,
  SettingsGroup,
  useFontScale,
} from '@/ui';
import { Later } from '@/ui/navigation';
import { useRemoval } from '../components/actions';
import { OptionalRow, ScalePicker } from '../components/pickers';
import { ScanRow } from '../components/ScanRow';
import { circumferenceScale, valueToSave } from '../components/scales';
import { SavedNotice, SPREAD, Title, ValueRow } from '../components/texts';
import { useBodyService, useBodySettings, useMeasurements } from '../hooks';
import { type BodyMeasurement, MEASUREMENT_SITES, type MeasurementSite } from '../records';
import { useBodyTexts } from '../useBodyTexts';

export const MeasurementsScreen = () => {
  const { t } = useBodyTexts();
  // The footer needs the outcome of the form, the rows need its inputs. What is left in `form`
  // after this line has to match `SitesProps`.
  const { measured, isSaved, errors, save, ...form } = useMeasurementForm();
  return (
    <Screen
      testID="measurements-screen"
      footer={
        <FormFooter errors={errors} stays>
          {measured.length === 0 && !isSaved && <FootNote>{t('body.measurements.none')}</FootNote>}
          <SavedNotice text={isSaved && t('body.measurements.saved')} testID="measurements-saved" />
          <Button
            label={t('body.measurements.save')}
            disabled={measured.length === 0}
            onPress={save}
            testID="measurements-save"
          />
        </FormFooter>
      }
    >
      <View style={[SPREAD, { flexWrap: 'wrap-reverse' }]}>
        <View style={{ flex: 1, flexBasis: 180 * useFontScale() }}>
          <Title title={t('body.measurements.title')} lead={t('body.measurements.intro')} />
        </View>
        <ZizuSceneArt scene="measurements" size={92} />
      </View>
      <ScanRow
        to="BodyScan"
        title="bodyScan.entry.measureWithCamera"
        testID="measurements-open-scan"
      />
      <Sites {...form} />
      <Later>
        <EarlierMeasurements />
      </Later>
    </Screen>
  );
};

/** Null for a site that was added but has no value yet: the scale's lowest is nobody's waist. */
type Pending = Partial<Record<MeasurementSite, number | null>>;

/**
 * Keeps the sites in work apart from the stored measurements. `pending` is the one source:
 * `measured` is derived from it on each render, and `save` sends just what `measured` holds at
 * that moment.
 */
const useMeasurementForm = () => {
  const service = useBodyService();
  const measurements = useMeasurements();
  const scale = circumferenceScale(useBodySettings().lengthUnit);
  const [pending, setPending] = useState<Pending>({});
  const [isSaved, setSaved] = useState(false);
  // The very `pending` object that was last stored. It is compared by identity, which works
  // because `hold` and the reset each create a new object, so the same numbers entered again still
  // count as a new form.
  const lastSaved = useRef<Pending>(null);
  const saving = useSaving();

  // Takes the first measurement in the list that has this site, which need not be the first
  // measurement overall: if the first has no value for the site, the search goes on to the next.
  // Null when none has it.
  const previous = (site: MeasurementSite) =>
    measurements.find(({ values }) => site in values)?.values[site] ?? null;
  // A number sets the site, null opens it without a value, and undefined closes it again. With
  // undefined the key stays in the object, so readers must test the value and not whether the key
  // exists. Any change also takes the saved notice away.
  const hold = (site: MeasurementSite, cm: number | null | undefined) => {
    setPending((held) => ({ ...held, [site]: cm }));
    setSaved(false);
  };
  // Sites that are closed (undefined) or untouched (null) drop out here. With one site at 80, one
  // at null and the others closed, the result is a single pair, and the save button is enabled.
  // `valueToSave` also gets the previous value of the site, not just the one from the picker.
  const measured = MEASUREMENT_SITES.flatMap((site) => {
    const cm = pending[site];
    return typeof cm === 'number' ? [[site, valueToSave(scale, cm, previous(site))] as const] : [];
  });
  const save = () => {
    // A second press can come before the form has been drawn empty.
    if (lastSaved.current === pending) return;
    // The form is emptied in the second callback, not right after the call, so the entered values
    // are still there if saving fails.
    saving.save(
      () => service.logMeasurement(Object.fromEntries(measured)),
      () => {
        // Must be set along with the reset: until the next render, `save` still closes over the
        // old `pending`, and this mark is what turns a second press away.
        lastSaved.current = pending;
        setPending({});
        setSaved(true);
      },
    );
  };
  return { scale, pending, previous, hold, measured, isSaved, errors: saving.errors, save };
};

type SitesProps = Pick<
  ReturnType<typeof useMeasurementForm>,
  'scale' | 'pending' | 'previous' | 'hold'
>;

const Sites = ({ scale, pending, previous, hold }: SitesProps) => {
  const { t } = useBodyTexts();
  return (
    <RowGroup>
      {MEASUREMENT_SITES.map((site) => {
        const name = t(`body.measurements.sites.${site}`);
        // Three states decide the row: undefined shows no picker, null shows the picker resting at
        // the scale's start with a hint to move it, and a number shows the picker at that value.
        const cm = pending[site];
        return (
          <OptionalRow
            key={site}
            label={name}
            add={{
              label: t('body.measurements.add'),
              accessibilityLabel: t('body.measurements.addA11y', { site: name }),
              // A site measured before opens at its previous value and so counts as measured at
              // once, even if the picker is not moved. A site without one opens at null and has to
              // be moved first.
              onPress: () => hold(site, previous(site)),
            }}
            remove={{
              label: t('body.measurements.remove'),
              accessibilityLabel: t('body.measurements.removeA11y', { site: name }),
              onPress: () => hold(site, undefined),
            }}
            testID={`measurement-${site}`}
          >
            {cm !== undefined && (
              <>
                <ScalePicker
                  scale={scale}
                  value={cm ?? scale.start}
                  onChange={(moved) => hold(site, moved)}
                  label={(unit) => t('body.measurements.field', { site: name, unit })}
                  testID={`measurement-${site}-picker`}
                />
                {cm === null && <FootNote>{t('body.measurements.moveHint')}</FootNote>}
              </>
            )}
          </OptionalRow>
        );
      })}
    </RowGroup>
  );
};

/**
 * The form's state lives in the screen, so each move of a picker renders the screen again. Without
 * props, `memo` keeps the list out of those renders; it still follows its own hooks.
 */
const EarlierMeasurements = memo(() => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  const measurements = useMeasurements();
  const { list, removing } = useRemoval();
  return (
    <View ref={list}>
      <SettingsGroup label={t('body.measurements.listTitle')}>
        {measurements.length > 0 ? (
          <LongList
            items={measurements}
            keyOf={({ id }) => id}
            renderItem={(measurement) => (
              <MeasurementCard
                measurement={measurement}
                onDelete={removing(() => service.deleteMeasurement(measurement.id))}
              />
            )}
            rowHeight={190}
            gap={12}
          />
        ) : (
          <Card>
            <EmptyState pose="checklist" text={t('body.measurements.empty')} />
          </Card>
        )}
      </SettingsGroup>
    </View>
  );
});

type MeasurementCardProps = { measurement: BodyMeasurement; onDelete: () => void };

/**
 * Goes through `MEASUREMENT_SITES` and not the keys of `values`, so each card lists its sites in
 * the same order as the form.
 */
const MeasurementCard = ({ measurement, onDelete }: MeasurementCardProps) => {
  const { t, day, length } = useBodyTexts();
  const { id, localDate, source, values } = measurement;
  // Also goes into the delete button's accessibility label, since the visible label is the same on
  // each card.
  const date = day(localDate);
  return (
    <Card testID={`measurement-row-${id}`} style={{ gap: 8 }}>
      <View style={SPREAD}>
        <AppText bold>{date}</AppText>
        {source === 'scan' && <Chip tone="soft" label={t('body.measurements.fromScan')} />}
      </View>
      {MEASUREMENT_SITES.map((name) => {
        const cm = values[name];
        // Compared with undefined and not tested for truth, so a stored zero would still get its
        // line.
        if (cm === undefined) return null;
        // The same two texts feed the visible row and the label around it, which lets a screen
        // reader speak site and value as one phrase.
        const line = { site: t(`body.measurements.sites.${name}`), value: length(cm) };
        return (
          <View
            key={name}
            role="img"
            aria-label={t('body.measurements.item', line)}
            testID={`measurement-value-${id}-${name}`}
          >
            <ValueRow label={line.site} value={line.value} />
          </View>
        );
      })}
      <Button
        kind="destructive"
        size="small"
        icon="trash"
        label={t('body.measurements.delete')}
        accessibilityLabel={t('body.measurements.deleteA11y', { date })}
        onPress={onDelete}
        testID={`measurement-delete-${id}`}
      />
    </Card>
  );
};
