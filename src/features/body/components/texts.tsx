import { View, type ViewStyle } from 'react-native';
import { isHttpsUrl, openWebPage } from '@/platform/links';
import { AppText, type AppTextProps, Badge, LinkButton, spacing, TEXT_END } from '@/ui';

export const Caption = (props: AppTextProps) => (
  <AppText variant="caption" tone="muted" {...props} />
);

export const Heading = (props: AppTextProps) => (
  <AppText variant="heading" accessibilityRole="header" {...props} />
);

/** What a screen is, and what it is for. */
export const Title = ({ title, lead }: { title: string; lead?: string }) => (
  <View style={{ gap: spacing.xs, maxWidth: '100%' }}>
    <AppText variant="title" accessibilityRole="header">
      {title}
    </AppText>
    {lead && <AppText tone="muted">{lead}</AppText>}
  </View>
);

type CardTitleProps = { title: string; badge?: string; badgeTestID?: string };

export const CardTitle = ({ title, badge, badgeTestID }: CardTitleProps) => (
  <View style={SPREAD}>
    <Caption bold accessibilityRole="header">
      {title}
    </Caption>
    {badge && <Badge label={badge} testID={badgeTestID} />}
  </View>
);

type ValueRowProps = { label: string; value: string; testID?: string };

export const ValueRow = ({ label, value, testID }: ValueRowProps) => (
  <View style={SPREAD}>
    <AppText tone="muted">{label}</AppText>
    <View style={{ marginStart: 'auto', maxWidth: '100%' }}>
      <AppText weight="semibold" style={TEXT_END} testID={testID}>
        {value}
      </AppText>
    </View>
  </View>
);

/** Stays in the page while it is empty: a screen reader announces only what changes in it. */
export const SavedNotice = ({ text, testID }: { text: string | false; testID: string }) => (
  <View aria-live="polite" style={!text && { position: 'absolute' }}>
    {text && (
      <AppText tone="primary" weight="semibold" style={{ textAlign: 'center' }} testID={testID}>
        {text}
      </AppText>
    )}
  </View>
);

/** The address came from the server: one that is not https is neither shown nor opened. */
export const SourceLink = ({ label, url, testID }: Record<'label' | 'url' | 'testID', string>) =>
  isHttpsUrl(url) && (
    <View testID={testID} style={{ marginVertical: -10 }}>
      <LinkButton label={label} onPress={() => openWebPage(url)} />
    </View>
  );

type FigureTextProps = AppTextProps & { size?: keyof typeof FIGURE_SIZES };

/** Part of a drawing, so it keeps its size when text is made larger. Texts nearby say the same. */
export const FigureText = ({ size = 'tab', style, ...rest }: FigureTextProps) => (
  <AppText variant={size} numberOfLines={1} {...rest} style={[FIGURE_SIZES[size], style]} />
);

/** One thing at each end of a line; the second moves below when large text leaves no room. */
export const SPREAD: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  justifyContent: 'space-between',
  columnGap: 12,
  rowGap: spacing.xs,
};

const FIGURE_SIZES = {
  tab: { fontSize: 11, lineHeight: 16 },
  caption: { fontSize: 13, lineHeight: 18 },
};
