import { View } from 'react-native';
import { ArtTile, Chip, ListRow, ScreenHeader, StepHeader, ToolTile } from '../../controls';
import { VemuIcon } from '../../icons';
import { useSamples } from '../samples';
import type { GallerySection } from '../section';

const press = () => {};
const picture = { uri: '/assets/icons3d/water.webp' };

export const section: GallerySection = {
  id: 'rows',
  title: 'Headers, rows and tiles',
  render: () => {
    const { add, amount, name, sentence, sleep, subtitle, title, water, weight } = useSamples();
    return (
      <View style={{ gap: 18 }}>
        <ScreenHeader caption={name} title={title} art={<VemuIcon name="feeling" size={56} />} />
        <StepHeader step={2} total={8} onBack={press} />
        <StepHeader step={5} total={5} onBack={press} />
        <StepHeader onBack={press} />
        <ListRow title={title} subtitle={subtitle} icon="syringe" onPress={press} />
        <ListRow title={water} icon="sprout" tint="warm" onPress={press} />
        <ListRow
          title={water}
          subtitle={sentence}
          icon="droplet"
          onPress={press}
          trailing={<Chip label={amount} tone="primary" />}
        />
        <ListRow title={sentence} subtitle={subtitle} />
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
          <ToolTile title={water} icon="droplet" onPress={press} />
          <ToolTile title={weight} icon="weight" tint="warm" onPress={press} />
          <ToolTile title={sleep} icon="moon" onPress={press} />
          <ToolTile title={subtitle} icon="sprout" onPress={press} />
          <ToolTile title={add} icon="plus" tint="warm" onPress={press} />
          <ToolTile title={name} icon="user" onPress={press} />
        </View>
        <View style={{ flexDirection: 'row', gap: 12 }}>
          <ArtTile title={water} subtitle={subtitle} tint="mint" image={picture} onPress={press} />
          <ArtTile title={sleep} tint="lavender" image={picture} onPress={press} />
        </View>
      </View>
    );
  },
};
