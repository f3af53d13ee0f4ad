import { View } from 'react-native';
import { AppText } from '../../controls';
import {
  ICONS,
  Icon,
  type IconName,
  VEMU_ICONS,
  VemuIcon,
  type VemuIconName,
  VemuMark,
  ZelmoWordmark,
} from '../../icons';
import { usePalette } from '../../theme';
import type { GallerySection } from '../section';

export const section: GallerySection = {
  id: 'icons',
  title: 'Icons',
  render: () => {
    const { accentStrong, ink } = usePalette();
    return (
      <View style={{ gap: 18 }}>
        <View style={GRID}>
          {(Object.keys(ICONS) as IconName[]).map((name) => (
            <View key={name} style={CELL}>
              <Icon name={name} size={32} color={ink} />
              <AppText variant="tab" tone="muted">
                {name}
              </AppText>
            </View>
          ))}
          <Icon d="M4 12h16M12 4v16" size={32} color={accentStrong} />
        </View>
        <View style={GRID}>
          {(Object.keys(VEMU_ICONS) as VemuIconName[]).map((name) => (
            <View key={name} style={CELL}>
              <VemuIcon name={name} size={48} animate />
              <AppText variant="tab" tone="muted">
                {name}
              </AppText>
            </View>
          ))}
        </View>
        <VemuMark size={64} />
        <ZelmoWordmark height={32} label="Zelmo" />
      </View>
    );
  },
};

const GRID = { flexDirection: 'row', flexWrap: 'wrap', gap: 12 } as const;

const CELL = { alignItems: 'center', minWidth: 80, gap: 4 } as const;
