import { useRef, useState } from 'react';
import { View } from 'react-native';
import { Button, Segmented, SwitchRow } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { createNativeFeedbackDevice } from '../native-device';
import { createFeedback, FEEDBACK_ANIMALS, FEEDBACK_KINDS, type FeedbackAnimal } from '../plan';

export const section: GallerySection = {
  id: 'feedback',
  title: 'Sounds and haptics',
  render: () => {
    const [settings, setSettings] = useState({ haptics: true, sound: true });
    const [animal, setAnimal] = useState<FeedbackAnimal>('panda');
    const current = useRef(settings);
    current.current = settings;
    const [feedback] = useState(() =>
      createFeedback({ device: createNativeFeedbackDevice(), settings: () => current.current }),
    );
    return (
      <View style={{ gap: 18 }}>
        {(['haptics', 'sound'] as const).map((name) => (
          <SwitchRow
            key={name}
            label={name}
            value={settings[name]}
            onValueChange={(value) => setSettings({ ...settings, [name]: value })}
            testID={`set-${name}`}
          />
        ))}
        <Segmented
          stretch
          label="Animal"
          segments={FEEDBACK_ANIMALS.map((value) => ({ value, label: value }))}
          selected={animal}
          onSelect={setAnimal}
        />
        {FEEDBACK_KINDS.map((kind) => (
          <Button
            key={kind}
            label={kind}
            onPress={() => feedback.play(kind, animal)}
            testID={`play-${kind}`}
          />
        ))}
      </View>
    );
  },
};
