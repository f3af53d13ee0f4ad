/*
 * Renders four cards of a scan report: the scan's basic data, the circumferences, body fat and
 * BMI. They keep no state; the session and what was computed from it arrive as props, while texts
 * and unit formatting come from useBodyTexts. A missing weight, size or estimate is put into words
 * instead of leaving a blank, so a reader can tell what was not measured and what still needs a
 * weight.
 */
import { Fragment } from 'react';
import { AppText, Card } from '@/ui';
import { BmiBar } from '../components/bmi';
import { Caption, CardTitle, ValueRow } from '../components/texts';
import { SEX_LABELS } from '../format';
import { useBodySettings } from '../hooks';
import type { BmiCategory, BodyFatSeed } from '../params';
import { confidenceLevel, type ScanSession, type ScanSite } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { type ScanComposition, sideDifference } from './composition';

type SessionProps = { session: ScanSession };

export const HeaderCard = ({ session }: SessionProps) => {
  const { t, day, length, weight } = useBodyTexts();
  // Sex is not part of a session. An old scan therefore shows the sex that is set now, next to the
  // height and weight of its own day.
  const { sex } = useBodySettings();
  const { localDate, heightCm, weightKg, qualityScore } = session;
  return (
    <Card style={ROWS} testID="composition-header">
      <CardTitle title={t('body.composition.header')} />
      <ValueRow
        label={t('body.composition.measuredOn')}
        value={day(localDate)}
        testID="composition-date"
      />
      <ValueRow
        label={t('body.composition.sex')}
        value={t(SEX_LABELS[sex ?? 'unset'])}
        testID="composition-sex"
      />
      <ValueRow label={t('body.composition.height')} value={length(heightCm)} />
      <ValueRow
        label={t('body.composition.weight')}
        value={weightKg === null ? t('body.composition.noWeight') : weight(weightKg)}
        testID="composition-weight"
      />
      <ValueRow
        label={t('body.composition.quality')}
        value={t('body.composition.qualityValue', { percent: Math.round(qualityScore * 100) })}
      />
    </Card>
  );
};

/**
 * Trunk sites get one row each; every limb gets right, left and their difference. The difference
 * comes from sideDifference, which reports 0 for sides that are nearly equal, so it need not match
 * a subtraction of the two rows above it.
 */
export const CircumferencesCard = ({ session: { circumferencesCm, confidence } }: SessionProps) => {
  const { t, length } = useBodyTexts();
  // The default turns undefined into null. It is needed for the difference row, where
  // sideDifference gives null for an unknown side and the optional chaining then makes undefined
  // of it.
  const lengthOrNone = (cm: number | null = null) =>
    cm === null ? t('body.composition.notMeasured') : length(cm);
  // A plain function and not a component, so the key sits on the ValueRow that it returns. The
  // label is passed in because limb rows say only right or left under a caption of their own.
  const row = (site: ScanSite, label: string) => {
    const cm = circumferencesCm[site];
    const value = lengthOrNone(cm);
    // Falsy for a site without a size and for a scan without confidence; the row then shows the
    // bare value. A measured site that scored 0.72 is shown with the text for medium.
    const level = cm !== null && confidence && confidenceLevel(confidence.sites[site]);
    return (
      <ValueRow
        key={site}
        label={label}
        value={
          level
            ? t('body.composition.withConfidence', {
                value,
                confidence: t(`body.composition.confidence.${level}`),
              })
            : value
        }
        testID={`composition-site-${site}`}
      />
    );
  };
  return (
    <Card style={ROWS} testID="composition-circumferences">
      <CardTitle title={t('body.composition.circumferences')} badge={t('body.fat.badge')} />
      {TRUNK_SITES.map((site) => row(site, t(`body.composition.site.${site}`)))}
      {LIMBS.map((limb) => (
        <Fragment key={limb}>
          <Caption bold tone="default" style={{ marginTop: 6 }}>
            {t(`body.composition.${limb}s`)}
          </Caption>
          {row(`${limb}Right`, t('body.composition.right'))}
          {row(`${limb}Left`, t('body.composition.left'))}
          <ValueRow
            label={t('body.composition.difference')}
            value={lengthOrNone(
              sideDifference(circumferencesCm[`${limb}Left`], circumferencesCm[`${limb}Right`])?.cm,
            )}
            testID={`composition-${limb}-difference`}
          />
        </Fragment>
      ))}
      <Caption>{t('body.composition.differenceNote')}</Caption>
      {confidence && (
        <Caption testID="composition-confidence-note">
          {t('body.composition.confidenceNote')}
        </Caption>
      )}
    </Card>
  );
};

