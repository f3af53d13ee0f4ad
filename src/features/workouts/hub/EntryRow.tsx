/*
 * Draws a pressable row with a title above a hint and an action word at the end, all translated
 * from the keys it is given.
 */
import { View } from 'react-native';
import type { PlainKey } from '@/i18n';
import { AppText, SHARE, Touchable } from '@/ui';
import { useGymStyles, WRAPPING_ROW } from '../components/look';
import { useWorkoutTexts } from '../format';

type Props = Record<'title' | 'hint' | 'action', PlainKey> & {
  onPress: () => void;
  testID: string;
};

/** A row that leads somewhere, with the word for it at its end. */
export const EntryRow = ({ title, hint, action, ...button }: Props) => {
  // list joins the three texts into one label, so a screen reader announces the row as a single
  // button. The visible texts are translated separately below.
  const { t, list } = useWorkoutTexts();
  const { bordered } = useGymStyles();
  return (
    <Touchable
      {...button}
      label={list(t(title), t(hint), t(action))}
      style={(pressed) => [bordered, WRAPPING_ROW, { padding: 16 }, pressed && { opacity: 0.85 }]}
    >
      <View style={SHARE}>
        <AppText weight="extrabold">{t(title)}</AppText>
        <AppText variant="caption" tone="muted">
          {t(hint)}
        </AppText>
      </View>
      <AppText variant="label" tone="primary">
        {t(action)}
      </AppText>
    </Touchable>
  );
};
