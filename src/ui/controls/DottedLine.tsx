import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { useFontScale } from '../theme';
import { AppText } from './AppText';

type DottedLineProps = Pick<
  ComponentProps<typeof AppText>,
  'variant' | 'tone' | 'weight' | 'testID'
> & {
  children: string;
};

/** Parts joined by a dot. It breaks between the parts, and shows no dot at a break. */
export const DottedLine = ({ children, testID, variant = 'caption', ...look }: DottedLineProps) => {
  const separator = useTranslator().t('medication.metaSeparator');
  const dotWidth = 14 * useFontScale();
  return (
    <View testID={testID} style={{ overflow: 'hidden' }}>
      {/* Each part has its dot in front, and what begins a line lies outside the box. */}
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', marginStart: -dotWidth }}>
        {children.split(separator).map((part, index) => (
          <View key={part} style={{ flexDirection: 'row', flexShrink: 1 }}>
            <AppText {...look} variant={variant} style={[DOT, { width: dotWidth }]}>
              {index > 0 && separator}
            </AppText>
            <AppText {...look} variant={variant} style={{ flexShrink: 1 }}>
              {part}
            </AppText>
          </View>
        ))}
      </View>
    </View>
  );
};

const DOT = { flexShrink: 0, textAlign: 'center' } as const;
