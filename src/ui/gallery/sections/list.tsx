import { View } from 'react-native';
import { ListRow, LongList, Screen } from '../../controls';
import type { GallerySection } from '../section';

const ROWS = Array.from({ length: 5000 }, (_, row) => String(row + 1));

const renderRow = (row: string) => (
  <ListRow title={`Dose ${row}`} subtitle="Thursday, 8:00" icon="syringe" onPress={() => {}} />
);

export const section: GallerySection = {
  id: 'list',
  title: 'A long list',
  render: () => (
    <View style={{ height: 700, marginHorizontal: -20 }}>
      <Screen testID="long">
        <LongList
          items={ROWS}
          keyOf={(row) => row}
          renderItem={renderRow}
          rowHeight={76}
          gap={12}
        />
      </Screen>
    </View>
  ),
};
