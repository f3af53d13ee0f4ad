/*
 * Loads the page's HTML, shows it in a `SceneView` and passes on what it says as garden events. A
 * failed load and a failing scene both become an `error` event, so the owner hears of them in one
 * place.
 */
import type { Ref } from 'react';
import { type QualityLevel, type SceneHandle, SceneView, useScenePage } from '@/ui/scene3d';
import {
  GARDEN_RECEIVER,
  type GardenSceneEvent,
  type GardenSceneMessage,
  parseSceneEvent,
} from './messages';

export type Garden3DHandle = SceneHandle<GardenSceneMessage>;

type Garden3DViewProps = {
  /** The level at which the page starts; null lets it find one. */
  quality: QualityLevel | null;
  onQuality: (level: QualityLevel) => void;
  onMessage: (event: GardenSceneEvent) => void;
  ref?: Ref<Garden3DHandle>;
};

/** The garden's page. It fills its parent. */
export const Garden3DView = ({ onMessage, ...view }: Garden3DViewProps) => {
  const fail = (message: string) => onMessage({ type: 'error', message });
  const hear = (text: string) => {
    const event = parseSceneEvent(text);
    // Text that gives no event is dropped.
    if (event) onMessage(event);
  };
  const html = useScenePage(loadPage, () => fail('load'));
  if (html === null) return null;
  return (
    <SceneView
      {...view}
      html={html}
      receiver={GARDEN_RECEIVER}
      onData={hear}
      onFailure={fail}
      testID="garden-scene"
    />
  );
};

/**
 * Imported on demand: importing this view does not bring the page's HTML along.
 */
const loadPage = async () => (await import('./page')).GARDEN_3D_HTML;
