/*
 * Shows one animal at rest by handing a companion renderer fixed inputs: idle mood, no reaction,
 * no accessory and reduced motion. With the default Skia renderer, this takes the still path,
 * which draws one picture and runs no frame loop.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { CompanionRenderer, CompanionRendererProps } from '../renderer';
import { SkiaCompanionRenderer } from './SkiaCompanionRenderer';

export type CompanionPortraitProps = Pick<CompanionRendererProps, 'animal' | 'size' | 'room'> & {
  renderer?: CompanionRenderer;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** An animal that keeps still. */
export const CompanionPortrait = ({
  renderer: Renderer = SkiaCompanionRenderer,
  style,
  testID,
  ...look
}: CompanionPortraitProps) => (
  <View aria-hidden style={[{ width: look.size, height: look.size }, style]} testID={testID}>
    <Renderer
      {...look}
      mood="idle"
      reactionKey={0}
      reactionClip="happy"
      reacting={false}
      reducedMotion
      accessory={null}
      feeling={null}
    />
  </View>
);
