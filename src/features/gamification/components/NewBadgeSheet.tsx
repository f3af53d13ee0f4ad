/*
 * Presents new badges in a bottom sheet, with one button to see them all and one to close. The
 * caller owns the open state: the sheet is visible exactly while the list has entries, and both
 * buttons just call back. A local copy of the list feeds the title and the rows.
 */
import { useState } from 'react';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { useTranslator } from '@/i18n';
import {
  AppText,
  BottomSheet,
  Button,
  Chip,
  radii,
  SCROLLED_BY_KEYS,
  usePalette,
  useReducedMotion,
} from '@/ui';
import type { BadgeRecord } from '../catalog';
import { BadgeRow } from './BadgeRow';
import { ConfettiOverlay } from './ConfettiOverlay';

type Props = { badges: readonly BadgeRecord[]; onClose: () => void; onSeeBadges: () => void };

/** Open while there are badges. */
export const NewBadgeSheet = ({ badges, onClose, onSeeBadges }: Props) => {
  const { t } = useTranslator();
  const { confetti } = usePreferences();
  const { lineStrong } = usePalette();
  // Reduced motion swaps the confetti for a chip with a text. The overlay also needs the
  // preference and an open sheet, so the confetti is taken away as soon as closing begins, even in
  // mid-flight.
  const isStill = useReducedMotion();
  const isOpen = badges.length > 0;
  // On its way out it still shows what it was opened for.
  const [shown, setShown] = useState(badges);
  // React renders again at once when state is set during render, and the second pass finds the
  // same array and stops. An empty list is not copied: when two badges give way to none, shown
  // keeps the two, and the title still counts 2.
  if (isOpen && shown !== badges) setShown(badges);
  const count = shown.length;
  const title = t('gamification.celebrate.title', { count });
  return (
    <BottomSheet
      visible={isOpen}
      onClose={onClose}
      label={title}
      closeLabel={t('gamification.celebrate.close', { count })}
      overlay={isOpen && confetti && !isStill && <ConfettiOverlay />}
    >
      <View style={[GRABBER, { backgroundColor: lineStrong }]} />
      <ScrollView testID="new-badges" contentContainerStyle={CONTENT} {...SCROLLED_BY_KEYS}>
        {isStill && <Chip tone="soft" label={t('gamification.celebrate.sticker')} />}
        <View style={{ gap: 4 }}>
          <AppText variant="title" accessibilityRole="header" aria-live="polite">
            {title}
          </AppText>
          <AppText tone="muted">{t('gamification.celebrate.body')}</AppText>
        </View>
        {shown.map((badge) => (
          <BadgeRow key={badge.id} badge={badge} />
        ))}
      </ScrollView>
      <View style={BUTTONS}>
        <Button
          kind="secondary"
          label={t('gamification.celebrate.see')}
          onPress={onSeeBadges}
          testID="new-badges-see"
        />
        <Button
          label={t('gamification.celebrate.close', { count })}
          onPress={onClose}
          testID="new-badges-close"
        />
      </View>
    </BottomSheet>
  );
};

/**
 * Placed absolutely, so it takes no room from the content below it.
 */
const GRABBER: ViewStyle = {
  position: 'absolute',
  top: 10,
  alignSelf: 'center',
  width: 40,
  height: 4,
  borderRadius: radii.pill,
};

const CONTENT: ViewStyle = { gap: 14, paddingTop: 4, paddingHorizontal: 20 };

const BUTTONS: ViewStyle = { gap: 10, paddingHorizontal: 20, paddingBottom: 8 };
