import { View } from 'react-native';
import { radii, spacing, usePalette } from '../theme';
import { AppText } from './AppText';
import { Button } from './Button';
import { ModalLayer } from './ModalLayer';

export type ConfirmDialogProps = {
  title: string;
  message: string;
  cancelLabel: string;
  confirmLabel: string;
  /** For a question whose yes loses nothing. */
  isHarmless?: boolean;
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
  isHarmless = false,
  onCancel,
  onConfirm,
  testID = 'confirm',
}: ConfirmDialogProps) => {
  const { line, scrim, surface } = usePalette();
  return (
    <ModalLayer
      role="alertdialog"
      label={title}
      onCancel={onCancel}
      testID={testID}
      style={{
        alignItems: 'center',
        padding: spacing.lg,
        overflow: 'auto',
        background: scrim,
      }}
    >
      <View
        style={{
          // Centred so that a question taller than the phone can still be scrolled to its beginning.
          marginVertical: 'auto',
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
            kind={isHarmless ? 'primary' : 'destructive'}
            icon={isHarmless ? 'check' : 'trash'}
            label={confirmLabel}
            onPress={onConfirm}
            testID={`${testID}-yes`}
          />
          <Button kind="ghost" label={cancelLabel} onPress={onCancel} testID={`${testID}-no`} />
        </View>
      </View>
    </ModalLayer>
  );
};
