import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Translator } from '@/i18n';
import { AppText, createStyles, type Palette, radii, usePalette } from '@/ui';
import { cameraActive, type ScanPhase } from '../capture/flow';
import { isSoft } from '../capture/position';
import type { ScanState } from '../capture/session';
import { useScanTexts } from '../format';
import { type TiltStatus, tiltStatusOf } from '../geometry/tilt';

export type StagePhase = Extract<ScanPhase, { step: unknown }>;

/** What to do next, large enough to be read from where the person stands. */
export const StagePanel = ({ phase, state }: { phase: StagePhase; state: ScanState }) => {
  const { t, decimal, digits } = useScanTexts();
  const palette = usePalette();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const isLive = cameraActive(phase);
  const status = statusOf(phase, t, digits);
  const [ground, ink] = TONES[status?.tone ?? 'plain'];
  const tilt = tiltStatusOf(state.tilt);
  const degrees = digits(Math.round(state.tilt?.tiltDeg ?? 0));
  return (
    <View style={[styles.panel, { paddingBottom: 12 + bottom }]}>
      {state.cameraFailed && (
        <AppText
          variant="heading"
          tone="danger"
          role="alert"
          style={styles.centred}
          testID="bodyscan-camera-failed"
        >
          {t('bodyScan.camera.failed')}
        </AppText>
      )}
      {status && (
        <View style={styles.statusPlace}>
          <View style={[styles.status, { backgroundColor: palette[ground] }]}>
            <AppText
              weight="extrabold"
              aria-live="polite"
              role={status.tone === 'warn' ? 'alert' : undefined}
              style={[styles.instruction, { color: palette[ink] }]}
              testID="bodyscan-status"
            >
              {status.text}
            </AppText>
          </View>
        </View>
      )}
      {isLive && (
        <AppText variant="heading" numberOfLines={2} style={styles.centred}>
          {t(`bodyScan.stepShort.${phase.step}`)}
        </AppText>
      )}
      <View style={styles.row}>
        <View style={[styles.dot, { backgroundColor: palette[DOTS[tilt]] }]} />
        {isLive ? (
          <View style={styles.lines}>
            <AppText variant="caption" tone="muted" testID="bodyscan-tilt">
              {tilt === 'unknown'
                ? t('bodyScan.tilt.unknown')
                : t(tilt === 'tilted' ? 'bodyScan.tilt.adjust' : 'bodyScan.tilt.ok', { degrees })}
            </AppText>
            {/* Its line stays, so that the picture above does not jump when the person is found. */}
            <AppText variant="caption" tone="muted" testID="bodyscan-distance">
              {state.distanceCm === null
                ? '\u00A0'
                : t('bodyScan.distance', { meters: decimal(state.distanceCm / 100) })}
            </AppText>
          </View>
        ) : (
          <AppText variant="heading" style={styles.processing} testID="bodyscan-processing">
            {t('bodyScan.processing')}
          </AppText>
        )}
      </View>
    </View>
  );
};

const TONES = {
  ok: ['primarySoft', 'primaryInk'],
  plain: ['surfaceSunken', 'ink'],
  warn: ['accentSoft', 'accentStrong'],
} as const;

const DOTS: Record<TiltStatus, keyof Palette> = {
  unknown: 'lineStrong',
  ok: 'primary',
  tilted: 'accent',
  moving: 'accent',
};

const statusOf = (
  phase: StagePhase,
  t: Translator,
  digits: (value: number) => string,
): { text: string; tone: keyof typeof TONES } | null => {
  if (phase.kind === 'countdown') {
    const seconds = digits(phase.remaining);
    return { text: t('bodyScan.live.countdown', { seconds }), tone: 'ok' };
  }
  if (phase.kind === 'capturing') return { text: t('bodyScan.live.capturing'), tone: 'ok' };
  if (phase.kind !== 'position') return null;
  const { guide, notice } = phase;
  if (guide === 'hold_still') return { text: t('bodyScan.live.hold_still'), tone: 'ok' };
  if (guide) return { text: t(`bodyScan.live.${guide}`), tone: isSoft(guide) ? 'plain' : 'warn' };
  if (notice) return { text: t(`bodyScan.notice.${notice}`), tone: 'warn' };
  return { text: t('bodyScan.live.checking'), tone: 'plain' };
};

/** Three lines. A longer instruction grows upwards over the picture, which so keeps its size. */
const STATUS_HEIGHT = 138;

const useStyles = createStyles(({ surface }) => ({
  panel: { gap: 8, padding: 12, backgroundColor: surface },
  statusPlace: { height: STATUS_HEIGHT, justifyContent: 'flex-end' },
  status: {
    minHeight: STATUS_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radii.lg,
  },
  // Twice the size of running text, whatever the phone's setting: more would hide the picture.
  instruction: { fontSize: 32, lineHeight: 42, textAlign: 'center' },
  centred: { textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 8, paddingHorizontal: 8 },
  dot: { width: 10, height: 10, borderRadius: radii.pill },
  lines: { flex: 1 },
  processing: { flex: 1, paddingVertical: 8 },
}));
