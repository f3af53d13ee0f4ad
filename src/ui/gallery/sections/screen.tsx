import { useState } from 'react';
import { View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { AppText, Button, Card, RefreshControl, Screen, ScreenHeader } from '../../controls';
import { useSamples } from '../samples';
import type { GallerySection } from '../section';

const PHONE = { top: 32, right: 0, bottom: 20, left: 0 };

export const section: GallerySection = {
  id: 'screen',
  title: 'Screen frame',
  render: () => {
    const { long, save, sentence, title } = useSamples();
    const [isRefreshing, setRefreshing] = useState(false);
    return (
      <SafeAreaInsetsContext value={PHONE}>
        <View style={{ height: 560, marginHorizontal: -20 }}>
          <Screen
            testID="framed"
            topInset
            refreshControl={
              <RefreshControl
                refreshing={isRefreshing}
                onRefresh={() => setRefreshing(true)}
                accessibilityLabel={sentence}
              />
            }
            footer={
              <View style={{ flex: 1 }}>
                <Button label={save} onPress={() => setRefreshing(false)} />
              </View>
            }
          >
            <ScreenHeader title={title} caption={sentence} />
            {['1', '2', '3', '4', '5'].map((card) => (
              <Card key={card}>
                <AppText>{long}</AppText>
              </Card>
            ))}
          </Screen>
        </View>
      </SafeAreaInsetsContext>
    );
  },
};
