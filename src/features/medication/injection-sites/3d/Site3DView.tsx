import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { type QualityLevel, type SceneHandle, SceneView } from '@/ui/scene3d';
import {
  parseSiteSceneEvent,
  SITE_RECEIVER,
  type SiteSceneEvent,
  type SiteSceneMessage,
} from './messages';

export type Site3DHandle = { send: (message: SiteSceneMessage) => void };

type Site3DViewProps = {
  /** The level at which the page starts; null lets it find one. */
  quality: QualityLevel | null;
  onQuality: (level: QualityLevel) => void;
  onMessage: (event: SiteSceneEvent) => void;
  ref?: Ref<Site3DHandle>;
};

/** Zizu in 3D, to be turned and touched. It fills its parent. */
export const Site3DView = ({ quality, onQuality, onMessage, ref }: Site3DViewProps) => {
  const scene = useRef<SceneHandle>(null);
  const html = usePage(() => onMessage({ type: 'failed', message: 'load' }));
  useImperativeHandle(ref, () => ({ send: (message) => scene.current?.send(message) }), []);
  if (html === null) return null;
  return (
    <SceneView
      ref={scene}
      html={html}
      receiver={SITE_RECEIVER}
      quality={quality}
      onQuality={onQuality}
      onData={(text) => {
        const event = parseSiteSceneEvent(text);
        if (event) onMessage(event);
      }}
      onFailure={(message) => onMessage({ type: 'failed', message })}
      testID="site-scene"
    />
  );
};

/** The page is far larger than the screen around it, which therefore does not wait for it. */
const usePage = (onFailure: () => void): string | null => {
  const [html, setHtml] = useState<string | null>(null);
  const fail = useRef(onFailure);
  fail.current = onFailure;
  useEffect(() => {
    let isOpen = true;
    import('./page').then(
      ({ SITE_3D_HTML }) => isOpen && setHtml(SITE_3D_HTML),
      () => isOpen && fail.current(),
    );
    return () => {
      isOpen = false;
    };
  }, []);
  return html;
};
