import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type CameraFeed, CameraPreview } from '../camera/CameraPreview';
import { type FromReader, firstProductCode } from './codes';

export type BarcodeViewProps = {
  active: boolean;
  /** Comes again for every picture in which the code is still seen. */
  onCode: (code: string) => void;
  onError: () => void;
};

/** The back camera, filling the view around it. No picture is kept or leaves the phone. */
export const BarcodeView = ({ active, ...told }: BarcodeViewProps) => {
  const [feed, setFeed] = useState<CameraFeed | null>(null);
  const reader = useRef<Worker>(null);
  const onCode = useEffectEvent((code: string) => told.onCode(code));
  const onError = useEffectEvent(() => told.onError());

  useEffect(() => {
    const worker = new Worker(new URL('./reader.worker.ts', import.meta.url), { type: 'module' });
    worker.onerror = () => onError();
    reader.current = worker;
    return () => worker.terminate();
  }, []);

  useEffect(() => {
    const worker = reader.current;
    if (!feed || !worker) return;
    let isWanted = true;
    let timer: ReturnType<typeof setTimeout>;
    const lookSoon = () => {
      clearTimeout(timer);
      if (isWanted) timer = setTimeout(look, PAUSE_MS);
    };
    // The next picture is taken only when the last one has been read.
    const look = () =>
      feed.takeFrame().then((frame) => worker.postMessage(frame, [frame]), lookSoon);
    worker.onmessage = ({ data }: MessageEvent<FromReader>) => {
      if (data.kind === 'failed') return onError();
      const code = firstProductCode(data.codes);
      if (code) onCode(code);
      lookSoon();
    };
    look();
    return () => {
      isWanted = false;
      clearTimeout(timer);
      worker.onmessage = null;
    };
  }, [feed]);

  return (
    <CameraPreview
      facing="back"
      active={active}
      longEdgePx={PICTURE_PX}
      onFeed={setFeed}
      onError={told.onError}
      testID="barcode-preview"
    />
  );
};

const PAUSE_MS = 80;
/** Enough for a small code at the distance at which a phone can focus. */
const PICTURE_PX = 1280;
