import { View } from 'react-native';
import { useLanguage } from '@/i18n';
import { type TypeRole, textStyle, useFontScale } from '../theme';
import { webStyle } from '../web';
import { AppText, type AppTextProps } from './AppText';

export type SteadyLabelProps = AppTextProps & { text: string; variant: TypeRole };

/**
 * A short label that is set bolder while its option is chosen and takes the bolder width always,
 * so that nothing beside it moves when the choice does.
 */
export const SteadyLabel = ({ text, variant, children = text, ...rest }: SteadyLabelProps) => {
  const boldest = textStyle(useLanguage(), variant, 'extrabold');
  // On the web a view hands its type down to the text that its rule in the style sheet adds.
  const type = webStyle({ ...boldest, fontSize: boldest.fontSize * useFontScale() });
  return (
    <View style={type} {...{ dataSet: { steady: text } }}>
      <AppText
        variant={variant}
        numberOfLines={2}
        {...rest}
        style={[{ textAlign: 'center' }, rest.style]}
      >
        {children}
      </AppText>
    </View>
  );
};
