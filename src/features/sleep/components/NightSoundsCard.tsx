import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { formatDayMonth, formatTime, useTranslator } from '@/i18n';
import type { NightSoundsDevice } from '@/platform/night-sounds';
import {
  AppText,
  Button,
  Card,
  Chip,
  DottedLine,
  IconButton,
  LiveArea,
  useLayoutDirection,
  useMoveFocus,
  usePalette,
  VemuIcon,
} from '@/ui';
import { type NightRecording, summarize, timeline } from '../recordings';
import { CardHead } from './CardHead';
import { useNightSounds } from './useNightSounds';

const LISTED_NIGHTS = 7;
const POINTS = ['times', 'phone', 'others', 'charge'] as const;
const MIN_MARK_PERCENT = 0.6;

export const NightSoundsCard = ({ recorder }: { recorder: NightSoundsDevice }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { running, startedAt, nights, busy, notice, start, stop, forget } =
    useNightSounds(recorder);
  const [toggle, moveFocus] = useMoveFocus('control');
  return (
    <Card testID="night-sounds">
      <CardHead icon={<VemuIcon name="sleep" size={36} />} title={t('sleep.sounds.title')}>
        <Chip tone="soft" label={t('sleep.sounds.beta')} />
      </CardHead>
      <LiveArea>
        {running && (
          <AppText bold testID="night-sounds-listening">
            {startedAt === null
              ? t('sleep.sounds.listening')
              : t('sleep.sounds.listeningSince', {
                  time: formatTime(new Date(startedAt), preferences),
                })}
          </AppText>
        )}
      </LiveArea>
      {running ? (
        <AppText variant="caption" tone="muted">
          {t('sleep.sounds.listeningHint')}
        </AppText>
      ) : (
        <Promises />
      )}
      <LiveArea>
        {notice && !running && <AppText tone="danger">{t(`sleep.sounds.${notice}`)}</AppText>}
      </LiveArea>
      <View ref={toggle}>
        <Button
          icon={running ? undefined : 'mic'}
          label={t(running ? 'sleep.sounds.stop' : 'sleep.sounds.start')}
          busy={busy}
          onPress={running ? stop : start}
          testID="night-sounds-toggle"
        />
      </View>
      {nights.slice(0, LISTED_NIGHTS).map((night) => (
        <RecordedNight
          key={night.id}
          night={night}
          onForget={() => forget(night.id).then(moveFocus)}
        />
      ))}
    </Card>
  );
};

const Promises = () => {
  const { t } = useTranslator();
  return (
    <>
      <AppText>{t('sleep.sounds.intro')}</AppText>
      <View role="list" style={{ gap: 4 }}>
        {POINTS.map((point) => (
          <View key={point} role="listitem" style={{ flexDirection: 'row', gap: 6 }}>
            <AppText variant="caption" tone="muted" aria-hidden>
              •
            </AppText>
            <AppText variant="caption" tone="muted" style={{ flex: 1 }}>
              {t(`sleep.sounds.points.${point}`)}
            </AppText>
          </View>
        ))}
      </View>
    </>
  );
};

const RecordedNight = ({ night, onForget }: { night: NightRecording; onForget: () => void }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { primary, surfaceSunken } = usePalette();
  const dayId = useId();
  const { endedAt, count, soundMinutes: minutes } = summarize(night);
  const day = formatDayMonth(new Date(night.startedAt), preferences, t);
  const times = [night.startedAt, endedAt]
    .map((time) => formatTime(new Date(time), preferences))
    .join('–');
  // Digits alone would run from the left, against the line below them.
  const lead = useLayoutDirection() === 'rtl' ? '\u200F' : '';
  const heard = count === 0 ? t('sleep.sounds.none') : t('sleep.sounds.counts', { count, minutes });
  return (
    <View style={{ gap: 8 }} testID="recorded-night">
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
        <View style={{ flex: 1 }}>
          <AppText id={dayId} bold>
            {day}
          </AppText>
          <DottedLine tone="muted">
            {[lead + times, heard].join(t('medication.metaSeparator'))}
          </DottedLine>
        </View>
        <IconButton
          kind="plain"
          icon="trash"
          accessibilityLabel={t('sleep.sounds.forget')}
          describedBy={dayId}
          onPress={onForget}
        />
      </View>
      <View
        role="img"
        aria-label={[day, times, heard].join(t('common.listSeparator'))}
        style={[LINE, { backgroundColor: surfaceSunken }]}
      >
        <Marks night={night} color={primary} />
      </View>
    </View>
  );
};

/** One path, since a night can have thousands of sounds. */
const Marks = ({ night, color }: { night: NightRecording; color: string }) => {
  const isMirrored = useLayoutDirection() === 'rtl';
  const marks = timeline(night).map(({ start, width }) => {
    const length = Math.max(MIN_MARK_PERCENT, 100 * width);
    const from = Math.min(100 * start, 100 - length);
    const left = isMirrored ? 100 - from - length : from;
    return `M${left.toFixed(2)} 0h${length.toFixed(2)}v1H${left.toFixed(2)}z`;
  });
  return (
    <svg
      viewBox="0 0 100 1"
      preserveAspectRatio="none"
      width="100%"
      height="100%"
      aria-hidden="true"
    >
      <path d={marks.join('')} fill={color} />
    </svg>
  );
};

const LINE: ViewStyle = { overflow: 'hidden', height: 10, borderRadius: 5 };
