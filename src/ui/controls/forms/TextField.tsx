import { useId, useState } from 'react';
import { TextInput, type TextInputProps, View, type ViewStyle } from 'react-native';
import { useLanguage } from '@/i18n';
import { readDeviceKind } from '@/platform/device-kind';
import { useLayoutDirection } from '../../hooks';
import { Icon, type IconName } from '../../icons';
import {
  fontSizes,
  MIN_TOUCH,
  radii,
  sizes,
  spacing,
  textStyle,
  typeface,
  useFontScale,
  usePalette,
  withOtherAlphabets,
} from '../../theme';
import { webStyle } from '../../web';
import { AppText } from '../AppText';
import { thickBorder } from '../thick-border';

export type TextFieldProps = {
  label: string;
  /** The label is only spoken, where the screen already asks the question above the field. */
  labelHidden?: boolean;
  value: string;
  onChangeText: (text: string) => void;
  /** The enter key of a field of one line. */
  onSubmit?: () => void;
  /** Stands in the field, before its text. */
  icon?: IconName;
  hint?: string;
  placeholder?: string;
  maxLength?: number;
  multiline?: boolean;
  /** For codes and addresses, which run left to right in every language. */
  ltr?: boolean;
  invalid?: boolean;
  /** The field sits on a card or panel. */
  inCard?: boolean;
  /** What the keyboard shows and the browser fills in. */
  keyboard?: Pick<TextInputProps, 'autoCapitalize' | 'autoComplete' | 'enterKeyHint' | 'inputMode'>;
  testID?: string;
};

export const TextField = ({
  label,
  labelHidden = false,
  value,
  onChangeText,
  onSubmit,
  icon,
  hint,
  placeholder,
  maxLength,
  multiline = false,
  ltr = false,
  invalid = false,
  inCard = false,
  keyboard,
  testID,
}: TextFieldProps) => {
  const [isFocused, setFocused] = useState(false);
  const [written, setWritten] = useState(0);
  const { bg, danger, ink, inkMuted, lineStrong, primary, surface } = usePalette();
  const language = useLanguage();
  const scale = useFontScale();
  const layoutDirection = useLayoutDirection();
  const hintId = useId();

  const border = () => {
    if (invalid) return danger;
    return isFocused ? primary : lineStrong;
  };
  // An empty field or one of digits alone has no direction of its own and would start at the left.
  const ownDirection = HAS_LETTER.test(value) ? undefined : layoutDirection;

  return (
    <View style={{ gap: 6 }}>
      {!labelHidden && (
        <AppText variant="caption" bold aria-hidden>
          {label}
        </AppText>
      )}
      <View style={{ justifyContent: 'center' }}>
        <TextInput
          {...keyboard}
          testID={testID}
          aria-label={label}
          value={value}
          onChangeText={onChangeText}
          onSubmitEditing={onSubmit}
          // A phone's keyboard would stay open, over the button.
          blurOnSubmit={!multiline && !onSubmit && readDeviceKind() !== 'web'}
          placeholder={placeholder}
          placeholderTextColor={inkMuted}
          maxLength={maxLength}
          multiline={multiline}
          // Most iPhones cannot let a field grow by itself.
          onContentSizeChange={
            multiline && !CSS.supports('field-sizing', 'content')
              ? ({ nativeEvent }) => setWritten(nativeEvent.contentSize.height)
              : undefined
          }
          autoCorrect={false}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          style={[
            FIELD,
            withOtherAlphabets(typeface(language, 'medium')),
            multiline && TALL,
            value !== '' && written > 0 && { minHeight: written + 2 },
            // By the layout's side: the field itself turns with the letters that are typed.
            icon && { [layoutDirection === 'rtl' ? 'paddingRight' : 'paddingLeft']: ICON_ROOM },
            {
              ...thickBorder(border(), invalid || isFocused ? 2 : 1),
              backgroundColor: inCard ? bg : surface,
              color: ink,
              fontSize: fontSizes.body * scale,
              lineHeight: multiline ? textStyle(language, 'body').lineHeight * scale : undefined,
            },
          ]}
          {...{
            dir: ltr ? 'ltr' : ownDirection,
            'aria-describedby': hint ? hintId : undefined,
            'aria-invalid': invalid || undefined,
            onKeyDownCapture: readDeviceKind() === 'android' ? closeWord : undefined,
          }}
        />
        {icon && (
          <View style={ICON}>
            <Icon name={icon} size={20} color={inkMuted} />
          </View>
        )}
      </View>
      {hint && (
        <AppText id={hintId} variant="caption" tone={invalid ? 'danger' : 'muted'}>
          {hint}
        </AppText>
      )}
    </View>
  );
};

/**
 * An Android keyboard leaves the last word open when it sends Enter, and the toolkit ignores what comes
 * before a word is closed: on a computer, that Enter chooses among the words of an input method.
 */
const closeWord = ({ nativeEvent }: { nativeEvent: KeyboardEvent }) =>
  Object.defineProperty(nativeEvent, 'isComposing', { value: false });

const ICON: ViewStyle = { position: 'absolute', start: 14, pointerEvents: 'none' };
const ICON_ROOM = 42;

const HAS_LETTER = /\p{Letter}/u;

// The border shows the focus; the browser's own ring would stand around it as a second one.
const FIELD = webStyle({
  minHeight: sizes.control,
  paddingHorizontal: spacing.md,
  borderRadius: radii.sm,
  outlineStyle: 'none',
  // A placeholder that large text makes too long is not cut inside a letter.
  textOverflow: 'ellipsis',
});

const TALL = webStyle({
  minHeight: 2 * MIN_TOUCH,
  paddingVertical: spacing.sm,
  textAlignVertical: 'top',
  // Grows with what is written: a note hidden within the field is easily taken for a lost one.
  fieldSizing: 'content',
});
