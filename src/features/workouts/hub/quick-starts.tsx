/*
 * Offers two quick ways into a workout: tiles for parts of the body and a strip of short sessions.
 * BodyTiles only reports the chosen focus to its owner. QuickSessions loads its own list and
 * starts the tapped session through useSessionStarter, which is given onOpenPlayer and reports
 * which start is busy and whether one failed.
 */
import { ScrollView, View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Icon, palettes, radii, Touchable, useFontScale, usePalette } from '@/ui';
import { CENTRED, circle, PLAY_PATH, ROW, useGymStyles } from '../components/look';
import { PictureBox } from '../components/pictures';
import { AlertLine } from '../components/texts';
import { PICTURES_PATH } from '../exercises/records';
import { useWorkoutTexts } from '../format';
import { useSessionStarter } from '../plans/queries';
import type { Focus } from '../plans/words';
import { useQuickSessions } from '../programs/queries';

/**
 * The second entry is a file name that BodyTiles puts after PICTURES_PATH, giving
 * /media/exercises/crunches-start.webp for the first. The focus serves as React key, test id and
 * part of the text key, so each may occur only once.
 */
export const BODY_TILES: readonly (readonly [focus: Focus, picture: string])[] = [
  ['core', 'crunches-start.webp'],
  ['chest', 'push-up-start.webp'],
  ['back', 'bird-dog-start.webp'],
  ['arms', 'barbell-curl-start.webp'],
  ['shoulders', 'dumbbell-shoulder-press-start.webp'],
  ['legs', 'bodyweight-squat-start.webp'],
  ['glutes', 'glute-bridge-start.webp'],
  ['mobility', 'childs-pose-main.webp'],
];

export const BodyTiles = ({ onPress }: { onPress: (focus: Focus) => void }) => {
  const { t } = useTranslator();
  // With large text four names no longer fit into one line.
  const width = useFontScale() > 1.3 ? '47%' : '22%';
  return (
    <View style={TILES}>
      {BODY_TILES.map(([focus, picture]) => (
        <Touchable
          key={focus}
          label={t(`workouts.focus.${focus}`)}
          onPress={() => onPress(focus)}
          style={(pressed) => [{ width, gap: 4 }, pressed && { opacity: 0.8 }]}
          testID={`focus-${focus}`}
        >
          <PictureBox
            address={PICTURES_PATH + picture}
            fallback={<Icon name="body" size={28} color={palettes.light.inkMuted} />}
            style={{ aspectRatio: 1, borderRadius: radii.md }}
          />
          <AppText variant="caption" bold style={CENTRED}>
            {t(`workouts.focus.${focus}`)}
          </AppText>
        </Touchable>
      ))}
    </View>
  );
};

/** One tap starts such a session, without a preview. */
export const QuickSessions = ({ onOpenPlayer }: { onOpenPlayer: () => void }) => {
  const { t } = useWorkoutTexts();
  // Until data arrives the list is empty, so the strip takes no room while it loads.
  const { data: sessions = [] } = useQuickSessions();
  // busy holds the key that was passed to start. The chip compares it with the same quick-id text,
  // so both spellings must change together, or the tapped chip would no longer dim and lock.
  const { start, busy, failed } = useSessionStarter(onOpenPlayer);
  // This return has to stay below the hooks, which React needs in the same order on every render.
  if (sessions.length === 0) return null;
  // The alert stands outside the ScrollView, so it stays in view however far the strip is
  // scrolled.
  return (
    <>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={STRIP}
        contentContainerStyle={STRIP_CONTENT}
      >
        {sessions.map(({ id, title, minutes }) => (
          <SessionChip
            key={id}
            title={title}
            minutes={t('workouts.hub.minutes', { minutes })}
            busy={busy === `quick-${id}`}
            onPress={() => start(`quick-${id}`, { kind: 'quick', quickId: id }, title)}
            testID={`quick-${id}`}
          />
        ))}
      </ScrollView>
      {failed && <AlertLine text="workouts.today.offline" />}
    </>
  );
};

type SessionChipProps = {
  title: string;
  minutes: string;
  busy: boolean;
  onPress: () => void;
  testID: string;
};

const SessionChip = ({ title, minutes, ...button }: SessionChipProps) => {
  const { list } = useWorkoutTexts();
  const { inkInverse, primary } = usePalette();
  const { bordered } = useGymStyles();
  // busy also disables the chip, so a second tap cannot start the session again while the first is
  // under way. The label joins title and minutes into one announcement.
  return (
    <Touchable
      {...button}
      label={list(title, minutes)}
      disabled={button.busy}
      style={(pressed) => [bordered, CHIP, (pressed || button.busy) && { opacity: 0.7 }]}
    >
      <View style={[circle(36), { backgroundColor: primary }]}>
        <Icon d={PLAY_PATH} size={16} strokeWidth={2.4} color={inkInverse} />
      </View>
      <View>
        <AppText variant="callout" bold numberOfLines={2}>
          {title}
        </AppText>
        <AppText variant="micro" tone="muted">
          {minutes}
        </AppText>
      </View>
    </Touchable>
  );
};

/**
 * space-between makes the gaps across, so only the gap between rows is set. Four tiles of 22%
 * leave 12% for three gaps; two of 47% leave 6% for one.
 */
const TILES: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'space-between',
  rowGap: 12,
};

// The strip runs from edge to edge, and leaves room for the keyboard's focus ring.
const STRIP: ViewStyle = { flexGrow: 0, marginHorizontal: -20, marginVertical: -4 };

/**
 * The padding gives back what the strip's negative margins take: 20 at the sides lines the first
 * chip up with the content around it, and 4 above and below keeps the chips at their normal
 * distance.
 */
const STRIP_CONTENT: ViewStyle = { gap: 8, paddingHorizontal: 20, paddingVertical: 4 };

const CHIP: ViewStyle = { ...ROW, gap: 10, padding: 8, paddingEnd: 18, borderRadius: radii.pill };
