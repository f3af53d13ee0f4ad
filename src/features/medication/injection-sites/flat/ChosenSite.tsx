/*
 * Shows the chosen injection site by name, with one button to choose again and one to confirm. It
 * keeps no state of its own: the site comes from the parent, and both buttons only call back to
 * it.
 */
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Button, Card, spacing } from '@/ui';
import type { InjectionSite } from '../../records';
import { placeLabel } from '../places';

type ChosenSiteProps = {
  site: InjectionSite;
  /** Speaks each new site. The flat picture's caption does so itself. */
  isSpoken: boolean;
  /**
   * Neither callback is given the site, so the parent has to know which one is meant.
   */
  onAgain: () => void;
  onConfirm: () => void;
};

export const ChosenSite = ({ site, isSpoken, onAgain, onConfirm }: ChosenSiteProps) => {
  const { t } = useTranslator();
  return (
    <Card tone="soft" style={CARD} testID="site-chosen">
      <View style={{ paddingHorizontal: spacing.xs }}>
        <AppText
          variant="heading"
          accessibilityRole="header"
          aria-live={isSpoken ? 'polite' : undefined}
        >
          {placeLabel(t, site)}
        </AppText>
        <AppText variant="caption">{t('medication.site3d.sentence')}</AppText>
      </View>
      <View style={BUTTONS}>
        <View style={BUTTON}>
          <Button
            kind="outline"
            label={t('medication.site3d.again')}
            onPress={onAgain}
            testID="site-again"
          />
        </View>
        <View style={BUTTON}>
          <Button
            icon="check"
            label={t('medication.site3d.confirm')}
            onPress={onConfirm}
            testID="site-confirm"
          />
        </View>
      </View>
    </Card>
  );
};

// A little over the edges of the texts above, so that both buttons have room on a small phone.
const CARD: ViewStyle = { marginHorizontal: -8, padding: 12, gap: 12 };

/**
 * Where the two buttons do not fit side by side, as with long translations, the second goes below
 * the first.
 */
const BUTTONS: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm };

/**
 * Takes a share of the free width, so a button alone on its row fills it.
 */
const BUTTON: ViewStyle = { flexGrow: 1 };
