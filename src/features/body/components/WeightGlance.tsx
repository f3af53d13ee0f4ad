import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { ZizuSceneArt } from '@/features/companion';
import { keepNumbers } from '@/i18n';
import { AppText, Icon, radii, Touchable, useFontScale, usePalette, VemuIcon } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useLatestWeight } from '../hooks';
import { useBodyTexts } from '../useBodyTexts';

/** The latest weight, which opens the progress tab, beside the way to log a new one. */
export const WeightGlance = () => {
  const { t, weight, day } = useBodyTexts();
  const { navigate } = useNavigation();
  const { inkInverse, line, primary, surface } = usePalette();
  const latest = useLatestWeight();
  const valueId = useId();
  const flexBasis = CARD_WIDTH * useFontScale();
  const card = (colors: ViewStyle) => (pressed: boolean) => [
    CARD,
    colors,
    { flexBasis, opacity: pressed ? 0.85 : 1 },
  ];
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
      <Touchable
        label={t('body.home.open')}
        describedBy={valueId}
        onPress={() => navigate('Body')}
        testID="home-weight"
        style={card({ borderColor: line, backgroundColor: surface })}
      >
        <VemuIcon name="weight" size={44} />
        <View id={valueId}>
          <AppText variant="caption" tone="muted">
            {t('body.latest.title')}
          </AppText>
          {latest ? (
            <>
              <AppText variant="heading" testID="home-weight-value">
                {weight(latest.weightKg)}
              </AppText>
              <AppText variant="micro" weight="regular" tone="muted">
                {keepNumbers(day(latest.localDate))}
              </AppText>
            </>
          ) : (
            <AppText variant="label" testID="home-weight-empty">
              {t('body.latest.empty')}
            </AppText>
          )}
        </View>
      </Touchable>
      <Touchable
        label={t('body.latest.log')}
        onPress={() => navigate('WeightLog')}
        testID="home-log-weight"
        style={card({ borderColor: primary, backgroundColor: primary })}
      >
        <View>
          <AppText variant="heading" tone="inverse">
            {t('body.latest.log')}
          </AppText>
          <AppText variant="caption" tone="inverse">
            {t('body.home.logHint')}
          </AppText>
        </View>
        <View style={FOOT}>
          <View style={[PLUS, { backgroundColor: inkInverse }]}>
            <Icon name="plus" size={20} strokeWidth={2.4} color={primary} />
          </View>
          <View style={ZIZU}>
            <ZizuSceneArt scene="weight" size={104} testID="home-log-weight-zizu" />
          </View>
        </View>
      </Touchable>
    </View>
  );
};

/** Two fit into a row of a small phone; with large text each has a row of its own. */
const CARD_WIDTH = 140;

const CARD: ViewStyle = {
  flexGrow: 1,
  justifyContent: 'space-between',
  gap: 8,
  minHeight: 150,
  padding: 14,
  borderWidth: 1,
  borderRadius: radii.lg,
};

const FOOT: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'flex-end',
  justifyContent: 'space-between',
};

const PLUS: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  width: 36,
  height: 36,
  borderRadius: radii.pill,
};

// The picture has room around Zizu, which may reach into the card's own.
const ZIZU: ViewStyle = { marginTop: -6, marginBottom: -8, marginEnd: -6 };
