/*
 * Shows a finished weigh-in with its weight and, when the frame has an impedance, a body
 * composition worked out from it on the spot. The frame comes from the props, while sex and height
 * are read from the settings, so a missing one can be filled in without weighing again. Below
 * follow the ways on: a manual reading, leaving, and the trends.
 */
import { View } from 'react-native';
import { AppText, Button, Card, Row } from '@/ui';
import { goBackOrHome, useNavigation } from '@/ui/navigation';
import { Caption, CardTitle, Heading } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { SEX_LABELS } from '../format';
import { useBodyService, useBodySettings } from '../hooks';
import type { BiaSeed } from '../params';
import { SEXES } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { whyNoImpedance } from './cards';
import type { ScaleFrame } from './decoder';
import { estimateComposition } from './estimates';

type SavedCardProps = { frame: ScaleFrame; already: boolean; bia: BiaSeed | null };

export const SavedCard = ({ frame, already, bia }: SavedCardProps) => {
  const { t, weight } = useBodyTexts();
  const navigation = useNavigation();
  // A null impedance comes from a scale that sends weight alone or from a measurement that did not
  // arrive; whyNoImpedance picks the text by the model.
  const { weightKg, impedanceOhm } = frame;
  return (
    <>
      <Card testID="scale-saved">
        <Heading>{t(already ? 'body.miScale.already' : 'body.miScale.saved')}</Heading>
        <AppText variant="hero">{weight(weightKg)}</AppText>
        {impedanceOhm === null ? (
          <AppText tone="muted">{t(whyNoImpedance(frame))}</AppText>
        ) : (
          <View style={{ gap: 8 }} testID="scale-estimate">
            <CardTitle title={t('body.miScale.composition')} />
            <Estimate bia={bia} weightKg={weightKg} impedanceOhm={impedanceOhm} />
          </View>
        )}
      </Card>
      <View style={{ gap: 12 }}>
        <WayButton
          to="ScaleReading"
          label="body.miScale.manual"
          icon="plus"
          testID="scale-manual"
        />
        <Button
          label={t('body.miScale.done')}
          onPress={() => goBackOrHome(navigation)}
          testID="scale-done"
        />
        <WayButton
          to="BodyTrends"
          label="body.miScale.seeTrends"
          kind="ghost"
          testID="scale-see-trends"
        />
      </View>
    </>
  );
};

/**
 * weightKg and impedanceOhm bear the names that estimateComposition reads, since Estimate spreads
 * them into its argument.
 */
type EstimateProps = { bia: BiaSeed | null; weightKg: number; impedanceOhm: number };

/** The estimate, or the first thing that it lacks with the way to add it. */
const Estimate = ({ bia, ...weighed }: EstimateProps) => {
  const { t, metric, weight } = useBodyTexts();
  const service = useBodyService();
  const { heightCm, sex } = useBodySettings();
  // Comes before the questions about the person, whose answers would be of no use without
  // coefficients.
  if (!bia) return <AppText tone="muted">{t('body.miScale.unavailable')}</AppText>;
  // The coefficients are kept per sex, so none can be chosen yet. A press stores the answer as a
  // setting, not for this estimate alone.
  if (sex === null) {
    return (
      <>
        <AppText tone="muted">{t('body.miScale.needsSex')}</AppText>
        <Row>
          {SEXES.map((choice) => (
            <Button
              key={choice}
              kind="secondary"
              size="small"
              label={t(SEX_LABELS[choice])}
              onPress={() => service.setSettings({ sex: choice })}
              testID={`scale-sex-${choice}`}
            />
          ))}
        </Row>
      </>
    );
  }
  // Height enters squared over the impedance: 170 cm and 500 ohm give 28900 / 500 = 57.8, which a
  // coefficient then multiplies.
  if (heightCm === null) {
    return (
      <>
        <AppText tone="muted">{t('body.miScale.needsHeight')}</AppText>
        <WayButton
          to="BodySettings"
          label="body.miScale.addHeight"
          size="small"
          testID="scale-add-height"
        />
      </>
    );
  }
  // Null when lean mass or water is not above zero and below the weight: at 72.5 kg, a lean mass
  // of 73 kg gives no estimate.
  const estimate = estimateComposition(bia, { sex, heightCm, ...weighed });
  if (!estimate) return <AppText tone="muted">{t('body.miScale.noEstimate')}</AppText>;
  // Fat is what lean mass leaves: 58 kg of 72.5 kg gives 14.5 / 72.5 = 20 %. Each finished line
  // also serves as its React key.
  const lines = [
    t('body.miScale.lean', { value: weight(estimate.leanKg) }),
    t('body.miScale.fat', { value: metric('body_fat_pct', estimate.bodyFatPct) }),
    t('body.miScale.water', {
      value: weight(estimate.waterKg),
      percent: metric('water_pct', estimate.waterPct),
    }),
  ];
  return (
    <>
      {lines.map((line) => (
        <AppText key={line} weight="semibold">
          {line}
        </AppText>
      ))}
      <Caption>{t('body.miScale.estimateNote')}</Caption>
    </>
  );
};
