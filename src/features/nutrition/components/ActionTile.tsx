import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { AppText, Icon, radii, spacing, Touchable, usePalette } from '@/ui';
import type { Glyph } from './glyphs';
import { layout } from './layout';

type ActionTileProps = {
  icon: Glyph;
  label: string;
  onPress: () => void;
  /** "hero" stands on a card of the primary colour. */
  look?: 'hero' | 'plain';
};

export const ActionTile = ({ icon, label, onPress, look = 'hero' }: ActionTileProps) => {
  const { inkInverse, primary, primaryInk, primarySoft, surface } = usePalette();
  const [ground, disc, ink] =
    look === 'hero'
      ? [`${inkInverse}1A`, inkInverse, inkInverse]
      : [primarySoft, surface, primaryInk];
  return (
    <Touchable
      label={label}
      onPress={onPress}
      style={(pressed) => [
        layout.grow,
        layout.centre,
        TILE,
        { backgroundColor: ground, opacity: pressed ? 0.8 : 1 },
      ]}
    >
      <View
        style={[
          layout.centre,
          { width: 40, height: 40, borderRadius: radii.pill, backgroundColor: disc },
        ]}
      >
        <Icon {...icon} size={20} strokeWidth={1.9} color={primary} />
      </View>
      <AppText
        variant="caption"
        bold
        numberOfLines={2}
        style={[layout.centredText, { color: ink }]}
      >
        {label}
      </AppText>
    </Touchable>
  );
};

export const Tiles = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: spacing.sm }}>{children}</View>
);

const TILE: ViewStyle = { minHeight: 88, gap: 6, padding: 8, borderRadius: 18 };
