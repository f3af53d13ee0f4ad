import { View } from 'react-native';
import {
  AppText,
  Card,
  type CardTone,
  Chip,
  type ChipTone,
  InfoNote,
  Section,
  SectionLabel,
  StatTile,
  type TextTone,
} from '../../controls';
import { type TintName, tints } from '../../theme';
import { useNumbers, useSamples } from '../samples';
import type { GallerySection } from '../section';

const TONES: Record<CardTone, TextTone> = {
  default: 'default',
  hero: 'onAccent',
  soft: 'primaryInk',
  warm: 'warm',
  note: 'muted',
};

const CHIPS: ChipTone[] = ['neutral', 'primary', 'warm', 'warning', 'danger', 'info'];

export const section: GallerySection = {
  id: 'cards',
  title: 'Cards',
  render: () => {
    const { amount, long, sentence, sleep, title, water, weight } = useSamples();
    const written = useNumbers();
    return (
      <View style={{ gap: 18 }}>
        {(Object.keys(TONES) as CardTone[]).map((tone) => (
          <Card key={tone} tone={tone}>
            <AppText tone={TONES[tone]}>{sentence}</AppText>
            {tone === 'hero' && <AppText tone="onAccentMuted">{sentence}</AppText>}
          </Card>
        ))}
        <Section title={title}>
          <AppText>{long}</AppText>
          <View style={{ flexDirection: 'row', gap: 8 }}>
            <StatTile label={water} value={amount} />
            <StatTile label={weight} value={written('81.4')} />
            <StatTile label={sleep} value={written('7:30')} />
          </View>
        </Section>
        <SectionLabel>{title}</SectionLabel>
        <InfoNote>{long}</InfoNote>
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          {CHIPS.map((tone, index) => (
            <Chip key={tone} tone={tone} label={water} dot={index % 2 === 0} />
          ))}
        </View>
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          {(Object.keys(tints.light) as TintName[]).map((tint) => (
            <Card key={tint} tint={tint} tone="hero" style={{ padding: 12 }}>
              <AppText variant="micro">{tint}</AppText>
            </Card>
          ))}
        </View>
      </View>
    );
  },
};
