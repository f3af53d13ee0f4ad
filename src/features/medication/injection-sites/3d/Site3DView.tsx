import type { Ref } from 'react';
import { type QualityLevel, type SceneHandle, SceneView, useScenePage } from '@/ui/scene3d';
import {
  parseSiteSceneEvent,
  SITE_RECEIVER,
  type SiteSceneEvent,
  type SiteSceneMessage,
} from './messages';

export type Site3DHandle = SceneHandle<SiteSceneMessage>;

type Site3DViewProps = {
  /** The level at which the page starts; null lets it find one. */
  quality: QualityLevel | null;
  onQuality: (level: QualityLevel) => void;
  onMessage: (event: SiteSceneEvent) => void;
  ref?: Ref<Site3DHandle>;
};

/** Zizu in 3D, to be turned and touched. It fills its parent. */
export const Site3DView = ({ quality, onQuality, onMessage, ref }: Site3DViewProps) => {
  const html = useScenePage(loadPage, () => onMessage({ type: 'failed', message: 'load' }));
  if (html === null) return null;
  return (
    <SceneView
      ref={ref}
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

const loadPage = async () => (await import('./page')).SITE_3D_HTML;
