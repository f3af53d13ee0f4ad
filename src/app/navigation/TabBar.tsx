import { memo, useId } from 'react';
import { Pressable, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type PlainKey, useTranslator } from '@/i18n';
import {
  AppText,
  fontSizes,
  gradients,
  Icon,
  radii,
  shadows,
  sizes,
  useFontScale,
  usePalette,
  useResolvedColorScheme,
  VemuIcon,
  type VemuIconName,
} from '@/ui';
import { type RouteName, resetTo, useNavigation } from '@/ui/navigation';
import type { TabKey } from './routes';

type Tab = { key: TabKey; icon: VemuIconName; label: PlainKey; target: TabTarget };
type TabTarget = Extract<RouteName, 'Home' | 'WorkoutHome' | 'Zizu' | 'MedicationList' | 'Body'>;

const TABS: readonly Tab[] = [
  { key: 'home', icon: 'home', label: 'tabs.home', target: 'Home' },
  { key: 'gym', icon: 'activity', label: 'tabs.gym', target: 'WorkoutHome' },
  { key: 'zizu', icon: 'add', label: 'tabs.zizu', target: 'Zizu' },
  { key: 'meds', icon: 'dose', label: 'tabs.meds', target: 'MedicationList' },
  { key: 'progress', icon: 'progress', label: 'tabs.progress', target: 'Body' },
];

/** The main menu. Each press leads to the top of a tab and drops every other screen. */
export const TabBar = memo(({ active }: { active: TabKey }) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { surface, line } = usePalette();
  const [, , ground] = gradients[useResolvedColorScheme()].wash;
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[DOCK, { backgroundColor: ground, paddingBottom: Math.max(bottom, 12) }]}>
      <View
        role="tablist"
        aria-label={t('tabs.label')}
        testID="tab-bar"
        style={[BAR, { backgroundColor: surface, borderColor: line }]}
      >
        {TABS.map((tab) => (
          <TabItem
            key={tab.key}
            tab={tab}
            isActive={tab.key === active}
            onPress={() => resetTo(navigation, tab.target)}
          />
        ))}
      </View>
    </View>
  );
});

type TabItemProps = { tab: Tab; isActive: boolean; onPress: () => void };

const TabItem = ({ tab, isActive, onPress }: TabItemProps) => {
  const { t } = useTranslator();
  const { primarySoft, focus } = usePalette();
  const isRaised = tab.key === 'zizu';
  const hint = useId();
  const textScale = Math.min(useFontScale(), LARGEST_LABEL);
  return (
    <Pressable
      role="tab"
      aria-label={t(tab.label)}
      aria-selected={isActive}
      onPress={isActive ? undefined : onPress}
      testID={`tab-${tab.key}`}
      style={[
        ITEM,
        { outlineColor: focus },
        isActive && !isRaised && { backgroundColor: primarySoft },
      ]}
      {...(isRaised && { 'aria-describedby': hint })}
    >
      {isRaised && <RaisedButton isActive={isActive} />}
      <View style={{ height: ICON_SIZE, opacity: isActive ? 1 : 0.6 }}>
        {!isRaised && <VemuIcon name={tab.icon} size={ICON_SIZE} animate={isActive} />}
      </View>
      <AppText
        variant="tab"
        numberOfLines={2}
        weight={isActive || isRaised ? 'bold' : 'medium'}
        tone={isActive ? 'primaryInk' : 'muted'}
        style={{ fontSize: fontSizes.tab * textScale }}
      >
        {t(tab.label)}
      </AppText>
      {isRaised && (
        <AppText nativeID={hint} style={{ display: 'none' }}>
          {t('tabs.logHint')}
        </AppText>
      )}
    </Pressable>
  );
};

const RaisedButton = ({ isActive }: { isActive: boolean }) => {
  const { surface, ink, primary, inkInverse } = usePalette();
  return (
    <View style={[CIRCLE, { borderColor: surface, backgroundColor: isActive ? ink : primary }]}>
      <Icon name="plus" size={26} color={inkInverse} />
    </View>
  );
};

// Five words share the width of a small phone; larger ones would be cut off.
const LARGEST_LABEL = 1.15;

const DOCK: ViewStyle = { paddingHorizontal: 16, paddingTop: 8 };

const BAR_EDGE = { padding: 8, borderWidth: 1 };

const BAR: ViewStyle = {
  ...BAR_EDGE,
  flexDirection: 'row',
  gap: 4,
  minHeight: sizes.tabBar,
  borderRadius: radii.xl,
  ...shadows.md,
};

const ITEM: ViewStyle = {
  flex: 1,
  minHeight: 56,
  alignItems: 'center',
  justifyContent: 'center',
  gap: 2,
  borderRadius: radii.md,
};

const ICON_SIZE = 28;
const CIRCLE_SIZE = 52;

// Half of it stands above the bar.
const CIRCLE: ViewStyle = {
  position: 'absolute',
  top: -BAR_EDGE.padding - BAR_EDGE.borderWidth - CIRCLE_SIZE / 2,
  width: CIRCLE_SIZE,
  height: CIRCLE_SIZE,
  alignItems: 'center',
  justifyContent: 'center',
  borderWidth: 3,
  borderRadius: CIRCLE_SIZE / 2,
  ...shadows.md,
};
