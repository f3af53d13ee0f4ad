import { bodyFatEstimate } from '@native/gelto-core-rn';
import { AppText, Card } from '@/ui';
import { BmiCategoryChip, useBmiBands } from '../components/bmi';
import { Caption, CardTitle, SourceLink, ValueRow } from '../components/texts';
import { useBodySeed, useBodySettings, useLatestWeight, useMeasurements } from '../hooks';
import { type BodySeed, neededSites } from '../params';
import { bmiOf } from '../report/composition';
import { useBodyTexts } from '../useBodyTexts';

export const BmiCard = () => {
  const { t } = useBodyTexts();
  const seed = useBodySeed();
  const latest = useLatestWeight();
  const { heightCm } = useBodySettings();
  if (!latest) return null;
  const bmi = bmiOf(latest.weightKg, heightCm);
  return (
    <Card style={{ gap: 10 }} testID="body-bmi">
      <CardTitle title={t('body.bmi.title')} />
      {bmi !== null && heightCm && <Bmi {...{ bmi, heightCm, seed }} />}
      {bmi === null && (
        <AppText tone="muted" testID={`body-bmi-${heightCm ? 'unavailable' : 'needs-height'}`}>
          {t(heightCm ? 'body.bmi.unavailable' : 'body.bmi.needsHeight')}
        </AppText>
      )}
    </Card>
  );
};

/** From the newest tape measurement that has all the sites which the method needs. */
export const BodyFatCard = () => {
  const { t } = useBodyTexts();
  const seed = useBodySeed();
  const latest = useLatestWeight();
  const { heightCm, sex } = useBodySettings();
  const sites = neededSites(sex);
  const measured = useMeasurements().find(({ values }) => sites.every((site) => site in values));
  const { waist: waistCm, neck: neckCm, hip: hipCm = null } = measured?.values ?? {};
  if (!seed?.bodyFat || !heightCm || !sex || !waistCm || !neckCm) return null;
  const weightKg = latest?.weightKg ?? null;
  const result = bodyFatEstimate(sex, heightCm, { waistCm, neckCm, hipCm }, weightKg, seed.bodyFat);
  return (
    <Card style={{ gap: 10 }} testID="body-fat">
      <CardTitle
        title={t('body.fat.title')}
        badge={t('body.fat.badge')}
        badgeTestID="body-fat-badge"
      />
      {result.ok ? (
        <AppText variant="heading" testID="body-fat-range">
          {t('body.fat.range', {
            low: Math.round(result.value.lowPct),
            high: Math.round(result.value.highPct),
          })}
        </AppText>
      ) : (
        <AppText tone="muted" testID="body-fat-unavailable">
          {t('body.fat.unavailable')}
        </AppText>
      )}
      <Caption>{t('body.fat.method', { citation: seed.bodyFat.citation })}</Caption>
      <Caption>{t('body.fat.clinician')}</Caption>
      <SourceLink label={t('body.fat.sources')} url={seed.sourceUrl} testID="body-fat-sources" />
    </Card>
  );
};

type BmiProps = { bmi: number; heightCm: number; seed: BodySeed | null };

const Bmi = ({ bmi, heightCm, seed }: BmiProps) => {
  const { t, category, decimal, length } = useBodyTexts();
  const band = useBmiBands(seed?.bmiCategories ?? [], bmi).find(({ isCurrent }) => isCurrent);
  return (
    <>
      <AppText variant="hero" testID="body-bmi-value">
        {decimal(bmi)}
      </AppText>
      {band && (
        <BmiCategoryChip
          color={band.color}
          label={t('body.bmi.category', { label: category(band) })}
          testID="body-bmi-category"
        />
      )}
      <ValueRow label={t('body.composition.height')} value={length(heightCm)} />
      <Caption>{t('body.bmi.note')}</Caption>
      {seed && (
        <SourceLink label={t('body.bmi.sources')} url={seed.sourceUrl} testID="body-bmi-sources" />
      )}
    </>
  );
};
