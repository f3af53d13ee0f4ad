import { Suspense } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SCAN_PHOTOS } from '@/features/body';
import type { PlainKey } from '@/i18n';
import { AppText, IconButton, radii, usePalette, useReducedMotion } from '@/ui';
import { cameraActive } from '../capture/flow';
import type { ScanSession, ScanState } from '../capture/session';
import type { BodyScanDevice } from '../device/types';
import { useScanTexts } from '../format';
import { BodyGuide, type GuideTone } from './BodyGuide';
import { Pill } from './Pill';
import { ScanWindow } from './ScanWindow';
import { StagePanel, type StagePhase } from './StagePanel';
import { type ScanStatus, WAIT_AT } from './sweep';
import { SCAN_COLORS } from './sweep-drawing';

type CameraStageProps = {
  phase: StagePhase;
  state: ScanState;
  session: ScanSession;
  device: BodyScanDevice;
  onClose: () => void;
};

/** The camera or the photo just taken, above what to do next. */
export const CameraStage = (props: CameraStageProps) => {
  const { top } = useSafeAreaInsets();
  return (
    <View
      style={{ flex: 1, backgroundColor: SCAN_COLORS.ground, paddingTop: top }}
      testID="bodyscan-camera-stage"
    >
      <View style={{ flex: 1 }}>
        {cameraActive(props.phase) ? <Preview {...props} /> : <TakenPhoto {...props} />}
      </View>
      <StagePanel phase={props.phase} state={props.state} />
    </View>
  );
};

const Preview = ({ phase, state, session, device, onClose }: CameraStageProps) => {
  const { t, digits } = useScanTexts();
  const { mint } = usePalette();
  return (
    <>
      <Suspense>
        <device.CameraView
          {...session.slots}
          active={state.isInFront}
          onError={session.onCameraError}
        />
      </Suspense>
      <BodyGuide view={phase.step} tone={toneOf(phase)} />
      {phase.kind === 'countdown' && (
        <View
          role="timer"
          aria-live="polite"
          aria-label={t('bodyScan.countdown', { seconds: digits(phase.remaining) })}
          style={[StyleSheet.absoluteFill, styles.middle]}
        >
          <View style={[styles.disc, styles.middle, { borderColor: mint }]}>
            <AppText weight="extrabold" style={styles.number} testID="bodyscan-countdown">
              {digits(phase.remaining)}
            </AppText>
          </View>
        </View>
      )}
      <View style={styles.bar}>
        <IconButton
          icon="close"
          kind="plain"
          accessibilityLabel={t('bodyScan.cancel')}
          onPress={onClose}
          testID="bodyscan-cancel"
        />
        <Pill accessibilityRole="header" style={styles.step} testID="bodyscan-step">
          {t('bodyScan.stepPill', {
            current: digits(SCAN_PHOTOS.indexOf(phase.step) + 1),
            total: digits(SCAN_PHOTOS.length),
            step: t(`bodyScan.stepShortTitle.${phase.step}`),
          })}
        </Pill>
      </View>
    </>
  );
};

const TakenPhoto = ({ phase, state, session }: CameraStageProps) => {
  const { t, digits } = useScanTexts();
  const failure = phase.kind === 'scanned' ? phase.failure : null;
  const result = failure ? 'failed' : 'ok';
  return (
    <ScanWindow
      photo={state.photo}
      overlay={state.overlay}
      status={phase.kind === 'scanned' ? result : 'running'}
      reduceMotion={useReducedMotion()}
      onFinished={session.continue}
      stageFor={(progress, status) => t(stageOf(progress, status))}
      percent={(percent) => t('bodyScan.scan.percent', { percent: digits(percent) })}
      failure={failure && t(`bodyScan.notice.${failure}`)}
    />
  );
};

const toneOf = (phase: StagePhase): GuideTone => {
  if (phase.kind !== 'position') return 'counting';
  return phase.guide === 'hold_still' ? 'ready' : 'idle';
};

/** Each text with the progress from which it shows. */
const STAGES: Record<ScanStatus, [from: number, text: PlainKey][]> = {
  running: [
    [0, 'bodyScan.scan.pose'],
    [WAIT_AT, 'bodyScan.scan.silhouette'],
  ],
  ok: [
    [0, 'bodyScan.scan.silhouette'],
    [0.8, 'bodyScan.scan.measuring'],
    [1, 'bodyScan.scan.done'],
  ],
  failed: [[0, 'bodyScan.scan.rejected']],
};

const stageOf = (progress: number, status: ScanStatus): PlainKey =>
  STAGES[status].findLast(([from]) => progress >= from)![1];

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    padding: 12,
  },
  // One size, whatever the phone's setting: a wider pill would lie on the outline's head.
  // Beside a narrow picture it lies on a ground of its own colour, and needs an edge.
  step: {
    fontSize: 16,
    lineHeight: 24,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: SCAN_COLORS.standIn,
  },
  middle: { alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: 148,
    height: 148,
    borderWidth: 4,
    borderRadius: radii.pill,
    backgroundColor: SCAN_COLORS.pill,
  },
  number: { fontSize: 104, lineHeight: 140, color: SCAN_COLORS.ink },
});
