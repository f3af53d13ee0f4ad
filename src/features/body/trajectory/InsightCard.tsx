/*
 * Renders the state of a chart insight that the caller holds: an offer to turn on the personal
 * kind, a button to ask, the wait, or the answer. A press calls a function that came in with the
 * props, and the card changes when the next state arrives. It keeps nothing itself but a ref to
 * its heading, where focus can go.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { ZizuHeading } from '@/features/hints/components';
import { type DigitStyle, shapeDigits, useTranslator } from '@/i18n';
import { AppText, Button, Card, useFocusAfter } from '@/ui';
import { Caption } from '../components/texts';
import type { ChartInsightState } from './useChartInsight';

type InsightCardProps = {
  insight: ChartInsightState;
  digits: DigitStyle;
  onPersonalise: () => void;
};

export const InsightCard = ({ insight, digits, onPersonalise }: InsightCardProps) => {
  const { t } = useTranslator();
  // Set on the heading's wrapper, which stays mounted in every state, while what `Content` renders
  // is swapped.
  const head = useRef<View>(null);
  // The button that asked is switched off meanwhile, and gone with the answer.
  useFocusAfter(insight.state === 'asking', head, 'title');
  return (
    <Card testID="trajectory-insight">
      <View ref={head}>
        <ZizuHeading
          title={t('trajectory.insight.title')}
          isAi={insight.state === 'shown' && insight.insight.source === 'ai'}
          chipID="trajectory-insight-ai"
        />
      </View>
      <View aria-live="polite" style={{ gap: 10 }}>
        <Content insight={insight} digits={digits} onPersonalise={onPersonalise} />
      </View>
    </Card>
  );
};

/**
 * The switch has no default, so a new state needs its own case here, or nothing is returned for
 * it.
 */
const Content = ({ insight, digits, onPersonalise }: InsightCardProps) => {
  const { t } = useTranslator();
  // Used twice: for an answer whose source is 'none', where no button follows, and for a failed
  // request, where the button stays for another try.
  const nothing = (
    <AppText tone="muted" testID="trajectory-insight-none">
      {t('trajectory.insight.none')}
    </AppText>
  );
  switch (insight.state) {
    case 'off':
      return (
        <>
          <AppText tone="muted">{t('trajectory.insight.personalLead')}</AppText>
          <Button
            kind="ghost"
            size="small"
            label={t('hints.card.personal')}
            onPress={onPersonalise}
            testID="trajectory-insight-personal"
          />
        </>
      );
    case 'shown':
      // Has to come before the text is used. Of the answers that do have text, only those with the
      // source 'ai' get the mark in the heading.
      if (insight.insight.source === 'none') return nothing;
      return (
        <>
          <AppText testID="trajectory-insight-text">
            {shapeDigits(insight.insight.text, digits)}
          </AppText>
          <Caption testID="trajectory-insight-note">{t('trajectory.insight.note')}</Caption>
        </>
      );
    // Both states share one branch, so the same button stays in place and only its label and
    // `busy` change. `failed` is read in 'ready' alone.
    case 'asking':
    case 'ready':
      return (
        <>
          {insight.state === 'ready' && insight.failed ? (
            nothing
          ) : (
            <AppText tone="muted">{t('trajectory.insight.lead')}</AppText>
          )}
          <Button
            kind="secondary"
            size="small"
            label={t(
              insight.state === 'asking' ? 'trajectory.insight.asking' : 'trajectory.insight.ask',
            )}
            busy={insight.state === 'asking'}
            onPress={insight.ask}
            testID="trajectory-insight-ask"
          />
          <Caption testID="trajectory-insight-sent">{t('trajectory.insight.sent')}</Caption>
        </>
      );
  }
};
