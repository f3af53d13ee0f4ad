import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, radii, spacing, usePalette, VemuIcon } from '@/ui';

type BubbleProps = { from: 'me' | 'zizu'; children: string };

export const Bubble = ({ from, children }: BubbleProps) => {
  const { line, primary, surface } = usePalette();
  const isMine = from === 'me';
  return (
    <View
      style={[
        BUBBLE,
        isMine
          ? { ...MINE, backgroundColor: primary, borderColor: primary }
          : { ...THEIRS, backgroundColor: surface, borderColor: line },
      ]}
    >
      <AppText tone={isMine ? 'onAccent' : 'default'}>{children}</AppText>
    </View>
  );
};

/** Who is writing, as at the top of a chat. */
export const ZizuChatTitle = () => {
  const { t } = useTranslator();
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
      <VemuIcon name="feeling" size={40} animate />
      <View style={{ flex: 1 }}>
        <AppText weight="extrabold" role="heading" {...{ 'aria-level': 1 }}>
          {t('onboarding.knowYou.zizu')}
        </AppText>
        <AppText variant="caption" weight="semibold" tone="accent">
          {t('onboarding.knowYou.status')}
        </AppText>
      </View>
    </View>
  );
};

const BUBBLE: ViewStyle = {
  maxWidth: '88%',
  paddingHorizontal: spacing.md,
  paddingVertical: 10,
  borderWidth: 1,
  borderRadius: radii.lg,
};

const MINE: ViewStyle = { alignSelf: 'flex-end', borderTopEndRadius: 6 };

const THEIRS: ViewStyle = { alignSelf: 'flex-start', borderTopStartRadius: 6 };
