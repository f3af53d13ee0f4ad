import { useWindowDimensions, View, type ViewStyle } from 'react-native';
import { ZIZU_WELCOME, ZizuArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { AppText, radii, shadows, usePalette, VemuIcon } from '@/ui';

const HEIGHT = 340;
const CIRCLE = 300;

/** What stands around the picture on the welcome screen. */
const REST = 390;

/** Zizu says hello. On a short phone he leaves room for the buttons. */
export const HelloPicture = () => {
  const { t } = useTranslator();
  const { primarySoft, surface } = usePalette();
  const free = (useWindowDimensions().height - REST) / HEIGHT;
  const size = (full: number) => full * Math.min(1, Math.max(0.6, free));
  return (
    <View style={{ height: size(HEIGHT), alignItems: 'center', justifyContent: 'flex-end' }}>
      <View
        aria-hidden
        style={{
          position: 'absolute',
          top: size(30),
          width: size(CIRCLE),
          height: size(CIRCLE),
          borderRadius: CIRCLE / 2,
          backgroundColor: primarySoft,
        }}
      />
      <View aria-hidden style={{ position: 'absolute', top: size(120), end: 12 }}>
        <VemuIcon name="water" size={size(40)} />
      </View>
      <ZizuArt pose="wave" width={size(225)} height={size(300)} still={ZIZU_WELCOME} />
      <View aria-hidden style={{ position: 'absolute', bottom: size(40), start: 8 }}>
        <VemuIcon name="tablet" size={size(52)} />
      </View>
      <View style={[SPEECH, { backgroundColor: surface }]}>
        <AppText weight="extrabold">{t('onboarding.hello.bubble')}</AppText>
      </View>
    </View>
  );
};

const SPEECH: ViewStyle = {
  position: 'absolute',
  top: 0,
  start: 0,
  paddingHorizontal: 18,
  paddingVertical: 12,
  borderRadius: radii.lg,
  borderBottomEndRadius: 6,
  ...shadows.md,
};
