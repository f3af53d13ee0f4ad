import { View } from 'react-native';
import { ZizuSceneArt } from '@/features/companion';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, Icon, Touchable, useFontScale } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { type FoodHue, ON_HUE, useFoodColors } from '../components/colors';
import { BARCODE_ICON, type Glyph } from '../components/glyphs';
import { layout } from '../components/layout';
import { mealLabel } from '../format';
import { useNutritionService } from '../hooks';
import { usePhotoRoute } from '../photo/hooks';
import { MEALS, type Meal } from '../records';
import { ChipRow, SidewaysRow } from './controls';
import type { Voice } from './useVoiceSearch';

type MealHeadProps = {
  meal: Meal;
  isEditing: boolean;
  hasCamera: boolean;
  voice: Voice;
  onSearch: () => void;
};

/** Which meal this is, and the ways to fill it. */
export const MealHead = ({ meal, isEditing, hasCamera, voice, onSearch }: MealHeadProps) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { setDraft } = useNutritionService();
  const photoRoute = usePhotoRoute();
  const isListening = voice.state.phase === 'listening';
  return (
    <>
      <View style={layout.wideRow}>
        <View style={[layout.grow, { gap: 2 }]}>
          <AppText variant="title" accessibilityRole="header">
            {mealLabel(meal, t)}
          </AppText>
          <AppText variant="caption" tone="muted">
            {t(isEditing ? 'nutrition.add.editTitle' : 'nutrition.add.lead')}
          </AppText>
        </View>
        <ZizuSceneArt scene="food-cook" size={72} />
      </View>
      <ChipRow
        label={t('nutrition.add.meal')}
        options={MEALS.map((value) => ({ value, label: mealLabel(value, t) }))}
        selected={meal}
        onSelect={(meal) => setDraft({ meal })}
        testID="choose-meal"
      />
      <SidewaysRow>
        <MethodTile {...TILES.search} selected={!isListening} onPress={onSearch} />
        {photoRoute && (
          <MethodTile {...TILES.photo} onPress={() => navigation.navigate(photoRoute)} />
        )}
        {hasCamera && (
          <MethodTile {...TILES.barcode} onPress={() => navigation.navigate('FoodBarcode')} />
        )}
        {'locale' in voice.state && (
          <MethodTile
            {...TILES[isListening ? 'stop' : 'voice']}
            selected={isListening}
            onPress={isListening ? voice.stop : voice.start}
          />
        )}
        <MethodTile {...TILES.manual} onPress={() => navigation.navigate('FoodManual')} />
        <MethodTile {...TILES.analysis} onPress={() => navigation.navigate('MealAnalysis')} />
      </SidewaysRow>
    </>
  );
};

type Tile = { icon: Glyph; label: PlainKey; hue: FoodHue; tag?: PlainKey };

const TILES = {
  search: { icon: { name: 'search' }, label: 'nutrition.add.methods.search', hue: 'green' },
  photo: {
    icon: { name: 'camera' },
    label: 'nutrition.add.methods.photo',
    hue: 'purple',
    tag: 'nutrition.add.methods.ai',
  },
  barcode: { icon: BARCODE_ICON, label: 'nutrition.add.methods.barcode', hue: 'blue' },
  voice: { icon: { name: 'mic' }, label: 'nutrition.add.methods.voice', hue: 'coral' },
  stop: { icon: { name: 'mic' }, label: 'nutrition.voice.stop', hue: 'coral' },
  manual: { icon: { name: 'edit' }, label: 'nutrition.add.methods.manual', hue: 'yellow' },
  analysis: { icon: { name: 'sparkle' }, label: 'nutrition.add.methods.analysis', hue: 'pink' },
} satisfies Record<string, Tile>;

const TAG = {
  position: 'absolute',
  top: -4,
  end: -4,
  paddingHorizontal: 6,
  borderRadius: 10,
  color: ON_HUE,
} as const;

const MethodTile = ({
  icon,
  label,
  hue,
  tag,
  selected,
  onPress,
}: Tile & { selected?: boolean; onPress: () => void }) => {
  const { t } = useTranslator();
  const { ground, soft, solid } = useFoodColors().hue(hue);
  const width = 64 * Math.max(1, useFontScale());
  return (
    <Touchable
      label={tag ? t(label) + t('common.listSeparator') + t(tag) : t(label)}
      selected={selected}
      onPress={onPress}
      testID={`method-${label.split('.').at(-1)}`}
      style={(pressed) => ({ width, alignItems: 'center', gap: 4, opacity: pressed ? 0.8 : 1 })}
    >
      <View
        style={[
          layout.centre,
          { width: 58, height: 58, borderRadius: 18, backgroundColor: selected ? ground : soft },
        ]}
      >
        <Icon {...icon} size={26} strokeWidth={1.9} color={selected ? ON_HUE : solid} />
        {tag && (
          <AppText variant="caption" bold style={[TAG, { backgroundColor: ground }]}>
            {t(tag)}
          </AppText>
        )}
      </View>
      <AppText variant="caption" weight={selected ? 'bold' : 'semibold'} style={layout.centredText}>
        {t(label)}
      </AppText>
    </Touchable>
  );
};
