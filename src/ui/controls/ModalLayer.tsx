import { type CSSProperties, type ReactNode, useLayoutEffect, useRef } from 'react';
import { APP_MAX_WIDTH } from '../hooks';
import { useSystemBack } from '../navigation';

type ModalLayerProps = {
  /** What a screen reader says when it opens. */
  label: string;
  role?: 'dialog' | 'alertdialog';
  /** The escape key or the system's way back. On its way out a layer leaves both to what lies below. */
  onCancel: (() => void) | null;
  style?: CSSProperties;
  testID?: string;
  children: ReactNode;
};

/** Lies over the whole screen as long as it is shown, and gives the focus back where it was. */
export const ModalLayer = ({ label, role, onCancel, style, testID, children }: ModalLayerProps) => {
  const dialog = useRef<HTMLDialogElement>(null);
  useSystemBack(onCancel);
  useLayoutEffect(() => {
    const element = dialog.current;
    // The browser's own dialog keeps keys and screen readers inside.
    element?.showModal();
    // On the layer itself: a field that took the focus would bring the keyboard up.
    element?.focus();
    // The browser had first gone to a button, which may lie below the window.
    element?.scrollTo(0, 0);
    const screen = element?.closest<HTMLElement>('main, [role=main]');
    return () => {
      element?.close();
      // What had the focus is gone when this came up just as its screen was left.
      const { activeElement } = document;
      const isLost = activeElement === document.body || element?.contains(activeElement);
      if (isLost) screen?.focus({ preventScroll: true });
    };
  }, []);
  return (
    <dialog
      ref={dialog}
      role={role}
      tabIndex={-1}
      aria-label={label}
      data-testid={testID}
      style={{ ...WHOLE_SCREEN, ...style }}
      onCancel={(event) => {
        event.preventDefault();
        onCancel?.();
      }}
    >
      {children}
    </dialog>
  );
};

const WHOLE_SCREEN: CSSProperties = {
  display: 'flex',
  flexDirection: 'column',
  boxSizing: 'border-box',
  width: '100%',
  maxWidth: APP_MAX_WIDTH,
  height: '100%',
  maxHeight: '100%',
  margin: '0 auto',
  padding: 0,
  border: 0,
  outline: 0,
  overflow: 'hidden',
  background: 'none',
};
