import { View } from 'react-native';
import { METRIC_COLORS, usePalette } from '@/ui';
import type { Vessel } from '../amounts';
import type { Drink } from '../records';

export const WATER_COLOR = METRIC_COLORS.water;

export const DRINK_COLORS: Record<Drink, string> = {
  water: WATER_COLOR,
  tea: '#C98B3B',
  coffee: '#8A5A3C',
  milk: '#B9A98A',
  doogh: '#7FB8A4',
  juice: '#F0A23B',
  soda: '#E0603F',
  sparkling: '#58C1C4',
  other: '#9A9AA8',
};

export const DrinkDot = ({ drink, size = 36 }: { drink: Drink; size?: number }) => {
  const color = DRINK_COLORS[drink];
  const side = Math.round(size * 0.58);
  return (
    <View
      aria-hidden
      style={{
        alignItems: 'center',
        justifyContent: 'center',
        width: size,
        height: size,
        borderRadius: size / 2,
        backgroundColor: `${color}2E`,
        pointerEvents: 'none',
      }}
    >
      <svg viewBox="0 0 24 24" width={side} height={side} aria-hidden="true">
        <path d={GLYPHS[drink]} fill={color} fillRule="evenodd" />
      </svg>
    </View>
  );
};

export const VesselIcon = ({ kind }: { kind: Vessel }) => {
  const { primary } = usePalette();
  const { outline, content } = VESSELS[kind];
  return (
    <svg viewBox="0 0 26 30" width={26} height={30} aria-hidden="true">
      <path d={content} fill={primary} fillOpacity={0.25} />
      <path d={outline} fill="none" stroke={primary} strokeWidth={1.8} strokeLinejoin="round" />
    </svg>
  );
};

const DROP = 'M12 2c4.3 5 7 8.6 7 12.8a7 7 0 0 1-14 0C5 10.6 7.7 7 12 2z';
const MUG =
  'M4 5h12a1 1 0 0 1 1 1v1h1a4.5 4.5 0 0 1 0 9h-1a4 4 0 0 1-4 4H7a4 4 0 0 1-4-4V6a1 1 0 0 1 1-1zm13 4.2v4.6h1a2.3 2.3 0 0 0 0-4.6z';
const GLASS =
  'M5.5 3h13a.8.8 0 0 1 .8.9l-1.9 16a1.8 1.8 0 0 1-1.8 1.6H8.4a1.8 1.8 0 0 1-1.8-1.6l-1.9-16a.8.8 0 0 1 .8-.9zm1.4 1.9.4 3.3h9.4l.4-3.3z';
const BOTTLE = 'M10 1.5h4v4c0 1.8 3 2.7 3 6V20.5a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2v-9c0-3.3 3-4.2 3-6z';

const GLYPHS: Record<Drink, string> = {
  water: DROP,
  sparkling: DROP,
  tea: MUG,
  coffee: MUG,
  milk: GLASS,
  doogh: GLASS,
  juice: GLASS,
  other: GLASS,
  soda: BOTTLE,
};

const VESSELS: Record<Vessel, { outline: string; content: string }> = {
  sip: { outline: 'M7 16h12l-1.5 13h-9z', content: 'M7.8 23h10.4l-.7 6h-9z' },
  glass: { outline: 'M5.5 8h15L18 29H8z', content: 'M6.2 14h13.6L18 29H8z' },
  bottle: {
    outline: 'M11 4h4v4l3.5 4v15a2 2 0 0 1-2 2h-7a2 2 0 0 1-2-2V12L11 8z',
    content: 'M7.5 15h11v13l-1 1h-9l-1-1z',
  },
  large: {
    outline: 'M10 1h6v4l5 4.5V27a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V9.5L10 5z',
    content: 'M5 12h16v16l-1 1H6l-1-1z',
  },
};
