import { SHARE_FORMATS } from '@design/companion/core';
import { useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useDigits, useServices } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { saveBase64File } from '@/platform/share';
import {
  AppText,
  Button,
  createStyles,
  InfoNote,
  LiveArea,
  OptionGroup,
  radii,
  Screen,
  ScreenHeader,
  SettingsGroup,
  SwitchRow,
  useAppSize,
} from '@/ui';
import { Canvas, type Picture } from '@/ui/canvas';
import {
  chosenBadge,
  DEFAULT_SHARE_CHOICES,
  isDrawable,
  SHARE_CAPTIONS,
  type ShareChoices,
  type ShareExtras,
  shareableBadges,
} from '../card';
import { useShareCard, useShareExtras } from '../hooks';
import { encodeShareCardPng } from '../picture';

export const ShareScreen = () => {
  const { t } = useTranslator();
  const { share } = useServices();
  const [choices, setChoices] = useState(() => ({ ...DEFAULT_SHARE_CHOICES, ...share.toggles() }));
  const extras = useShareExtras();
  const card = useShareCard(choices, extras);
  useEffect(() => void share.sweep(), [share]);

  const choose = (change: Partial<ShareChoices>) => {
    const next = { ...choices, ...change };
    setChoices(next);
    if ('showStreak' in change || 'showBadge' in change) share.setToggles(next);
  };
  return (
    <Screen testID="share-screen">
      <View style={{ gap: 4 }}>
        <ScreenHeader title={t('share.title')} />
        <AppText tone="muted">{t('share.lead')}</AppText>
      </View>
      <Preview {...card} badgeName={chosenBadge(choices, extras)?.name} />
      <SettingsGroup label={t('share.format')}>
        <OptionGroup
          label={t('share.format')}
          options={SHARE_FORMATS.map((value) => ({ value, label: t(FORMAT_NAMES[value]) }))}
          selected={choices.format}
          onSelect={(format) => choose({ format })}
          testID="share-formats"
        />
      </SettingsGroup>
      <SettingsGroup label={t('share.caption')}>
        <OptionGroup
          label={t('share.caption')}
          options={SHARE_CAPTIONS.map((value) => ({ value, label: t(`share.captions.${value}`) }))}
          selected={choices.caption}
          onSelect={(caption) => choose({ caption })}
          testID="share-captions"
        />
      </SettingsGroup>
      <Extras choices={choices} extras={extras} onChoose={choose} />
      <InfoNote>{t('share.privacyNote')}</InfoNote>
      <ShareButton picture={card.picture} />
    </Screen>
  );
};

const FORMAT_NAMES = { portrait: 'share.formatPortrait', square: 'share.formatSquare' } as const;

type PreviewProps = ReturnType<typeof useShareCard> & { badgeName?: string };

const Preview = ({ caption, stickers, layout, picture, badgeName }: PreviewProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const styles = useStyles();
  const width = Math.max(0, Math.min(420, useAppSize().width - 72));
  const height = Math.round((layout.height * width) / layout.width);
  const frame = useMemo(() => picture && [{ picture }], [picture]);
  const extras = [
    stickers.streak && t('share.sticker.streak', { count: stickers.streak }),
    isDrawable(stickers.badge) && badgeName,
  ]
    .filter(Boolean)
    .join(t('share.listSeparator'));
  const label = [
    t('share.previewLabel', { caption }),
    extras && t('share.previewExtras', { extras }),
  ];
  return (
    <View style={styles.stage}>
      <View
        role="img"
        aria-label={shapeDigits(label.join(' ').trim(), digits)}
        testID="share-preview"
        style={[styles.preview, { width, height }]}
      >
        {frame ? (
          <Canvas width={width} height={height} frame={frame} />
        ) : (
          <AppText tone="muted">{t('share.preparing')}</AppText>
        )}
      </View>
    </View>
  );
};

type ExtrasProps = {
  choices: ShareChoices;
  extras: ShareExtras;
  onChoose: (change: Partial<ShareChoices>) => void;
};

const Extras = ({ choices, extras, onChoose }: ExtrasProps) => {
  const { t } = useTranslator();
  const badges = shareableBadges(extras.badges);
  return (
    <SettingsGroup label={t('share.extras')}>
      {extras.streak !== null && (
        <SwitchRow
          label={t('share.showStreak')}
          value={choices.showStreak}
          onValueChange={(showStreak) => onChoose({ showStreak })}
          testID="share-streak"
        />
      )}
      {badges.length > 0 && (
        <SwitchRow
          label={t('share.showBadge')}
          value={choices.showBadge}
          onValueChange={(showBadge) => onChoose({ showBadge })}
          testID="share-badge"
        />
      )}
      {choices.showBadge && badges.length > 1 && (
        <OptionGroup
          label={t('share.badgePicker')}
          options={badges.map(({ id, name }) => ({ value: id, label: name }))}
          selected={chosenBadge(choices, extras)?.id}
          onSelect={(badgeId) => onChoose({ badgeId })}
          testID="share-badges"
        />
      )}
      {extras.streak === null && badges.length === 0 && (
        <AppText variant="caption" tone="muted">
          {t('share.extrasEmpty')}
        </AppText>
      )}
    </SettingsGroup>
  );
};

/** Where the browser has no share sheet, the card is saved as a file. */
const ShareButton = ({ picture }: { picture: Picture | null }) => {
  const { t } = useTranslator();
  const { share } = useServices();
  const [state, setState] = useState<'idle' | 'busy' | 'failed'>('idle');
  // Nothing is waited for before the sheet: a browser opens it only shortly after a tap.
  const send = async () => {
    if (!picture) return;
    setState('busy');
    try {
      const png = encodeShareCardPng(picture);
      if (share.available) await share.shareImage(png, t('share.sheetTitle'));
      else saveBase64File('share-card.png', png, 'image/png');
      setState('idle');
    } catch {
      setState('failed');
    }
  };
  return (
    <>
      <LiveArea>
        {state === 'failed' && <AppText tone="danger">{t('share.failed')}</AppText>}
      </LiveArea>
      <Button
        label={t('share.share')}
        icon="share"
        busy={state === 'busy'}
        disabled={!picture}
        onPress={send}
        testID="share-send"
      />
    </>
  );
};

const useStyles = createStyles(({ primarySoft }) => ({
  stage: {
    alignItems: 'center',
    paddingVertical: 16,
    borderRadius: radii.xl,
    backgroundColor: primarySoft,
  },
  preview: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radii.md,
  },
}));
