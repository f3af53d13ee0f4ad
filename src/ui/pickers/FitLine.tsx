import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';

/** One line in the middle, drawn smaller where it would not fit: half an amount is a wrong amount. */
export const FitLine = ({ children }: { children: ReactNode }) => {
  const room = useRef<View>(null);
  const line = useRef<View>(null);
  const [scale, setScale] = useState(1);
  const fit = () => setScale(Math.min(1, widthOf(room.current) / widthOf(line.current) || 1));
  useLayoutEffect(fit);
  return (
    <View ref={room} onLayout={fit} style={ROOM}>
      <View ref={line} onLayout={fit} style={[LINE, { transform: [{ scale }] }]}>
        {children}
      </View>
    </View>
  );
};

// Measured before any scaling.
const widthOf = (view: View | null): number => (view as unknown as HTMLElement).offsetWidth;

const ROOM: ViewStyle = { width: '100%', alignItems: 'center' };

const LINE = {
  width: 'max-content',
  flexDirection: 'row',
  alignItems: 'baseline',
  gap: 6,
} as unknown as ViewStyle;
