import { useState } from 'react';
import { View } from 'react-native';
import { formatLongDate, useTranslator } from '@/i18n';
import { Card } from '../../controls';
import { TimePicker, ValuePicker, type ValuePickerProps, WhenPicker } from '../../pickers';
import { useNumbers, useSamples } from '../samples';
import type { GallerySection } from '../section';

type Sample = Omit<ValuePickerProps, 'onChange' | 'format'>;

const Value = ({ value: initial, ...sample }: Sample) => {
  const [value, setValue] = useState(initial);
  return <ValuePicker {...sample} value={value} onChange={setValue} format={useNumbers()} />;
};

const useValues = (): readonly Sample[] => {
  const { days, interval, kilograms, millilitres, pain, water, weight } = useSamples();
  return [
    {
      testID: 'weight',
      value: 81.37,
      min: 30,
      max: 300,
      step: 0.1,
      unit: kilograms,
      label: weight,
    },
    { testID: 'water', value: 250, min: 0, max: 5000, step: 50, unit: millilitres, label: water },
    {
      testID: 'interval',
      value: 14,
      min: 1,
      max: 366,
      step: 1,
      majorEvery: 7,
      unit: days,
      label: interval,
      caption: interval,
      size: 'compact',
    },
    { testID: 'most', value: 10, min: 0, max: 10, step: 1, label: pain, size: 'compact' },
    { testID: 'off', value: 4, min: 0, max: 10, step: 1, label: pain, disabled: true },
  ];
};

const Time = () => {
  const { bedTime } = useSamples();
  const [minutes, setMinutes] = useState(14 * 60 + 58);
  return <TimePicker value={minutes} onChange={setMinutes} label={bedTime} format={useNumbers()} />;
};

const When = () => {
  const { t, language } = useTranslator();
  const { date, time } = useSamples();
  const [when, setWhen] = useState({ date: '2025-03-10', time: '23:55' });
  return (
    <WhenPicker
      {...when}
      onChange={(change) => setWhen({ ...when, ...change })}
      max="2025-03-10"
      today="2025-03-10"
      dateLabel={date}
      timeLabel={time}
      formatDay={(day) =>
        formatLongDate(
          new Date(`${day}T12:00:00`),
          language === 'fa' ? 'jalali' : 'gregorian',
          language === 'fa' ? 'persian' : 'latin',
          t,
        )
      }
      formatNumber={useNumbers()}
    />
  );
};

export const section: GallerySection = {
  id: 'pickers',
  title: 'Pickers',
  render: () => (
    <View style={{ gap: 16 }}>
      {useValues().map((sample) => (
        <Card key={sample.testID}>
          <Value {...sample} />
        </Card>
      ))}
      <Card>
        <When />
      </Card>
      <Card>
        <Time />
      </Card>
    </View>
  ),
};
