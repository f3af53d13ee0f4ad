import { View } from 'react-native';
import { AppText } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { ZIZU_POSES, type ZizuPoseName } from '../art';
import { ZizuArt } from '../components/ZizuArt';
import { ZizuSceneArt } from '../components/ZizuSceneArt';
import { ZIZU_SCENES, type ZizuSceneName } from '../scenes';

export const section: GallerySection = {
  id: 'zizu',
  title: 'Zizu',
  render: () => (
    <View style={GRID}>
      {(Object.keys(ZIZU_POSES) as ZizuPoseName[]).map((pose) => (
        <Cell key={pose} name={pose}>
          <ZizuArt pose={pose} width={105} height={140} />
        </Cell>
      ))}
      {(Object.keys(ZIZU_SCENES) as ZizuSceneName[]).map((scene) => (
        <Cell key={scene} name={scene}>
          <ZizuSceneArt scene={scene} size={140} />
        </Cell>
      ))}
    </View>
  ),
};

const Cell = ({ name, children }: { name: string; children: React.ReactNode }) => (
  <View style={{ alignItems: 'center', gap: 4 }}>
    {children}
    <AppText variant="tab" tone="muted">
      {name}
    </AppText>
  </View>
);

const GRID = { flexDirection: 'row', flexWrap: 'wrap', gap: 12 } as const;
