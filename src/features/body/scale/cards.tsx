/*
 * Draws the stages of a weigh-in as cards: instructions, trouble, listening, and the result to
 * confirm. The cards keep no weigh-in state of their own; they read it from the props and hand
 * presses back through callbacks or the weighIn object. Settings and the latest weight come from
 * hooks and decide on hints and warnings. The one local state is the delay of the waiting hint.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { bidiIsolate, type PlainKey } from '@/i18n';
import { realTimers } from '@/platform/time';
import { AppText, Button, Card, Errors, VemuIcon } from '@/ui';
import { Caption, Heading } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { shortScaleId } from '../format';
import { useBodySettings, useLatestWeight } from '../hooks';
import { WEIGHT_MIN_KG } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { looksLikeSomeoneElse, type ScaleFrame, sendsBodyMeasurement } from './decoder';
import type { Listening, WeighIn } from './weigh-in';

/**
 * The profile hint appears while either value is missing, because an estimate needs both; the
 * steps are shown either way.
 */
export const StepsCard = () => {
  const { t, decimal } = useBodyTexts();
  const { heightCm, sex } = useBodySettings();
  return (
    <Card style={{ gap: 10 }}>
      <Heading>{t('body.miScale.steps.title')}</Heading>
      {([1, 2, 3, 4, 5, 6] as const).map((step) => (
        <Point key={step} mark={decimal(step)} text={t(`body.miScale.steps.${step}`)} />
      ))}
      {(heightCm === null || sex === null) && (
        <>
          <Caption>{t('body.miScale.profileMissing')}</Caption>
          <WayButton
            to="BodySettings"
            label="body.miScale.openProfile"
            size="small"
            testID="scale-open-profile"
          />
        </>
      )}
    </Card>
  );
};

export const HelpCard = () => {
  const { t } = useBodyTexts();
  return (
    <Card style={{ gap: 10 }}>
      <Heading>{t('body.miScale.help.title')}</Heading>
      {([1, 2, 3, 4, 5] as const).map((point) => (
        <Point key={point} mark="•" text={t(`body.miScale.help.${point}`)} />
      ))}
    </Card>
  );
};

type ProblemCardProps = {
  /**
   * Each value is also the end of a text key and of a testID, so a new one needs its own text.
   */
  problem: 'denied' | 'off' | 'unsupported' | 'timeout';
  onTryAgain: () => void;
};

/**
 * An unsupported phone gets no button, as another try would meet the same obstacle.
 */
export const ProblemCard = ({ problem, onTryAgain }: ProblemCardProps) => {
  const { t } = useBodyTexts();
  return (
    <Card tone="warm" testID={`scale-${problem}`}>
      <AppText role="alert">{t(`body.miScale.${problem}`)}</AppText>
      {problem !== 'unsupported' && (
        <Button label={t('body.miScale.tryAgain')} onPress={onTryAgain} testID="scale-try-again" />
      )}
    </Card>
  );
};

export const ListeningCard = ({ state, onAccept }: { state: Listening; onAccept: () => void }) => {
  const { t, weight } = useBodyTexts();
  const { candidate, live, held } = state;
  const status = () => {
    // A scale that is not accepted yet goes first, since the person must decide on it before its
    // weight counts. The id is isolated so that its characters keep their order within a
    // right-to-left sentence.
    if (candidate !== null) {
      return t('body.miScale.found', { id: bidiIsolate(shortScaleId(candidate)) });
    }
    // Tested before live, so that a settled 72.5 kg asks the person to stay on even if a live
    // weight is set as well.
    if (held) return t('body.miScale.holding', { weight: weight(held.weightKg) });
    if (live) return t('body.miScale.weighing', { weight: weight(live.weightKg) });
    return t('body.miScale.waiting');
  };
  return (
    <Card testID="scale-listening">
      <View aria-live="polite" style={{ alignItems: 'center', gap: 10 }}>
        <VemuIcon name="weight" size={96} animate />
        <Heading style={CENTRED} testID="scale-status">
          {status()}
        </Heading>
        {candidate === null && held && (
          <Caption style={CENTRED}>{t('body.miScale.holdingHint')}</Caption>
        )}
        {candidate === null && !held && !live && <WaitingHint />}
      </View>
      {candidate !== null && (
        <Button label={t('body.miScale.useThis')} onPress={onAccept} testID="scale-use" />
      )}
    </Card>
  );
};

