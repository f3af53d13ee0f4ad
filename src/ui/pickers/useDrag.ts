import { useRef } from 'react';
import type { PointerEvent, View, ViewStyle } from 'react-native';
import { preventFlicks } from '@/platform/taps';
import { elementOf, targetOf, webStyle } from '../web';

type Drag = {
  disabled?: boolean;
  onStart: () => void;
  /**
   * With the distance from where the finger came down. `isCancelled`, and without a distance, once
   * the screen takes the finger to scroll.
   */
  onMove: (dx: number, dy: number, isCancelled: boolean) => void;
};

type Touch = { pointerId: number; x: number; y: number };

/** Follows one finger from the moment it comes down until it is lifted, wherever it goes. */
export const useDrag = ({ disabled = false, onStart, onMove }: Drag) => {
  const touch = useRef<Touch>(null);
  const isFollowed = ({ nativeEvent }: PointerEvent) =>
    touch.current?.pointerId === nativeEvent.pointerId;
  const end = (event: PointerEvent) => {
    if (isFollowed(event)) touch.current = null;
  };
  return {
    ref: keepTaps,
    onPointerDown: (event: PointerEvent) => {
      const { pointerId, clientX, clientY, button } = event.nativeEvent;
      if (disabled || touch.current || button > 0) return;
      touch.current = { pointerId, x: clientX, y: clientY };
      targetOf(event).setPointerCapture(pointerId);
      onStart();
    },
    onPointerMove: (event: PointerEvent) => {
      const { pointerId, clientX, clientY } = event.nativeEvent;
      const from = touch.current;
      if (disabled || from?.pointerId !== pointerId) return;
      onMove(clientX - from.x, clientY - from.y, false);
    },
    onPointerUp: end,
    onPointerCancel: (event: PointerEvent) => {
      // A slanting pull turned out to scroll the screen: it was never meant for the value.
      if (isFollowed(event) && !disabled) onMove(0, 0, true);
      end(event);
    },
    onLostPointerCapture: end,
  };
};

const keepTaps = (view: View | null) => {
  const element = elementOf({ current: view });
  if (element) preventFlicks(element);
};

/** For what a finger holds or pulls: `touchAction` names the movements left to the screen. */
export const draggable = (touchAction: 'none' | 'pan-y' | 'manipulation'): ViewStyle =>
  webStyle({ touchAction, userSelect: 'none', WebkitUserSelect: 'none', cursor: 'pointer' });
