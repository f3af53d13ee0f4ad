import { useState } from 'react';
import { View } from 'react-native';
import {
  Badge,
  Choices,
  type ChoicesLook,
  Errors,
  FootNote,
  Group,
  InfoRow,
  LinkButton,
  Panel,
  PillButton,
  Row,
  TextField,
} from '../../controls';
import { useNumbers, useSamples } from '../samples';
import type { GallerySection } from '../section';

const press = () => {};

const DAYS = ['1', '2', '3', '4', '5', '6', '7'];

export const section: GallerySection = {
  id: 'forms',
  title: 'Form controls',
  render: () => {
    const words = useSamples();
    const written = useNumbers();
    const [chosen, setChosen] = useState('weekly');
    const [days, setDays] = useState(['2', '5']);
    const [name, setName] = useState('');
    const options = [
      { value: 'weekly', label: words.weekly },
      { value: 'daily', label: words.daily },
      { value: 'other', label: words.other },
      { value: 'water', label: words.water },
      { value: 'sleep', label: words.sleep },
    ];
    const toggle = (day: string) =>
      setDays(days.includes(day) ? days.filter((one) => one !== day) : [...days, day]);
    const choices = (look: ChoicesLook, count = 5) => (
      <Choices
        label={words.title}
        options={options.slice(0, count)}
        selected={[chosen]}
        onSelect={setChosen}
        look={look}
      />
    );
    return (
      <View style={{ gap: 18 }}>
        <Group label={words.title} trailing={<LinkButton label={words.add} onPress={press} />}>
          {choices('tile')}
        </Group>
        {choices('pill')}
        {choices('segment', 3)}
        <Choices
          label={words.title}
          options={options}
          selected={[chosen]}
          onSelect={setChosen}
          columns={3}
        />
        <Panel>
          <Choices
            label={words.title}
            options={DAYS.map((day) => ({ value: day, label: written(day) }))}
            selected={days}
            onSelect={toggle}
            look="round"
            columns={7}
            multiple
          />
          <Choices
            label={words.title}
            options={options.slice(0, 2)}
            selected={[chosen]}
            onSelect={setChosen}
            columns={2}
            onPaper
          />
          <TextField
            label={words.title}
            value={name}
            onChangeText={setName}
            placeholder={words.name}
            inCard
          />
        </Panel>
        <Panel style={{ padding: 0, gap: 0, overflow: 'hidden' }}>
          <InfoRow label={words.water} value={words.amount} divider />
          <InfoRow
            label={words.title}
            value={words.weekly}
            icon="edit"
            expanded={false}
            onPress={press}
          />
        </Panel>
        <TextField
          label={words.title}
          value={name}
          onChangeText={setName}
          placeholder={words.name}
          hint={words.hint}
        />
        <TextField label={words.title} value="A" onChangeText={press} hint={words.error} invalid />
        <TextField label={words.sleep} value={words.long} onChangeText={press} multiline />
        <TextField label={words.system} value="+98 912" onChangeText={press} ltr />
        <Row>
          <PillButton label={words.add} onPress={press} />
          <Badge label={words.weekly} />
        </Row>
        <Errors keys={['errors.network', 'errors.validation']} />
        <FootNote>{words.long}</FootNote>
      </View>
    );
  },
};