/** Sooner, it would call somebody off the scale whose body measurement is about to arrive. */
const WAITING_HINT_MS = 6000;

/** A scale tells a weight only when it changes: not that of somebody who stood on it before it was picked. */
const WaitingHint = () => {
  const { t } = useBodyTexts();
  const [isDue, setDue] = useState(false);
  // The hint is mounted while there is no candidate, live or held weight. Any of these unmounts
  // it, and a later return to waiting counts the full 6 seconds again.
  useEffect(() => {
    const timer = realTimers.set(() => setDue(true), WAITING_HINT_MS);
    // Without this, the timer of a hint that is gone would still fire.
    return () => realTimers.clear(timer);
  }, []);
  return isDue && <Caption style={CENTRED}>{t('body.miScale.waitingHint')}</Caption>;
};

type ResultCardProps = { frame: ScaleFrame; saveFailed: boolean; weighIn: WeighIn };

export const ResultCard = ({ frame, saveFailed, weighIn }: ResultCardProps) => {
  const { t, weight } = useBodyTexts();
  // Null when no earlier weight is known; the comparison is then left out.
  const lastKg = useLatestWeight()?.weightKg ?? null;
  const { weightKg, impedanceOhm } = frame;
  // A scale weighs from 2 kg on: a child, a cat or a suitcase.
  const isTooLight = weightKg < WEIGHT_MIN_KG;
  // Too light goes first because it also disables saving. The other warning leaves the choice
  // open: after 60 kg, a weight of 66 kg passes and 66.1 kg warns, as the difference must exceed a
  // tenth. With neither, the value is false and no alert is drawn.
  const warning = isTooLight
    ? t('body.miScale.tooLight', { min: weight(WEIGHT_MIN_KG) })
    : lastKg !== null &&
      looksLikeSomeoneElse(weightKg, lastKg) &&
      t('body.miScale.someoneElse', { last: weight(lastKg) });
  // Weighing again is offered when the impedance is missing although the model sends one; with a
  // scale that sends weight alone, another try would bring nothing new.
  return (
    <Card testID="scale-result">
      <Heading variant="title">{t('body.miScale.result', { weight: weight(weightKg) })}</Heading>
      <AppText tone="muted">
        {t(impedanceOhm === null ? whyNoImpedance(frame) : 'body.miScale.withImpedance')}
      </AppText>
      {warning && (
        <AppText role="alert" tone="warm" weight="semibold" testID="scale-warning">
          {warning}
        </AppText>
      )}
      <Errors keys={saveFailed ? ['errors.notSaved'] : []} />
      <Button
        label={t('body.miScale.itsMe')}
        disabled={isTooLight}
        onPress={weighIn.save}
        testID="scale-its-me"
      />
      {impedanceOhm === null && sendsBodyMeasurement(frame) && (
        <Button
          kind="secondary"
          label={t('body.miScale.weighAgain')}
          onPress={weighIn.weighAgain}
          testID="scale-weigh-again"
        />
      )}
      <Button
        kind="ghost"
        label={t('body.miScale.notMe')}
        onPress={weighIn.notMe}
        testID="scale-not-me"
      />
    </Card>
  );
};

/**
 * Goes by the model and does not look at the impedance, so callers first check that it is null.
 */
export const whyNoImpedance = (frame: ScaleFrame): PlainKey =>
  sendsBodyMeasurement(frame) ? 'body.miScale.noBodyMeasurement' : 'body.miScale.weightOnly';

/**
 * The least width lines up the texts behind narrow marks, and flex lets a long text wrap beside
 * its mark.
 */
const Point = ({ mark, text }: { mark: string; text: string }) => (
  <View style={{ flexDirection: 'row', gap: 10 }}>
    <AppText variant="callout" tone="primary" weight="extrabold" style={{ minWidth: 12 }}>
      {mark}
    </AppText>
    <AppText variant="callout" style={{ flex: 1 }}>
      {text}
    </AppText>
  </View>
);

/**
 * The const assertion keeps the literal type 'center'; a plain string would not fit textAlign.
 */
const CENTRED = { textAlign: 'center' } as const;
