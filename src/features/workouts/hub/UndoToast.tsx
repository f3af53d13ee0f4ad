import { View, type ViewStyle } from 'react-native';
import { AppText, Button, radii, spacing, usePalette } from '@/ui';
import { ROW } from '../components/look';
import { useRepeat } from '../components/useRepeat';

export const TOAST_MS = 6000;

type Props = { text: string | null; actionLabel: string; onAction: () => void; onHide: () => void };

/** Its owner takes the text away, in `onAction` or `onHide`. Each new text has its full time. */
export const UndoToast = (props: Props) => (
  <View aria-live="polite" style={PLACE}>
    {props.text !== null && <Bar key={props.text} {...props} />}
  </View>
);

const Bar = ({ text, actionLabel, onAction, onHide }: Props) => {
  useRepeat(true, TOAST_MS, onHide);
  return (
    <View style={[BAR, { backgroundColor: usePalette().ink }]} testID="undo-toast">
      <AppText variant="callout" tone="inverse" style={{ flex: 1 }}>
        {text}
      </AppText>
      <Button size="small" label={actionLabel} onPress={onAction} />
    </View>
  );
};

// The tab bar below keeps it clear of the phone's lower edge.
const PLACE: ViewStyle = {
  position: 'absolute',
  start: spacing.md,
  end: spacing.md,
  bottom: spacing.lg,
};

const BAR: ViewStyle = { ...ROW, padding: 12, paddingStart: 16, borderRadius: radii.md };
