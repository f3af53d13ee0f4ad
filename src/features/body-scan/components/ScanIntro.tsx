import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { BodySettings, LatestWeight } from '@/features/body';
import { keepNumbers } from '@/i18n';
import { AppText, Button, Card, Chip, InfoNote, ListRow, Screen, Section, SwitchRow } from '@/ui';
import { useScanTexts } from '../format';
import { BadgeCard } from './ScanMessage';

type ScanIntroProps = {
  settings: BodySettings;
  heightCm: number;
  weight: LatestWeight | null;
  isConfirmed: boolean;
  onConfirm: (isConfirmed: boolean) => void;
  voice: { isAvailable: boolean; isOn: boolean; setOn: (isOn: boolean) => void };
  onEditHeight: () => void;
  onLogWeight: () => void;
  onHowItWorks?: () => void;
  onClose: () => void;
  /** What starts the scan. */
  children: ReactNode;
};

export const ScanIntro = ({ settings, weight, voice, onHowItWorks, ...props }: ScanIntroProps) => {
  const { t, ...texts } = useScanTexts();
  const loggedWeight =
    weight &&
    t('bodyScan.inputs.weightFrom', {
      weight: texts.weight(weight.weightKg, settings),
      date: keepNumbers(texts.day(weight.localDate)),
    });
  return (
    <Screen topInset testID="bodyscan-intro">
      <View style={{ gap: 8 }}>
        <AppText variant="title" accessibilityRole="header">
          {t('bodyScan.intro.heading')}
        </AppText>
        <AppText tone="muted">{t('bodyScan.intro.body')}</AppText>
      </View>
      <Chip label={t('bodyScan.intro.experimental')} testID="bodyscan-experimental" />
      <InfoNote>{t('bodyScan.estimateNote')}</InfoNote>
      <BadgeCard icon="lock">
        <AppText variant="callout" style={{ flex: 1 }}>
          {t('bodyScan.intro.privacy')}
        </AppText>
      </BadgeCard>
      <Section title={t('bodyScan.guide.title')}>
        {BULLETS.map((bullet) => (
          <View key={bullet} style={{ flexDirection: 'row', gap: 10 }}>
            <AppText variant="callout" tone="primary" aria-hidden>
              •
            </AppText>
            <AppText variant="callout" style={{ flex: 1 }}>
              {keepNumbers(t(`bodyScan.guide.${bullet}`))}
            </AppText>
          </View>
        ))}
        {onHowItWorks && (
          <Button
            label={t('bodyScan.tutorial.open')}
            kind="ghost"
            size="small"
            icon="info"
            onPress={onHowItWorks}
            testID="bodyscan-how-it-works"
          />
        )}
      </Section>
      <ListRow
        icon="body"
        title={t('bodyScan.inputs.height')}
        subtitle={texts.length(props.heightCm, settings)}
        onPress={props.onEditHeight}
        testID="bodyscan-height"
      />
      <Card style={{ gap: 6 }}>
        <SwitchRow
          label={t('bodyScan.inputs.heightConfirm')}
          value={props.isConfirmed}
          onValueChange={props.onConfirm}
          testID="bodyscan-height-confirm"
        />
        <AppText variant="caption" tone="muted">
          {t('bodyScan.inputs.heightHint')}
        </AppText>
      </Card>
      <ListRow
        icon="weight"
        tint="warm"
        title={t('bodyScan.inputs.weight')}
        subtitle={loggedWeight ?? t('bodyScan.inputs.noWeight')}
        onPress={props.onLogWeight}
        testID="bodyscan-weight"
      />
      {!weight && (
        <AppText tone="danger" role="alert" testID="bodyscan-needs-weight">
          {t('bodyScan.inputs.weightRequired')}
        </AppText>
      )}
      {voice.isAvailable ? (
        <Card style={{ paddingVertical: 10 }}>
          <SwitchRow
            label={t('bodyScan.intro.voice')}
            value={voice.isOn}
            onValueChange={voice.setOn}
            testID="bodyscan-voice"
          />
        </Card>
      ) : (
        <AppText variant="caption" tone="muted" testID="bodyscan-voice-unavailable">
          {t('bodyScan.intro.voiceUnavailable')}
        </AppText>
      )}
      {props.children}
      <Button
        label={t('bodyScan.cancel')}
        kind="ghost"
        onPress={props.onClose}
        testID="bodyscan-cancel"
      />
    </Screen>
  );
};

const BULLETS = ['place', 'clothing', 'hair', 'light', 'wall', 'poses'] as const;
