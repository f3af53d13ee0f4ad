import { View, type ViewStyle } from 'react-native';
import { ZIZU_WELCOME } from '@/features/companion';
import { Icon, Picture, radii, usePalette, useResolvedColorScheme, VemuIcon } from '@/ui';

export const HERO_HEIGHT = 236;

/** The ground runs on under the card that covers its lower edge. */
const GROUND_HEIGHT = HERO_HEIGHT + 40;

const COLORS = {
  light: { from: '#CFF0DE', to: '#FFE2D0', glow: '#FFFFFF99', sparkle: '#FFF4D6' },
  dark: { from: '#16382B', to: '#3B2A20', glow: '#FFFFFF14', sparkle: '#FFE9B8' },
} as const;

/** Zizu at the door, for the eye only. */
export const SignInHero = () => (
  <View aria-hidden testID="sign-in-hero" style={{ height: HERO_HEIGHT, alignItems: 'center' }}>
    <Ground />
    <View style={[PROP, { top: 44, start: 18, transform: [{ rotate: '-8deg' }] }]}>
      <VemuIcon name="profile" size={72} />
    </View>
    <View style={[PROP, { top: 30, end: 16, transform: [{ rotate: '8deg' }] }]}>
      <VemuIcon name="shield" size={72} />
    </View>
    <View style={{ marginTop: 14 }}>
      <Picture source={ZIZU_WELCOME} width={(260 * 37) / 60} height={260} />
    </View>
    <CheckBadge />
  </View>
);

const Ground = () => {
  const { from, to, glow, sparkle } = COLORS[useResolvedColorScheme()];
  return (
    <View style={GROUND}>
      <svg width="100%" height={GROUND_HEIGHT} aria-hidden="true">
        <defs>
          <linearGradient
            id="sign-in-ground"
            gradientUnits="userSpaceOnUse"
            x1="0"
            y1="0"
            x2="100%"
            y2={HERO_HEIGHT}
          >
            <stop stopColor={from} />
            <stop offset="1" stopColor={to} />
          </linearGradient>
          <filter id="sign-in-blur" x="-50%" y="-50%" width="200%" height="200%">
            <feGaussianBlur stdDeviation="26" />
          </filter>
        </defs>
        <rect width="100%" height={GROUND_HEIGHT} rx="36" fill="url(#sign-in-ground)" />
        <circle cx="50%" cy={0.52 * HERO_HEIGHT} r="92" fill={glow} filter="url(#sign-in-blur)" />
        {SPARKLES.map(({ x, y, size }) => (
          <svg key={x} x={x} y={y} overflow="visible" aria-hidden="true">
            <path d={star(size)} fill={sparkle} />
          </svg>
        ))}
      </svg>
    </View>
  );
};

const CheckBadge = () => {
  const { accent } = usePalette();
  return (
    <View style={[BADGE, { backgroundColor: accent, boxShadow: `0 6px 14px ${accent}66` }]}>
      <Icon name="check" size={22} strokeWidth={3} color="#FFFFFF" />
    </View>
  );
};

const SPARKLES = [
  { x: '16%', y: 150, size: 11 },
  { x: '83%', y: 38, size: 12 },
  { x: '90%', y: 92, size: 6 },
  { x: '30%', y: 30, size: 6 },
];

/** Four points around the origin, drawn in towards it between them. */
const star = (size: number): string => {
  const waist = 0.28 * size * Math.SQRT1_2;
  return [
    `M0 ${-size}Q${waist} ${-waist} ${size} 0`,
    `Q${waist} ${waist} 0 ${size}`,
    `Q${-waist} ${waist} ${-size} 0`,
    `Q${-waist} ${-waist} 0 ${-size}Z`,
  ].join('');
};

const GROUND: ViewStyle = { position: 'absolute', top: 0, start: 0, end: 0, height: GROUND_HEIGHT };

const PROP: ViewStyle = { position: 'absolute' };

const BADGE: ViewStyle = {
  position: 'absolute',
  top: 128,
  end: 34,
  alignItems: 'center',
  justifyContent: 'center',
  width: 44,
  height: 44,
  borderRadius: radii.pill,
};