/**
 * The method serves only to cite its source. The estimate is already in the composition, so
 * changing the method here alone would not change the numbers.
 */
type FatCardProps = SessionProps & { composition: ScanComposition; method: BodyFatSeed | null };

export const FatCard = ({ session, composition, method }: FatCardProps) => {
  const { t, weight } = useBodyTexts();
  // Exactly one of the two is set, so the branch without fat always has a reason to pick its text
  // by.
  const { fat, fatUnavailable } = composition;
  // Covers an estimate that has a percentage but no masses: the range is still shown, and each
  // mass row asks for a weight.
  const mass = (kg: number | null) =>
    kg === null
      ? t('body.composition.needsWeight')
      : t('body.composition.about', { value: weight(kg) });
  // Rounded before they are compared, so that a narrow range reads as one number: 21.6 and 22.4
  // both give 22, and the card then shows the rounded estimate instead of a range from 22 to 22.
  // The zeros only fill in when there is no fat, and that branch does not show them.
  const [low, high] = [Math.round(fat?.lowPct ?? 0), Math.round(fat?.highPct ?? 0)];
  return (
    <Card style={ROWS} testID="composition-fat">
      <CardTitle title={t('body.fat.title')} badge={t('body.fat.badge')} />
      {fat ? (
        <>
          <AppText variant="heading" testID="composition-fat-range">
            {low === high
              ? t('body.composition.fatPoint', { value: Math.round(fat.fatPct) })
              : t('body.fat.range', { low, high })}
          </AppText>
          <ValueRow
            label={t('body.composition.fatMass')}
            value={mass(fat.fatMassKg)}
            testID="composition-fat-mass"
          />
          <ValueRow
            label={t('body.composition.leanMass')}
            value={mass(fat.leanMassKg)}
            testID="composition-lean-mass"
          />
          {method && <Caption>{t('body.fat.method', { citation: method.citation })}</Caption>}
          <Caption>{t('body.composition.fatNote')}</Caption>
        </>
      ) : (
        <AppText tone="muted" testID="composition-fat-unavailable">
          {t(`body.composition.fatUnavailable.${fatUnavailable}`)}
        </AppText>
      )}
      {session.weightKg === null && <Caption>{t('body.composition.noWeightNote')}</Caption>}
    </Card>
  );
};

type BmiCardProps = SessionProps & { bmi: number | null; categories: readonly BmiCategory[] };

/**
 * The bar gets the height stored with the scan, not the one in the settings, so it stays in step
 * with the BMI of that scan when the setting changes later.
 */
export const BmiCard = ({ session, bmi, categories }: BmiCardProps) => {
  const { t, decimal } = useBodyTexts();
  return (
    <Card style={ROWS} testID="composition-bmi">
      <CardTitle title={t('body.bmi.title')} />
      {bmi === null ? (
        <AppText tone="muted">{t('body.composition.bmiNeedsWeight')}</AppText>
      ) : (
        <>
          <AppText variant="hero" testID="composition-bmi-value">
            {decimal(bmi)}
          </AppText>
          <BmiBar bmi={bmi} heightCm={session.heightCm} categories={categories} />
          <Caption>{t('body.composition.bmiAxis')}</Caption>
          <Caption>{t('body.bmi.note')}</Caption>
        </>
      )}
    </Card>
  );
};

const ROWS = { gap: 10 };

/**
 * Together with the left and right of each limb these make up the eight scan sites. A site added
 * to SITE_COLUMNS does not appear on the card until it is listed here or in LIMBS.
 */
const TRUNK_SITES = ['neck', 'chest', 'waist', 'hip'] as const;
/**
 * Stems from which keys are put together: arm gives the sites armRight and armLeft and the caption
 * key arms. Renaming one breaks all of these.
 */
const LIMBS = ['arm', 'thigh'] as const;
