/*
 * Composes a badge's art into a recorded picture and shows it on a canvas, or shows a bordered
 * circle of the same size when composing gave no frame.
 */
import { composeBadge } from '@design/companion/core';
import { useMemo } from 'react';
import { View } from 'react-native';
import { quietly } from '@/platform/quietly';
import { radii, usePalette, useResolvedColorScheme } from '@/ui';
import { Canvas, recordPicture } from '@/ui/canvas';
import type { BadgeArtSpec } from '../catalog';

export type BadgeDrawingProps = { art: BadgeArtSpec; earned: boolean; size: number };

/** Art of a newer catalog that this version cannot draw becomes a plain circle. */
export const BadgeDrawing = ({ art: { shape, icon, tone }, earned, size }: BadgeDrawingProps) => {
  const room = useResolvedColorScheme();
  const { line, primary, surface, surfaceSunken } = usePalette();
  // The list names shape, icon and tone singly, so a new art object holding the same three values
  // keeps the frame already recorded.
  const frame = useMemo(
    () =>
      quietly(() => [
        { picture: recordPicture(composeBadge({ shape, icon, tone, earned, size, room }), size) },
      ]),
    [shape, icon, tone, earned, size, room],
  );
  if (frame) return <Canvas width={size} height={size} frame={frame} />;
  // A solid border stands for an earned badge and a dashed one for a badge still to be earned.
  return (
    <View
      style={[
        { width: size, height: size, borderRadius: radii.pill, borderWidth: 2 },
        earned
          ? { borderColor: primary, backgroundColor: surfaceSunken }
          : { borderColor: line, borderStyle: 'dashed', backgroundColor: surface },
      ]}
    />
  );
};
