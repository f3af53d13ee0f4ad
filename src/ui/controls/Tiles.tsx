import { useId } from 'react';
import { Image, type ImageSourcePropType, View, type ViewStyle } from 'react-native';
import { Icon, type IconName, type VemuIconName } from '../icons';
import { radii, type TintName, tints, usePalette, useResolvedColorScheme } from '../theme';
import { webStyle } from '../web';
import { AppText } from './AppText';
import { type BadgeTint, IconBadge } from './IconBadge';
import { Touchable } from './Touchable';

export type ToolTileProps = {
  title: string;
  icon: IconName;
  art?: VemuIconName;
  tint?: BadgeTint;
  onPress: () => void;
  testID?: string;
};

/** For rows of three that wrap. */
export const ToolTile = ({ title, icon, art, tint, onPress, testID }: ToolTileProps) => {
  const { line, surface, surfaceSunken } = usePalette();
  return (
    <Touchable
      label={title}
      onPress={onPress}
      testID={testID}
      style={(pressed) => [
        TOOL,
        { borderColor: line, backgroundColor: pressed ? surfaceSunken : surface },
      ]}
    >
      <IconBadge icon={icon} art={art} tint={tint} size={40} />
      <AppText variant="caption" weight="bold" numberOfLines={2} style={CENTRED}>
        {title}
      </AppText>
    </Touchable>
  );
};

export type ArtTileProps = {
  title: string;
  subtitle?: string;
  tint: TintName;
  image: ImageSourcePropType;
  onPress: () => void;
  testID?: string;
};

export const ArtTile = ({ title, subtitle, tint, image, onPress, testID }: ArtTileProps) => {
  const { ground, ink, line } = tints[useResolvedColorScheme()][tint];
  const hintId = useId();
  return (
    <Touchable
      label={title}
      describedBy={subtitle ? hintId : undefined}
      onPress={onPress}
      testID={testID}
      style={(pressed) => [
        ART,
        { borderColor: line, backgroundColor: ground },
        pressed && { transform: [{ scale: 0.98 }] },
      ]}
    >
      <View aria-hidden style={{ alignSelf: 'center', marginBottom: 6 - ART_GAP }}>
        <Image source={image} resizeMode="contain" style={{ width: 84, height: 84 }} />
      </View>
      <AppText variant="heading" style={{ color: ink }}>
        {title}
      </AppText>
      {subtitle && (
        <AppText id={hintId} variant="caption" tone="muted" numberOfLines={2}>
          {subtitle}
        </AppText>
      )}
      <View style={{ marginTop: 'auto', paddingTop: 8, borderTopWidth: 1, borderTopColor: line }}>
        <Icon name="chevronForward" size={20} color={ink} />
      </View>
    </Touchable>
  );
};

const TOOL: ViewStyle = {
  flexBasis: '30%',
  flexGrow: 1,
  alignItems: 'center',
  gap: 6,
  minHeight: 96,
  // From the top, so that the icons of a row stand level whatever the length of their titles.
  paddingVertical: 14,
  paddingHorizontal: 10,
  borderWidth: 1,
  borderRadius: radii.lg,
};

// Browsers centre a cut line before they add its dots, which then need room beside it.
const CENTRED = webStyle({
  textAlign: 'center',
  overflowX: 'visible',
  overflowY: 'clip',
});

const ART_GAP = 4;

const ART: ViewStyle = {
  flex: 1,
  alignItems: 'stretch',
  gap: ART_GAP,
  minHeight: 200,
  padding: 16,
  borderWidth: 1,
  borderRadius: radii.lg,
};
