import { useEffect, useRef, useState } from 'react';
import type { BodyScanModule } from '@/platform/body-scan';
import { type CameraFeed, CameraPreview } from '@/platform/camera/CameraPreview';
import { jpegOfFrame } from '@/platform/camera/jpeg';
import { realTimers } from '@/platform/time';
import { createPhotoCalls } from './photos';
import type { CameraViewProps } from './types';

/** The front camera. One that stops is opened again, since nobody stands near to do it. */
export const BodyCameraView = ({
  active,
  captureRef,
  probeRef,
  onError,
  module,
}: CameraViewProps & { module: BodyScanModule }) => {
  const feed = useRef<CameraFeed>(null);
  const [isStopped, setStopped] = useState(false);

  useEffect(() => {
    const calls = createPhotoCalls(module, async () => {
      if (!feed.current) throw new Error('The camera is off');
      return jpegOfFrame(await feed.current.takeFrame());
    });
    captureRef.current = calls.capture;
    probeRef.current = calls.probe;
    return () => {
      captureRef.current = null;
      probeRef.current = null;
    };
  }, [module, captureRef, probeRef]);

  useEffect(() => {
    if (!isStopped) return;
    const timer = realTimers.set(() => setStopped(false), REOPEN_MS);
    return () => realTimers.clear(timer);
  }, [isStopped]);

  return (
    <CameraPreview
      facing="front"
      // The outline beside it stands for a place between the picture's upper and lower edge.
      wholeHeight
      active={active && !isStopped}
      onFeed={(next) => {
        feed.current = next;
      }}
      onError={() => {
        setStopped(true);
        onError();
      }}
      testID="bodyscan-preview"
    />
  );
};

const REOPEN_MS = 1000;
