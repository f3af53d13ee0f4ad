import type { ComponentProps } from 'react';
import { Dimensions, View } from 'react-native';
import { ZizuSceneArt } from '@/features/companion';

type SceneAboveProps = Pick<ComponentProps<typeof ZizuSceneArt>, 'scene' | 'size'>;

/** Zizu above a question. On a short phone he leaves room for its answers. */
export const SceneAbove = ({ scene, size }: SceneAboveProps) => (
  <View style={{ alignItems: 'center' }}>
    <ZizuSceneArt scene={scene} size={sizeOnPhone(size)} />
  </View>
);

export const sizeOnPhone = (size: number): number => (isShortPhone() ? (size * 2) / 3 : size);

/** Of the whole phone: the window grows and shrinks with the keyboard, and Zizu would with it. */
export const isShortPhone = (): boolean => Dimensions.get('screen').height < 700;
