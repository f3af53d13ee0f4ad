/*
 * Renders the top of a sleep screen: a centred scene picture, as large as the caller asks, above
 * the title and lead it is given.
 */
import { View } from 'react-native';
import { ZizuSceneArt } from '@/features/companion';
import { ScreenLead } from '@/ui';

type SleepHeadingProps = { sceneSize: number; title: string; lead: string };

export const SleepHeading = ({ sceneSize, title, lead }: SleepHeadingProps) => (
  <View style={{ gap: 4 }}>
    <View style={{ alignItems: 'center', marginBottom: 8 }}>
      <ZizuSceneArt scene="sleep-time" size={sceneSize} />
    </View>
    <ScreenLead title={title} lead={lead} />
  </View>
);
