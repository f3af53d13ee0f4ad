import type { ReactNode } from 'react';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  AppText,
  BottomSheet,
  Button,
  edgeLine,
  IconButton,
  radii,
  spacing,
  usePalette,
} from '@/ui';

type GymSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** Spoken when it opens. */
  label: string;
  closeLabel: string;
  footer?: ReactNode;
  maxHeight?: ViewStyle['maxHeight'];
  testID: string;
  children: ReactNode;
};

/** Another sheet opens beside this one, not among its children: the escape key would close both. */
export const GymSheet = ({ footer, maxHeight = '86%', children, ...sheet }: GymSheetProps) => {
  const { bg, line, lineStrong } = usePalette();
  const { bottom } = useSafeAreaInsets();
  return (
    <BottomSheet
      {...sheet}
      style={{
        maxHeight,
        gap: 0,
        paddingTop: 10,
        paddingBottom: bottom,
        backgroundColor: bg,
        // In the dark its ground is that of the screen behind it.
        borderTopWidth: 1,
        borderColor: line,
      }}
    >
      <View style={[HANDLE, { backgroundColor: lineStrong }]} />
      <ScrollView contentContainerStyle={BODY} keyboardShouldPersistTaps="handled">
        {/* Scrolls with the title: a button that stayed would cover the switches below it. */}
        <View style={CLOSE}>
          <IconButton
            icon="close"
            kind="plain"
            size="small"
            accessibilityLabel={sheet.closeLabel}
            onPress={sheet.onClose}
            testID={`${sheet.testID}-close`}
          />
        </View>
        {children}
      </ScrollView>
      {footer && <View style={[FOOTER, edgeLine('top', line)]}>{footer}</View>}
    </BottomSheet>
  );
};

type SheetHeadProps = { title: string; above?: string; below?: string };

/** Keeps clear of the close button. */
export const SheetHead = ({ title, above, below }: SheetHeadProps) => (
  <View style={{ gap: 2, paddingEnd: 48 }}>
    {above && (
      <AppText variant="caption" tone="primary" bold>
        {above}
      </AppText>
    )}
    <AppText variant={title.length > LONG_TITLE ? 'heading' : 'title'} accessibilityRole="header">
      {title}
    </AppText>
    {below && (
      <AppText variant="caption" tone="muted">
        {below}
      </AppText>
    )}
  </View>
);

type ConfirmSheetProps = {
  visible: boolean;
  title: string;
  body?: string;
  confirmLabel: string;
  cancelLabel: string;
  onConfirm: () => void;
  onCancel: () => void;
  destructive?: boolean;
  testID: string;
  children?: ReactNode;
};

export const ConfirmSheet = (props: ConfirmSheetProps) => {
  const { visible, title, body, onCancel, testID } = props;
  return (
    <BottomSheet
      visible={visible}
      onClose={onCancel}
      label={title}
      closeLabel={null}
      testID={testID}
    >
      <ScrollView contentContainerStyle={[BODY, { paddingTop: 0 }]}>
        <AppText variant="heading" accessibilityRole="header">
          {title}
        </AppText>
        {body && <AppText tone="muted">{body}</AppText>}
        {props.children}
        <View style={{ gap: spacing.sm }}>
          <Button
            kind={props.destructive ? 'destructive' : 'primary'}
            label={props.confirmLabel}
            onPress={props.onConfirm}
            testID={`${testID}-yes`}
          />
          <Button
            kind="ghost"
            label={props.cancelLabel}
            onPress={onCancel}
            testID={`${testID}-no`}
          />
        </View>
      </ScrollView>
    </BottomSheet>
  );
};

const LONG_TITLE = 24;

const HANDLE: ViewStyle = { alignSelf: 'center', width: 40, height: 5, borderRadius: radii.pill };

const CLOSE: ViewStyle = { position: 'absolute', top: 7, end: 20, zIndex: 1 };

const BODY: ViewStyle = {
  gap: spacing.md,
  paddingHorizontal: 20,
  paddingTop: 10,
  paddingBottom: spacing.md,
};

const FOOTER: ViewStyle = {
  paddingHorizontal: 20,
  paddingTop: spacing.sm,
  paddingBottom: spacing.md,
};
