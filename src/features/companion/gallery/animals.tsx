import {
  ACCESSORIES,
  type Accessory,
  ANIMALS,
  CLIP_IDS,
  type ClipId,
  type Scheme,
} from '@design/companion/core';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { AppText, SCROLLED_BY_KEYS, ThemePreferenceProvider, usePalette } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { ZIZU_POSE_ASPECT, type ZizuPoseName } from '../art';
import { ZizuArt } from '../components/ZizuArt';
import { poseForClip } from '../poses';
import { CompanionPortrait } from '../vector/CompanionPortrait';
import { SkiaCompanionRenderer } from '../vector/SkiaCompanionRenderer';

export const section: GallerySection = {
  id: 'animals',
  title: 'The seven animals',
  render: () =>
    (['light', 'dark'] as const).map((room) => (
      <ThemePreferenceProvider key={room} value={room}>
        <Sheet room={room} />
      </ThemePreferenceProvider>
    )),
};

const CELL = 104;
const PORTRAIT = 64;
const ROW: ViewStyle = { flexDirection: 'row' };

type Column = { clip: ClipId; accessory: Accessory | null };

const COLUMNS: Column[] = [
  ...CLIP_IDS.map((clip) => ({ clip, accessory: null })),
  ...ACCESSORIES.map((accessory) => ({ clip: 'idle' as const, accessory })),
];

// In two halves, each of which fits a wide window.
const HALVES = [COLUMNS.slice(0, COLUMNS.length / 2), COLUMNS.slice(COLUMNS.length / 2)];

const Sheet = ({ room }: { room: Scheme }) => (
  <ScrollView horizontal {...SCROLLED_BY_KEYS} style={{ backgroundColor: usePalette().bg }}>
    <View style={{ gap: 18, padding: 12 }}>
      <View style={ROW}>
        {ANIMALS.map((animal) => (
          <CompanionPortrait key={animal} animal={animal} size={PORTRAIT} room={room} />
        ))}
        <Zizu pose="sit" size={PORTRAIT} />
      </View>
      {HALVES.map((columns) => (
        <View key={columns[0]?.clip} style={ROW}>
          {columns.map((column) => (
            <Stills key={column.accessory ?? column.clip} {...column} room={room} />
          ))}
        </View>
      ))}
    </View>
  </ScrollView>
);

const Stills = ({ clip, accessory, room }: Column & { room: Scheme }) => (
  <View style={{ width: CELL, alignItems: 'center' }}>
    <AppText variant="caption">{accessory ?? clip}</AppText>
    {ANIMALS.map((animal) => (
      <SkiaCompanionRenderer
        key={animal}
        {...{ animal, accessory, room }}
        size={CELL}
        mood="idle"
        reactionKey={0}
        reactionClip={clip}
        reacting
        reducedMotion
        feeling={null}
      />
    ))}
    <Zizu pose={clip === 'idle' ? 'sit' : poseForClip(clip)} size={CELL} />
  </View>
);

const Zizu = ({ pose, size }: { pose: ZizuPoseName; size: number }) => (
  <ZizuArt pose={pose} width={size * ZIZU_POSE_ASPECT} height={size} animate={false} />
);
