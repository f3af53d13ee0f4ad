/*
 * Lists the catalog's records with the source address and the review state of each. An https
 * address makes the whole row a link that opens the web page; any other address gets the same
 * content in a plain row. Rows draw their own dividers, and an empty catalog shows a line of text
 * instead.
 */
import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { bidiIsolate, shapeDigits, type Translator, useTranslator } from '@/i18n';
import { isHttpsUrl, openWebPage } from '@/platform/links';
import {
  AppText,
  Card,
  edgeLine,
  Icon,
  InfoNote,
  radii,
  Screen,
  Touchable,
  usePalette,
  webStyle,
} from '@/ui';
import type { CatalogRecord } from '../catalog';
import { useCatalog } from '../hooks';

/** Where the figures of the estimated level come from. */
export const MedicationSourcesScreen = () => {
  const { t } = useTranslator();
  const { surfaceSunken } = usePalette();
  const { records } = useCatalog();
  return (
    <Screen testID="medication-sources">
      <View style={{ gap: 4 }}>
        <AppText variant="title" accessibilityRole="header">
          {t('medication.sources.title')}
        </AppText>
        <AppText tone="muted">{t('medication.sources.lead')}</AppText>
      </View>
      <Card style={PANEL}>
        <View style={[LEAD, { backgroundColor: surfaceSunken }]}>
          <AppText variant="caption">{t('medication.sources.body')}</AppText>
        </View>
        {records.length === 0 && (
          <AppText tone="muted" style={{ padding: 12 }}>
            {t('medication.sources.empty')}
          </AppText>
        )}
        {records.map((record, index) => (
          <SourceRow key={record.id} record={record} isLast={index === records.length - 1} />
        ))}
      </Card>
      <InfoNote>{t('medication.sources.disclaimer')}</InfoNote>
    </Screen>
  );
};

const SourceRow = ({ record, isLast }: { record: CatalogRecord; isLast: boolean }) => {
  const { t, language } = useTranslator();
  const digits = useDigits();
  // One id per row, tying the review line to its link as a description. The link's label names
  // only the medication, so the review state would otherwise not be read with it.
  const reviewId = useId();
  const { inkMuted, line } = usePalette();
  const { sourceUrl, names } = record;
  // The catalog comes from outside: an address of another kind is shown, never opened.
  const isSafe = isHttpsUrl(sourceUrl);
  // The last row has no divider, as the card's own edge follows it.
  const edge = isLast ? undefined : edgeLine('bottom', line);
  // Shared by both kinds of row, so they differ only in the arrow and the press. The address is
  // displayed with invisible break points: `host/a/b` may wrap after `host/` and after `a/`, while
  // the slashes right after the colon stay together. The link opens the untouched `sourceUrl`.
  // Isolation keeps address and date in their own direction inside right-to-left text.
  const content = (
    <>
      <View style={{ flex: 1, gap: 2 }}>
        <AppText bold>{names[language]}</AppText>
        <AppText variant="caption" bold tone="accent" style={LINK}>
          {bidiIsolate(breakable(sourceUrl))}
        </AppText>
        <AppText id={reviewId} variant="caption" tone="muted">
          {reviewLine(record, bidiIsolate(shapeDigits(record.reviewedAt, digits)), t)}
        </AppText>
      </View>
      {isSafe && <Icon name="chevronForward" size={20} color={inkMuted} />}
    </>
  );
  // Without a link role, a press handler or the arrow, nothing suggests that this row can be
  // opened.
  if (!isSafe) return <View style={[ROW, edge]}>{content}</View>;
  return (
    <Touchable
      role="link"
      label={t('medication.sources.open', { name: names[language] })}
      describedBy={reviewId}
      onPress={() => openWebPage(sourceUrl)}
      focusInside
      testID={`source-${record.id}`}
      style={(pressed) => [ROW, edge, pressed && { opacity: 0.7 }]}
    >
      {content}
    </Touchable>
  );
};

/** An address has no blanks: its lines may end behind each part of the path. */
const breakable = (url: string): string => url.replace(/([^/:])\//g, '$1/\u200B');

/**
 * A reviewer field containing "pending", in upper or lower case, gives the pending text without a
 * name; whatever else it holds is printed as the reviewer. The date arrives already shaped and
 * isolated for display.
 */
const reviewLine = ({ reviewedBy }: CatalogRecord, date: string, t: Translator): string =>
  /pending/i.test(reviewedBy)
    ? t('medication.sources.pending', { date })
    : t('medication.sources.reviewed', { reviewer: reviewedBy, date });

const PANEL: ViewStyle = { gap: 0, padding: 8 };

const LEAD: ViewStyle = { padding: 12, borderRadius: radii.md };

/**
 * Used by the link and the plain row alike, so they line up. The panel has no gap, so the space
 * between rows comes from this padding.
 */
const ROW: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  paddingHorizontal: 12,
  paddingVertical: 14,
};

// A part can still be longer than a line.
const LINK = webStyle({ overflowWrap: 'anywhere' });
