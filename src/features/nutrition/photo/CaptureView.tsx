/*
 * Shows the live camera picture and takes one photo of the plate. The preview hands over a feed,
 * which enables the shutter; a press takes a frame from it, prepares it and passes the unfinished
 * promise to `estimate.capture`. Progress and failures after that belong to the estimate, so this
 * view keeps only the feed and a busy flag.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslator } from '@/i18n';
import { type CameraFeed, CameraPreview } from '@/platform/camera/CameraPreview';
import { MAX_EDGE_PX, preparePhoto } from '@/platform/photos';
import { AppText, Button, hairline, radii, spacing, usePalette, useScreenFocused } from '@/ui';
import { layout } from '../components/layout';
import { useFoodText } from '../components/useFoodText';
import type { PhotoEstimate } from './hooks';

/** The back camera with its shutter. */
export const CaptureView = ({ estimate }: { estimate: PhotoEstimate }) => {
  const { t } = useTranslator();
  const { line, surfaceSunken } = usePalette();
  const [feed, setFeed] = useState<CameraFeed | null>(null);
  const [isBusy, setBusy] = useState(false);

  // Gives null without a feed and rejects when the frame or its preparation fails.
  // `estimate.capture` shows the same camera failure for both, so nothing is caught here.
  const take = async () => {
    try {
      setBusy(true);
      return feed && (await preparePhoto(await feed.takeFrame()));
    } finally {
      // Runs after a failure too; otherwise the shutter would stay busy.
      setBusy(false);
    }
  };

  // The preview is active only while the screen has focus, and it is asked for a long edge a
  // quarter above `MAX_EDGE_PX`.
  return (
    <View
      style={[
        styles.box,
        { borderWidth: hairline(), borderColor: line, backgroundColor: surfaceSunken },
      ]}
    >
      <CameraPreview
        facing="back"
        active={useScreenFocused()}
        longEdgePx={MAX_EDGE_PX * 1.25}
        onFeed={setFeed}
        onError={estimate.onCameraError}
        testID="scan-preview"
      />
      <CaptureGuide />
      <Button
        icon="camera"
        label={t('nutrition.scan.capture')}
        disabled={!feed}
        busy={isBusy}
        onPress={() => estimate.capture(take())}
        testID="scan-capture"
      />
    </View>
  );
};

/** It lies on the camera's picture, so its colours do not follow the theme. */
const CaptureGuide = () => {
  const { t } = useFoodText();
  // Touches pass through the guide, and it is hidden from screen readers.
  return (
    <View aria-hidden style={[layout.over, layout.centre, { pointerEvents: 'none' }]}>
      <View style={styles.oval} />
      <AppText variant="caption" bold style={styles.angle}>
        {t('nutrition.analysis.angle')}
      </AppText>
    </View>
  );
};

/**
 * The box is upright: 300 wide makes it 400 high. The oval is half as high as it is wide, so
 * across an overlay of 300 it measures 234 by 117.
 */
const styles = StyleSheet.create({
  box: {
    aspectRatio: 3 / 4,
    justifyContent: 'flex-end',
    padding: spacing.md,
    borderRadius: radii.lg,
    overflow: 'hidden',
  },
  oval: {
    width: '78%',
    aspectRatio: 2,
    borderRadius: '50%',
    borderWidth: 2,
    borderStyle: 'dashed',
    borderColor: 'rgba(255, 255, 255, 0.9)',
  },
  angle: {
    position: 'absolute',
    top: 12,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radii.pill,
    color: '#FFFFFF',
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
});
