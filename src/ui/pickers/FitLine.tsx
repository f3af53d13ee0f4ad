import { type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useLayoutDirection } from '../hooks';
import { elementOf, webStyle } from '../web';

type FitLineProps = { align?: 'start' | 'center'; children: ReactNode };

/** One line, drawn smaller where it would not fit: half an amount is a wrong amount. */
export const FitLine = ({ align = 'center', children }: FitLineProps) => {
  const startsRight = useLayoutDirection() === 'rtl';
  const room = useRef<View>(null);
  const line = useRef<View>(null);
  const [scale, setScale] = useState(1);
  const fit = () => setScale(Math.min(1, widthOf(room) / widthOf(line) || 1));
  useLayoutEffect(fit);
  return (
    <View ref={room} onLayout={fit} style={[ROOM, ALIGN[align]]}>
      <View
        ref={line}
        onLayout={fit}
        style={[
          LINE,
          align === 'start' && { transformOrigin: startsRight ? 'right' : 'left' },
          { transform: [{ scale }] },
        ]}
      >
        {children}
      </View>
    </View>
  );
};

// Measured before any scaling.
const widthOf = (view: RefObject<View | null>): number => elementOf(view)?.offsetWidth ?? 0;

const ROOM: ViewStyle = { width: '100%' };

const ALIGN = {
  start: { alignItems: 'flex-start' },
  center: { alignItems: 'center' },
} as const satisfies Record<string, ViewStyle>;

const LINE = webStyle({
  width: 'max-content',
  flexDirection: 'row',
  alignItems: 'baseline',
  gap: 6,
});
