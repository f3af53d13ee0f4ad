/*
 * Lays the garden's buttons over the scene: a way back, the number of leaves, and up to a few
 * chips for places that need care. A second set of buttons stays invisible until it gets the
 * focus, and gives keyboards and screen readers what others do by touching the scene. All choices
 * go out through the callbacks in the props; the selected place comes back in as `selected`, and
 * the only state held here is whether a hidden button has the focus.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Icon,
  IconButton,
  type IconName,
  radii,
  shadows,
  sizes,
  spacing,
  Touchable,
  type TouchableProps,
  usePalette,
} from '@/ui';
import { goBackOrHome, useNavigation } from '@/ui/navigation';
import type { Garden } from '../use-garden';
import { type GardenKind, PLACE_ORDER } from '../vocabulary';
import { PANEL_OVERLAP } from './GardenPanel';

type Props = {
  garden: Garden;
  selected: GardenKind | null;
  onChoose: (kind: GardenKind) => void;
  /** Keys have no lawn to touch: the selected place is pressed once more. */
  onRelease: () => void;
  /**
   * Offered by a hidden button only while leaves are waiting, so there is at least one to pick
   * when it is called.
   */
  onPickFirst: () => void;
};

/**
 * Limits the chips but not the spoken label: with 5 places in `care`, three chips are drawn and
 * the group still tells of 5.
 */
const MOST_CHIPS = 3;

/** All that lies over the stage. Touches beside its buttons reach the garden. */
export const GardenControls = ({ garden, selected, onChoose, onRelease, onPickFirst }: Props) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const navigation = useNavigation();
  const { top } = useSafeAreaInsets();
  const { total, care, view } = garden;
  // Counts the leaves that wait to be picked, which is separate from `total`, the number on the
  // large pill.
  const count = view.waiting.length;
  // The chips give way while a place is selected. Pressing the hidden button of the selected place
  // releases it, and pressing another one chooses that place directly, without a release in
  // between.
  return (
    <View style={[styles.layer, { paddingTop: top + 12 }]}>
      <View style={styles.head}>
        <IconButton
          icon="chevronBack"
          kind="plain"
          accessibilityLabel={t('common.back')}
          onPress={() => goBackOrHome(navigation)}
          testID="garden-back"
        />
        <Pill
          isLarge
          icon="sprout"
          text={shapeDigits(String(total), digits)}
          label={t('garden.leaves', { count: total })}
          onPress={() => navigation.navigate('Badges')}
          testID="garden-leaves"
        />
      </View>
      <View style={styles.keys}>
        {count > 0 && (
          <ShownByFocus
            label={t('garden.leavesWaiting', { count })}
            onPress={onPickFirst}
            testID="garden-pick"
          />
        )}
        {PLACE_ORDER.map((kind) => (
          <ShownByFocus
            key={kind}
            label={t(`garden.places.${kind}.title`)}
            selected={kind === selected}
            onPress={kind === selected ? onRelease : () => onChoose(kind)}
            testID={`garden-place-${kind}`}
          />
        ))}
      </View>
      {care.length > 0 && !selected && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          role="group"
          aria-label={t('garden.thirsty', { count: care.length })}
          testID="garden-chips"
          style={styles.chips}
          contentContainerStyle={styles.chipRow}
        >
          {care.slice(0, MOST_CHIPS).map((kind) => (
            <Pill
              key={kind}
              icon="droplet"
              label={t(`garden.places.${kind}.title`)}
              onPress={() => onChoose(kind)}
              testID={`garden-care-${kind}`}
            />
          ))}
        </ScrollView>
      )}
    </View>
  );
};

/**
 * `label` is for the screen reader and, when `text` is missing, for the eye as well. The leaves
 * pill passes both: bare digits to look at and a whole phrase to hear.
 */
type PillProps = Pick<TouchableProps, 'label' | 'onPress' | 'selected' | 'testID'> & {
  icon?: IconName;
  text?: string;
  isLarge?: boolean;
};

/**
 * Whatever is not about looks goes to `Touchable` unchanged, so `selected` and `testID` reach the
 * element that is pressed. The droplet has a colour of its own; every other icon takes the primary
 * one.
 */
const Pill = ({ icon, text, isLarge = false, ...button }: PillProps) => {
  const { surface, primary, info } = usePalette();
  return (
    <Touchable
      {...button}
      slop={isLarge ? 2 : 6}
      style={(pressed) => [
        styles.pill,
        isLarge && styles.large,
        { backgroundColor: surface, opacity: pressed ? 0.8 : 1 },
      ]}
    >
      {icon && (
        <Icon
          name={icon}
          size={isLarge ? 20 : 14}
          strokeWidth={2.2}
          color={icon === 'droplet' ? info : primary}
        />
      )}
      <AppText variant={isLarge ? 'body' : 'caption'} bold numberOfLines={2}>
        {text ?? button.label}
      </AppText>
    </Touchable>
  );
};

/** For keyboards and screen readers: the eye sees it only while it has the focus, and no finger meets it. */
const ShownByFocus = (props: PillProps) => {
  // The wrapper listens for the focus of the pill inside it. Hiding works by opacity because a
  // pill that was not rendered could never receive the focus that reveals it.
  const [hasFocus, setFocus] = useState(false);
  return (
    <View
      onFocus={() => setFocus(true)}
      onBlur={() => setFocus(false)}
      style={{ opacity: hasFocus ? 1 : 0 }}
    >
      <Pill {...props} />
    </View>
  );
};

/**
 * The pointer rules carry the layering: 'box-none' lets touches pass between the buttons, and
 * 'none' on `keys` keeps fingers off the invisible ones. `keys` also takes the free height and so
 * pushes the chips to the bottom, above the panel's overlap. The chips must not grow, since a
 * scroll view would otherwise claim part of that height; aligned to the start, they leave the
 * garden beside them open to touch. Pills have a minimum height, so two lines of large text can
 * stretch them.
 */
const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: 0,
    bottom: PANEL_OVERLAP,
    start: 0,
    end: 0,
    pointerEvents: 'box-none',
  },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: spacing.md,
    pointerEvents: 'box-none',
  },
  keys: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'flex-start',
    gap: 4,
    padding: spacing.md,
    pointerEvents: 'none',
  },
  chips: { flexGrow: 0, flexShrink: 0, alignSelf: 'flex-start', maxWidth: '100%' },
  chipRow: { gap: 4, paddingHorizontal: spacing.sm, paddingVertical: 6 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 36,
    paddingHorizontal: spacing.sm,
    borderRadius: radii.pill,
    ...shadows.sm,
  },
  large: { gap: 6, minHeight: sizes.touch, paddingHorizontal: spacing.md },
});
