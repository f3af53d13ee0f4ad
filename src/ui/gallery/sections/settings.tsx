import { useState } from 'react';
import { View } from 'react-native';
import {
  AppText,
  ChoiceItem,
  InfoNote,
  NavRow,
  OptionGroup,
  RowBlock,
  RowGroup,
  SettingsGroup,
  SmallButton,
  SwitchItem,
} from '../../controls';
import { useSamples } from '../samples';
import type { GallerySection } from '../section';

const press = () => {};

export const section: GallerySection = {
  id: 'settings',
  title: 'Settings rows',
  render: () => {
    const words = useSamples();
    const [isOn, setOn] = useState(true);
    const [theme, setTheme] = useState('light');
    return (
      <View style={{ gap: 24 }}>
        <SettingsGroup label={words.title}>
          <RowGroup>
            <NavRow
              title={words.title}
              subtitle={words.subtitle}
              icon="bell"
              onPress={press}
              testID="nav"
            />
            <NavRow title={words.water} icon="sprout" tint="warm" onPress={press} />
            <NavRow title={words.sleep} iconPath="M4 12h16M12 4v16" tint="muted" onPress={press} />
            <NavRow title={words.weight} icon="globe" busy onPress={press} />
            <NavRow title={words.name} icon="user" disabled onPress={press} />
            <NavRow
              title={words.system}
              icon="lock"
              onPress={press}
              trailing={<AppText tone="muted">{words.light}</AppText>}
            />
            <NavRow title={words.add} icon="plus" tone="accent" chevron={false} onPress={press} />
            <NavRow title={words.remove} icon="trash" tone="danger" onPress={press} />
            <NavRow title={words.sentence} subtitle={words.subtitle} />
          </RowGroup>
          <InfoNote>{words.long}</InfoNote>
        </SettingsGroup>
        <SettingsGroup label={words.system}>
          <RowGroup>
            <SwitchItem
              title={words.sentence}
              subtitle={words.long}
              value={isOn}
              onValueChange={setOn}
            />
            <SwitchItem title={words.sleep} value={!isOn} onValueChange={(off) => setOn(!off)} />
            <ChoiceItem label={words.system}>
              <OptionGroup
                label={words.system}
                selected={theme}
                onSelect={setTheme}
                options={[
                  { value: 'light', label: words.light },
                  { value: 'dark', label: words.dark },
                ]}
              />
            </ChoiceItem>
            <RowBlock style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
              <SmallButton label={words.add} icon="plus" onPress={press} />
              <SmallButton label={words.remove} tone="danger" icon="trash" onPress={press} />
              <SmallButton label={words.save} busy icon="check" onPress={press} />
              <SmallButton label={words.save} disabled onPress={press} />
            </RowBlock>
          </RowGroup>
        </SettingsGroup>
      </View>
    );
  },
};
