import { useRef } from 'react';
import { type PointerEvent, StyleSheet, View } from 'react-native';
import { useTranslator } from '@/i18n';
import { elementOf } from '@/ui';
import type { GardenPoint } from '../vocabulary';

/** A finger that moves farther than this is dragging. */
const TAP_SLOP = 14;

/** Covers the world and tells where it was tapped. A drag or a second finger is no tap. */
export const TouchLayer = ({ onTouch }: { onTouch: (point: GardenPoint) => void }) => {
  const { t } = useTranslator();
  const layer = useRef<View>(null);
  const down = useRef<GardenPoint>(null);
  const press = ({ nativeEvent: { isPrimary, button, clientX, clientY } }: PointerEvent) => {
    down.current = isPrimary && button === 0 ? { x: clientX, y: clientY } : null;
  };
  const move = ({ nativeEvent: { clientX, clientY } }: PointerEvent) => {
    const from = down.current;
    if (from && Math.hypot(clientX - from.x, clientY - from.y) > TAP_SLOP) down.current = null;
  };
  const lift = () => {
    const tap = down.current;
    down.current = null;
    // Where the world is at this moment: it may be moving.
    const box = elementOf(layer)?.getBoundingClientRect();
    if (!tap || !box) return;
    onTouch({ x: (tap.x - box.left) / box.width, y: (tap.y - box.top) / box.height });
  };
  return (
    <View
      ref={layer}
      role="img"
      aria-label={t('garden.lawn')}
      testID="garden-lawn"
      onPointerDown={press}
      onPointerMove={move}
      onPointerUp={lift}
      style={StyleSheet.absoluteFill}
    />
  );
};
