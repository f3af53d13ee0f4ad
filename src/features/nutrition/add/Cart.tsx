import { memo } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Card,
  createStyles,
  Icon,
  radii,
  TextField,
  Touchable,
  usePalette,
  useStepperRow,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useFoodColors } from '../components/colors';
import { layout } from '../components/layout';
import { Caption, EatenSummary, EstimateChip, Heading, OffAttribution } from '../components/lines';
import { FoodPicture } from '../components/pictures';
import { AMOUNT_RANGE } from '../components/ranges';
import { useFoodText } from '../components/useFoodText';
import { sumNutrients } from '../diary/day';
import type { DraftEntry } from '../diary/draft';
import { itemWithAmount } from '../foods/portions';
import { useNutritionService } from '../hooks';
import { NOTES_MAX, round2, type Unit } from '../records';
import { RoundButton } from './controls';

export const CART_STEPS: Record<Unit, number> = { serving: 0.5, g: 25, ml: 25 };

type CartProps = { entries: readonly DraftEntry[]; notes: string; onRemove: (key: string) => void };

export const Cart = memo(({ entries, notes, onRemove }: CartProps) => {
  const { t } = useTranslator();
  const { setDraft } = useNutritionService();
  const items = entries.map(({ item }) => item);
  return (
    <Card testID="cart" style={{ padding: 16 }}>
      <Heading>{t('nutrition.add.thisMeal')}</Heading>
      {entries.map((entry) => (
        <CartRow key={entry.key} entry={entry} onRemove={onRemove} />
      ))}
      <EatenSummary
        title={t('nutrition.add.mealTotal')}
        totals={sumNutrients(items)}
        hasEstimate={items.some(({ estimate }) => estimate)}
      />
      <OffAttribution sources={items.map(({ source }) => source)} />
      <TextField
        label={t('nutrition.add.notes')}
        value={notes}
        onChangeText={(notes) => setDraft({ notes })}
        maxLength={NOTES_MAX}
        multiline
        inCard
        testID="meal-notes"
      />
    </Card>
  );
});

const CartRow = memo(
  ({
    entry: { key, item, food },
    onRemove,
  }: Pick<CartProps, 'onRemove'> & { entry: DraftEntry }) => {
    const text = useFoodText();
    const { t } = text;
    const styles = useStyles();
    const navigation = useNavigation();
    const { replaceDraftItem } = useNutritionService();
    const coral = useFoodColors().hue('coral').solid;
    const { inkInverse } = usePalette();
    const stepperRow = useStepperRow();
    const { name, unit } = item;
    const { min, max } = AMOUNT_RANGE[unit];
    const [less, more] = [
      round2(item.amount - CART_STEPS[unit]),
      round2(item.amount + CART_STEPS[unit]),
    ];
    const change = (amount: number) => replaceDraftItem(key, itemWithAmount(item, amount));
    return (
      <View style={styles.block} testID="cart-row">
        <View style={[layout.wideRow, styles.upper]}>
          <FoodPicture food={food} name={name} size={60} />
          <Touchable
            label={text.item(item)}
            onPress={() => navigation.navigate('FoodManual', { entryKey: key })}
            style={styles.name}
          >
            <AppText weight="semibold" numberOfLines={2}>
              {name}
            </AppText>
            <Caption>{text.energy(item.perPortion.energyKcal)}</Caption>
            {item.estimate && <EstimateChip />}
          </Touchable>
        </View>
        <View style={styles.lower}>
          <View style={[stepperRow, styles.stepper]}>
            <RoundButton
              icon="minus"
              hue="coral"
              quiet
              label={t('nutrition.add.less', { name })}
              disabled={less < min}
              onPress={() => change(less)}
            />
            <AppText bold aria-live="polite" style={styles.amount}>
              {text.amount(item)}
            </AppText>
            <RoundButton
              icon="plus"
              hue="coral"
              label={t('nutrition.add.more', { name })}
              disabled={more > max}
              onPress={() => change(more)}
            />
          </View>
          <Touchable
            label={t('nutrition.add.remove', { name })}
            onPress={() => onRemove(key)}
            slop={2}
            style={(pressed) => [
              layout.centre,
              styles.bin,
              { backgroundColor: coral, opacity: pressed ? 0.8 : 1 },
            ]}
          >
            <Icon name="trash" size={20} strokeWidth={2} color={inkInverse} />
          </Touchable>
        </View>
      </View>
    );
  },
);

const useStyles = createStyles(({ surfaceSunken }) => ({
  block: { borderRadius: radii.lg, backgroundColor: surfaceSunken },
  upper: { padding: 12, paddingBottom: 8 },
  name: { flex: 1, minWidth: 0, minHeight: 48, justifyContent: 'center' },
  lower: { flexDirection: 'row', alignItems: 'flex-end', gap: 12 },
  stepper: {
    flex: 1,
    minWidth: 0,
    gap: 8,
    paddingStart: 12,
    paddingBottom: 12,
  },
  // Wide enough for most amounts, so that the plus stays under the finger.
  amount: { flexBasis: 104, flexShrink: 1, minWidth: 44, textAlign: 'center' },
  bin: { width: 48, height: 44, borderTopStartRadius: 22, borderBottomEndRadius: radii.lg },
}));
