import { type ReactNode, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Pressable, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { radii, spacing, usePalette, useReducedMotion } from '@/ui';
import { useSystemBack } from '@/ui/navigation';

type BottomSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** What a screen reader says when the sheet opens, and for the way out beside it. */
  label: string;
  closeLabel: string;
  children: ReactNode;
};

/** Rises over the whole screen. The browser's own dialog keeps keys and screen readers inside. */
export const BottomSheet = ({
  visible,
  onClose,
  label,
  closeLabel,
  children,
}: BottomSheetProps) => {
  const dialog = useRef<HTMLDialogElement>(null);
  const scrim = useRef<View>(null);
  const sheet = useRef<View>(null);
  const isStill = useReducedMotion();
  const { surface } = usePalette();
  const { bottom } = useSafeAreaInsets();
  // A sheet on its way out is still there to be seen.
  const [isOpen, setOpen] = useState(visible);
  if (visible && !isOpen) setOpen(true);
  useSystemBack(visible ? onClose : null);

  useLayoutEffect(() => {
    const element = dialog.current;
    if (!isOpen || !element) return;
    element.showModal();
    // The search field would bring the keyboard up over the list.
    element.focus();
    return () => element.close();
  }, [isOpen]);

  const leave = () => {
    // Still on the page, it gives the focus back to where it was.
    dialog.current?.close();
    setOpen(false);
  };
  const move = useEffectEvent((isComing: boolean) => {
    if (isStill) {
      if (!isComing) leave();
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
    if (rise && !isComing) rise.onfinish = leave;
  });
  useLayoutEffect(() => {
    if (isOpen) move(visible);
  }, [isOpen, visible]);

  if (!isOpen) return null;
  return (
    <dialog
      ref={dialog}
      tabIndex={-1}
      aria-label={label}
      style={WHOLE_SCREEN}
      onCancel={(event) => {
        event.preventDefault();
        onClose();
      }}
    >
      <View ref={scrim} style={SCRIM}>
        <Pressable
          role="button"
          aria-label={closeLabel}
          onPress={onClose}
          style={{ flex: 1 }}
          testID="sheet-close"
        />
      </View>
      <View
        ref={sheet}
        style={[SHEET, { backgroundColor: surface, paddingBottom: spacing.sm + bottom }]}
      >
        {children}
      </View>
    </dialog>
  );
};

// On the web a view is its element.
const elementOf = ({ current }: { current: View | null }) =>
  current as unknown as HTMLElement | null;

const WHOLE_SCREEN = {
  display: 'flex',
  flexDirection: 'column',
  justifyContent: 'flex-end',
  boxSizing: 'border-box',
  width: '100%',
  maxWidth: '100%',
  height: '100%',
  maxHeight: '100%',
  margin: 0,
  padding: 0,
  border: 0,
  outline: 0,
  overflow: 'hidden',
  background: 'none',
} as const;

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
