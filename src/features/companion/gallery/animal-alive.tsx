import {
  ACCESSORIES,
  type Accessory,
  BREATHE_GUIDE_STILL,
  breathPhaseAt,
  CLIP_IDS,
  type ClipId,
  companionSpot,
  ROOM_SIZE,
} from '@design/companion/core';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { everyFrame } from '@/platform/frames';
import { createObservableStore } from '@/platform/observable';
import { OptionGroup, SwitchRow, useResolvedColorScheme } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { Companion } from '../components/Companion';
import { COMPANION_MOODS, type CompanionAnimal, type CompanionMood } from '../moods';
import { CompanionPicker } from '../vector/CompanionPicker';
import { RoomBackdrop } from '../vector/RoomBackdrop';
import { SkiaCompanionRenderer } from '../vector/SkiaCompanionRenderer';

export const section: GallerySection = {
  id: 'animal-alive',
  title: 'An animal in its room',
  render: () => {
    const scheme = useResolvedColorScheme();
    const [animal, setAnimal] = useState<CompanionAnimal>('panda');
    const [mood, setMood] = useState<CompanionMood>('idle');
    const [accessory, setAccessory] = useState<Accessory | 'none'>('none');
    const [reaction, setReaction] = useState({ key: 0, clip: 'idle' as ClipId });
    const [isBreathing, setBreathing] = useState(false);
    const breath = useBreathing(isBreathing);
    return (
      <View style={{ gap: 18 }}>
        <View dir="ltr" style={{ width: SIZE }} testID="stage">
          <RoomBackdrop animal={animal} scheme={scheme} timeOfDay="day" size={SIZE} />
          <Companion
            {...{ animal, reaction, breath }}
            state={mood}
            accessory={accessory === 'none' ? null : accessory}
            room={scheme}
            renderer={SkiaCompanionRenderer}
            size={companionSpot.size * SCALE}
            style={{
              position: 'absolute',
              start: companionSpot.x * SCALE,
              top: companionSpot.y * SCALE,
            }}
          />
        </View>
        <OptionGroup
          label="Mood"
          options={optionsOf(COMPANION_MOODS)}
          selected={mood}
          onSelect={setMood}
        />
        <OptionGroup
          label="Accessory"
          options={optionsOf(['none', ...ACCESSORIES] as const)}
          selected={accessory}
          onSelect={setAccessory}
        />
        <OptionGroup
          label="Clip"
          options={optionsOf(CLIP_IDS)}
          selected={reaction.clip}
          onSelect={(clip) => setReaction(({ key }) => ({ key: key + 1, clip }))}
        />
        <SwitchRow
          label="Breathing"
          value={isBreathing}
          onValueChange={setBreathing}
          testID="breathe"
        />
        <CompanionPicker selected={animal} onSelect={setAnimal} />
      </View>
    );
  },
};

const SIZE = 320;
const SCALE = SIZE / ROOM_SIZE;

const optionsOf = <Value extends string>(values: readonly Value[]) =>
  values.map((value) => ({ value, label: value }));

const useBreathing = (isOn: boolean) => {
  const [breath] = useState(() => createObservableStore(BREATHE_GUIDE_STILL));
  useEffect(() => {
    if (!isOn) return;
    const start = performance.now();
    return everyFrame((now) => breath.setState(breathPhaseAt(now - start), true));
  }, [isOn, breath]);
  return isOn ? breath : undefined;
};
