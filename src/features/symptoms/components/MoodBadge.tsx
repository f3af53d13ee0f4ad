/*
 * Sets a mood's face on a soft round plate, 4 narrower than the plate, so that a rim of 2 stays
 * free on either side.
 */
import { View, type ViewStyle } from 'react-native';
import { radii, usePalette } from '@/ui';
import type { Mood } from '../records';
import { MoodFace } from './MoodFace';

type MoodBadgeProps = { mood: Mood; size?: number; isRinged?: boolean };

export const MoodBadge = ({ mood, size = 48, isRinged = false }: MoodBadgeProps) => {
  // The ring is a shadow of spread alone, outside the plate, so turning it on moves nothing in the
  // layout.
  const { primary, primarySoft } = usePalette();
  return (
    <View
      style={[
        PLATE,
        { width: size, height: size, backgroundColor: primarySoft },
        isRinged && { boxShadow: `0 0 0 2.5px ${primary}` },
      ]}
    >
      <MoodFace mood={mood} size={size - 4} />
    </View>
  );
};

const PLATE: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: radii.pill,
};
