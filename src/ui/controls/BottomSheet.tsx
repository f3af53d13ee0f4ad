import { type ReactNode, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Pressable, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { systemBack } from '@/platform/links';
import { useReducedMotion } from '../hooks';
import { radii, spacing, usePalette } from '../theme';
import { elementOf } from '../web';
import { ModalLayer } from './ModalLayer';

type BottomSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** What a screen reader says when the sheet opens. */
  label: string;
  /** Names the way out beside the sheet. With null there is none: the sheet asks for an answer. */
  closeLabel: string | null;
  style?: ViewStyle;
  testID?: string;
  /** Drawn over the sheet and all around it. */
  overlay?: ReactNode;
  children: ReactNode;
};

/** Rises from the lower edge over the whole screen. */
export const BottomSheet = ({
  visible,
  onClose,
  label,
  closeLabel,
  style,
  testID,
  overlay,
  children,
}: BottomSheetProps) => {
  const scrim = useRef<View>(null);
  const sheet = useRef<View>(null);
  const isStill = useReducedMotion();
  const { surface } = usePalette();
  const { bottom } = useSafeAreaInsets();
  // A sheet on its way out is still there to be seen.
  const [isOpen, setOpen] = useState(visible);
  if (visible && !isOpen) setOpen(true);

  const move = useEffectEvent((isComing: boolean) => {
    if (isStill || (!isComing && systemBack.isShown())) {
      if (!isComing) setOpen(false);
      return;
    }
    const timing: KeyframeAnimationOptions = {
      duration: isComing ? 280 : 180,
      easing: isComing ? 'cubic-bezier(0.2, 0.8, 0.2, 1)' : 'ease-in',
      direction: isComing ? 'normal' : 'reverse',
      fill: 'both',
    };
    elementOf(scrim)?.animate({ opacity: [0, 1] }, timing);
    const rise = elementOf(sheet)?.animate({ transform: ['translateY(100%)', 'none'] }, timing);
    if (rise && !isComing) rise.onfinish = () => setOpen(false);
  });
  useLayoutEffect(() => {
    if (isOpen) move(visible);
  }, [isOpen, visible]);

  if (!isOpen) return null;
  return (
    <ModalLayer
      label={label}
      onCancel={visible ? onClose : null}
      testID={testID}
      style={{ justifyContent: 'flex-end' }}
    >
      <View ref={scrim} style={SCRIM}>
        {closeLabel !== null && (
          <Pressable
            role="button"
            aria-label={closeLabel}
            onPress={onClose}
            style={{ flex: 1 }}
            testID="sheet-close"
          />
        )}
      </View>
      <View
        ref={sheet}
        style={[SHEET, { backgroundColor: surface, paddingBottom: spacing.sm + bottom }, style]}
      >
        {children}
      </View>
      {overlay}
    </ModalLayer>
  );
};

const SCRIM: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  start: 0,
  end: 0,
  backgroundColor: '#00000066',
};

const SHEET: ViewStyle = {
  maxHeight: '80%',
  gap: spacing.md,
  paddingTop: spacing.lg,
  borderTopStartRadius: radii.xl,
  borderTopEndRadius: radii.xl,
};
