/*
 * Offers the ways from the hub to the other body screens: one row for the trajectory and a group
 * of tiles for the rest. The tiles come from a fixed table, filtered at each drawing by whether a
 * way is open and, for the composition, by whether there is anything to show.
 */
import { View } from 'react-native';
import type { PlainKey } from '@/i18n';
import {
  type BadgeTint,
  type IconName,
  ListRow,
  SettingsGroup,
  ToolTile,
  useFontScale,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useIsWayOpen, type Way } from '../components/WayButton';
import { useScaleReadings, useScanSessions } from '../hooks';
import { useBodyTexts } from '../useBodyTexts';

export const TrajectoryRow = () => {
  const { t } = useBodyTexts();
  const { navigate } = useNavigation();
  return (
    <ListRow
      icon="trend"
      title={t('trajectory.open.title')}
      subtitle={t('trajectory.open.subtitle')}
      onPress={() => navigate('GoalTrajectory')}
      testID="body-open-trajectory"
    />
  );
};

export const Tools = () => {
  const { t } = useBodyTexts();
  const { navigate } = useNavigation();
  // The hook is called once and gives back a plain function, which may be called inside the
  // filter, where a hook may not.
  const isOpen = useIsWayOpen();
  // Adding the two lengths calls both hooks at every drawing. Joining them with `||` would skip
  // the second as soon as there is a scan, and the order of hooks would change between drawings.
  const hasComposition = useScanSessions().length + useScaleReadings().length > 0;
  // Two in a row, as their names are long; with large text each has a row of its own.
  const flexBasis = 140 * useFontScale();
  return (
    <SettingsGroup label={t('body.more.title')}>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
        {TOOLS.filter(([to]) => isOpen(to) && (to !== 'BodyComposition' || hasComposition)).map(
          ([to, title, name, icon, tint]) => (
            <View key={to} style={{ flexDirection: 'row', flexGrow: 1, flexBasis }}>
              <ToolTile
                title={t(title)}
                icon={icon}
                tint={tint}
                onPress={() => navigate(to)}
                testID={`body-${name}`}
              />
            </View>
          ),
        )}
      </View>
    </SettingsGroup>
  );
};

/**
 * The route also serves as the React key, so a route may stand in the table only once. `name`
 * becomes the end of the test id: `weigh-in` gives `body-weigh-in`. A tool without a tint passes
 * undefined on to the tile.
 */
type Tool = readonly [to: Way, title: PlainKey, name: string, icon: IconName, tint?: BadgeTint];

/**
 * The order here is the order on the screen; tools that are filtered out leave no gap, and the
 * rest move up.
 */
const TOOLS: readonly Tool[] = [
  ['WeightList', 'body.latest.history', 'weight-history', 'history', 'warm'],
  ['BodyTrends', 'body.trends.open', 'open-trends', 'trend'],
  ['ScaleWeighIn', 'body.trends.weighIn', 'weigh-in', 'weight'],
  ['ScaleReading', 'body.trends.addReading', 'add-reading', 'plus', 'warm'],
  ['Measurements', 'body.more.measurements', 'open-measurements', 'body'],
  ['BodyComposition', 'body.more.composition', 'open-composition', 'camera', 'warm'],
  ['DosePeriods', 'body.more.report', 'open-report', 'calendar', 'warm'],
  ['BodySettings', 'body.more.settings', 'open-settings', 'user'],
];
