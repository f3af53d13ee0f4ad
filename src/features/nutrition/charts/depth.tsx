import type { ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';
import { radii, useResolvedColorScheme } from '@/ui';
import { layout } from '../components/layout';
import { Drawing } from './Drawing';
import { DOT_COLUMN, drawDial, drawDots, drawRing, SHADOW_ROOM } from './depth-drawings';
import { litDots, litTicks } from './geometry';
import { DEPTH, type DepthPalette, type Glow } from './palette';

export const useDepthPalette = (): DepthPalette => DEPTH[useResolvedColorScheme()];

export const DepthCard = ({ style, ...view }: ViewProps) => {
  const { card, lift } = useDepthPalette();
  return (
    <View
      {...view}
      style={[
        { borderRadius: radii.xl, padding: 20, gap: 8, backgroundColor: card, boxShadow: lift },
        style,
      ]}
    />
  );
};

/** `scale` is below 1 on phones too narrow for three of them beside the dial. */
export const DotColumn = ({
  grams,
  glow,
  scale = 1,
}: {
  grams: number;
  glow: Glow;
  scale?: number;
}) => (
  <Drawing
    width={DOT_COLUMN.width * scale}
    height={DOT_COLUMN.height * scale}
    draw={drawDots}
    inputs={[litDots(grams), glow, scale]}
    followsReading
  />
);

type Round = { size: number; children?: ReactNode };

export const TickDial = ({ size, lit, of, children }: Round & { lit: number; of: number }) => {
  const side = size + 2 * SHADOW_ROOM;
  const inputs = [size, litTicks(lit, of), useDepthPalette()] as const;
  return (
    <Shadowed
      width={size}
      height={size}
      drawing={<Drawing width={side} height={side} draw={drawDial} inputs={inputs} />}
    >
      {children}
    </Shadowed>
  );
};

type DepthRingProps = Round & { fraction: number; glow: Glow; thickness?: number };

export const DepthRing = ({ size, fraction, glow, thickness = 12, children }: DepthRingProps) => {
  const side = size + 2 * SHADOW_ROOM;
  const inputs = [size, thickness, fraction, glow, useDepthPalette()] as const;
  return (
    <Shadowed
      width={size}
      height={size}
      drawing={<Drawing width={side} height={side} draw={drawRing} inputs={inputs} />}
    >
      {children}
    </Shadowed>
  );
};

type ShadowedProps = { width: number; height: number; drawing: ReactNode; children: ReactNode };

/** A box whose drawing reaches beyond it by `SHADOW_ROOM`, with its children in the middle. */
export const Shadowed = ({ width, height, drawing, children }: ShadowedProps) => (
  <View style={[layout.centre, { width, height, alignSelf: 'center' }]}>
    <View
      style={{
        position: 'absolute',
        top: -SHADOW_ROOM,
        start: -SHADOW_ROOM,
        pointerEvents: 'none',
      }}
    >
      {drawing}
    </View>
    <View style={layout.centre}>{children}</View>
  </View>
);
