import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { AppText, Card } from '../../controls';
import { useReducedMotion } from '../../hooks';
import { type SceneHandle, SceneView } from '../../scene3d';
import { usePalette } from '../../theme';
import type { GallerySection } from '../section';

const pages = import.meta.glob<string>('../scenes/turning.scene.ts', {
  query: '?page',
  import: 'default',
});

const Turning = () => {
  const { primary } = usePalette();
  const reduced = useReducedMotion();
  const scene = useRef<SceneHandle>(null);
  const [html, setHtml] = useState<string>();
  const [news, setNews] = useState<string[]>([]);
  const isReady = news.some((text) => text.includes('ready'));
  const tell = (text: string) => setNews((before) => [...before, text]);

  useEffect(() => {
    pages['../scenes/turning.scene.ts']?.().then(setHtml, () => {});
  }, []);

  useEffect(() => {
    if (isReady) scene.current?.send({ type: 'state', color: primary, reduced });
  }, [isReady, primary, reduced]);

  return (
    <Card>
      <View style={{ height: 240 }}>
        {html && (
          <SceneView
            ref={scene}
            html={html}
            receiver="turning"
            quality={4}
            onData={tell}
            onQuality={(level) => tell(`quality ${level}`)}
            onFailure={tell}
            testID="scene"
          />
        )}
      </View>
      <AppText variant="caption" tone="muted" testID="scene-news">
        {news.join(' · ')}
      </AppText>
    </Card>
  );
};

export const section: GallerySection = {
  id: 'scene',
  title: '3D scene',
  render: () => <Turning />,
};
