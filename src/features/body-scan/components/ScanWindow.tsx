import { useMemo } from 'react';
import { type Animated, StyleSheet, View } from 'react-native';
import { Canvas } from '@/ui/canvas';
import { type Photo, recordPhoto, usePhoto } from '@/ui/canvas/photo';
import type { ScanPhoto } from '../device/types';
import type { ScanOverlay } from '../geometry/readings';
import { Fitted, type Size } from './Fitted';
import { Pill } from './Pill';
import { type ScanStatus, useSweep } from './sweep';
import { SCAN_COLORS, standInFrame, sweepFrames } from './sweep-drawing';

const PHOTO_ASPECT = 0.75;

type ScanWindowProps = {
  photo: ScanPhoto | null;
  overlay: ScanOverlay | null;
  status: ScanStatus;
  reduceMotion: boolean;
  /** Once for each result, when it has been shown. */
  onFinished: () => void;
  stageFor: (progress: number, status: ScanStatus) => string;
  percent: (percent: number) => string;
  failure: string | null;
  testID?: string;
};

/** The photo that was just taken, with a sweep that uncovers what was found in it. */
export const ScanWindow = ({
  photo,
  failure,
  testID = 'bodyscan-scan-window',
  ...props
}: ScanWindowProps) => {
  const { status, reduceMotion } = props;
  const { value, percent } = useSweep(status, reduceMotion, props.onFinished);
  const decoded = usePhoto(photo?.jpegBase64 ?? null, photo?.orientation);
  const aspect = decoded ? decoded.width / decoded.height : PHOTO_ASPECT;
  const stage = props.stageFor(percent / 100, status);
  return (
    <Fitted testID={testID}>
      {(room) => {
        const width = Math.min(room.width, room.height * aspect);
        const box = { width, height: width / aspect };
        return (
          <View style={box}>
            <View
              role="progressbar"
              aria-label={stage}
              aria-valuemin={0}
              aria-valuemax={100}
              aria-valuenow={percent}
            >
              <Drawing {...props} {...box} photo={decoded} value={value} />
            </View>
            <View style={styles.top}>
              <Pill aria-live="polite" testID="bodyscan-stage">
                {stage}
              </Pill>
              {!reduceMotion && (
                <Pill style={styles.percent} testID="bodyscan-percent">
                  {props.percent(percent)}
                </Pill>
              )}
            </View>
            {status === 'failed' && failure && (
              <Pill variant="title" role="alert" style={styles.failure} testID="bodyscan-retake">
                {failure}
              </Pill>
            )}
          </View>
        );
      }}
    </Fitted>
  );
};

type DrawingProps = Size &
  Pick<ScanWindowProps, 'overlay' | 'status' | 'reduceMotion'> & {
    photo: Photo | null;
    value: Animated.Value;
  };

/** Two canvases, so that the photo is not drawn again for each step of the sweep. */
const Drawing = ({ photo, overlay, status, reduceMotion, value, width, height }: DrawingProps) => {
  const below = useMemo(
    () => (photo ? [{ picture: recordPhoto(photo) }] : standInFrame(overlay, { width, height })),
    [photo, overlay, width, height],
  );
  const above = useMemo(
    () =>
      sweepFrames(
        { overlay, isFailed: status === 'failed', hasBand: !reduceMotion },
        { width, height },
      ),
    [overlay, status, reduceMotion, width, height],
  );
  return (
    <>
      <Canvas width={width} height={height} frame={below} />
      <View style={StyleSheet.absoluteFill}>
        <Canvas width={width} height={height} frame={above} progress={value} />
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  top: {
    position: 'absolute',
    top: 12,
    start: 12,
    end: 12,
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    gap: 8,
  },
  percent: { flexShrink: 0 },
  failure: {
    position: 'absolute',
    bottom: 16,
    start: 12,
    end: 12,
    borderWidth: 2,
    borderColor: SCAN_COLORS.failed,
  },
});
