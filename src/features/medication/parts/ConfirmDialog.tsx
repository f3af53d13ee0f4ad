import { type CSSProperties, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';
import { AppText, Button, radii, spacing, usePalette } from '@/ui';
import { useSystemBack } from '@/ui/navigation';

export type ConfirmDialogProps = {
  title: string;
  message: string;
  cancelLabel: string;
  confirmLabel: string;
  onCancel: () => void;
  onConfirm: () => void;
  testID?: string;
};

/** Asks before something is lost. It is open as long as it is shown. */
export const ConfirmDialog = ({
  title,
  message,
  cancelLabel,
  confirmLabel,
  onCancel,
  onConfirm,
  testID = 'confirm',
}: ConfirmDialogProps) => {
  const dialog = useRef<HTMLDialogElement>(null);
  const { line, scrim, surface } = usePalette();
  useSystemBack(onCancel);
  useLayoutEffect(() => {
    const element = dialog.current;
    // The browser's own dialog keeps keys and screen readers inside, and gives the focus back.
    element?.showModal();
    element?.focus();
    return () => element?.close();
  }, []);
  return (
    <dialog
      ref={dialog}
      role="alertdialog"
      tabIndex={-1}
      aria-label={title}
      data-testid={testID}
      style={{ ...WHOLE_SCREEN, background: scrim }}
      onCancel={(event) => {
        event.preventDefault();
        onCancel();
      }}
    >
      <View
        style={{
          width: '100%',
          maxWidth: 400,
          gap: spacing.md,
          padding: spacing.lg,
          borderWidth: 1,
          borderColor: line,
          borderRadius: radii.lg,
          backgroundColor: surface,
        }}
      >
        <AppText variant="heading" accessibilityRole="header">
          {title}
        </AppText>
        <AppText tone="muted">{message}</AppText>
        <View style={{ gap: spacing.sm }}>
          <Button
            kind="destructive"
            icon="trash"
            label={confirmLabel}
            onPress={onConfirm}
            testID={`${testID}-yes`}
          />
          <Button kind="ghost" label={cancelLabel} onPress={onCancel} testID={`${testID}-no`} />
        </View>
      </View>
    </dialog>
  );
};

const WHOLE_SCREEN: CSSProperties = {
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  boxSizing: 'border-box',
  width: '100%',
  maxWidth: '100%',
  height: '100%',
  maxHeight: '100%',
  margin: 0,
  padding: spacing.lg,
  border: 0,
  outline: 0,
  overflow: 'auto',
};
