import { StyleSheet, Text, type TextProps, type TextStyle } from 'react-native';
import { directionOf, useLanguage } from '@/i18n';
import {
  type FontWeight,
  type Palette,
  type TypeRole,
  textStyle,
  useFontScale,
  usePalette,
  withOtherAlphabets,
} from '../theme';
import { webStyle } from '../web';
import { rtlLead, rtlParts } from './rtlLead';

const TONES = {
  default: 'ink',
  muted: 'inkMuted',
  accent: 'primary',
  primary: 'primary',
  primaryInk: 'primaryInk',
  danger: 'danger',
  warm: 'accentStrong',
  accentStrong: 'accentStrong',
  onAccent: 'inkInverse',
  inverse: 'inkInverse',
  onAccentMuted: 'primarySoft',
} as const satisfies Record<string, keyof Palette>;

export type TextTone = keyof typeof TONES;

export type AppTextProps = TextProps & {
  variant?: TypeRole;
  tone?: TextTone;
  bold?: boolean;
  weight?: FontWeight;
};

export const AppText = ({
  variant = 'body',
  tone = 'default',
  bold = false,
  weight = bold ? 'bold' : undefined,
  style,
  children,
  ...rest
}: AppTextProps) => {
  const language = useLanguage();
  const color = usePalette()[TONES[tone]];
  const scale = useFontScale();
  const leads = directionOf(language) === 'rtl' && typeof children === 'string';
  const isHeader = rest.accessibilityRole === 'header' || rest.role === 'heading';
  return (
    <Text
      {...(isHeader && { 'aria-level': TITLE_ROLES.has(variant) ? 1 : 2 })}
      {...rest}
      style={[look(textStyle(language, variant, weight), color, scale), style]}
    >
      {leads ? rtlLead(rtlParts(children)) : children}
    </Text>
  );
};

// A text runs by its own letters but begins where the layout does: a Latin name in a Persian list
// would otherwise stand at the far side, away from its icon.
// No last word stands alone on its line. The short form of this rule would also let a text wrap that
// is meant for one line.
const ALIGNED = webStyle({ textAlign: 'start', textWrapStyle: 'pretty' });

const TITLE_ROLES: ReadonlySet<TypeRole> = new Set(['hero', 'display', 'title']);

const looks = new Map<string, TextStyle>();

// A registered style becomes a shared class name. There are a few hundred combinations at most, and
// a long list draws its texts noticeably faster than with styles of their own.
const look = (type: ReturnType<typeof textStyle>, color: string, scale: number): TextStyle => {
  const key = `${type.fontFamily}/${type.fontSize}/${type.lineHeight}/${color}/${scale}`;
  let style = looks.get(key);
  if (!style) {
    style = StyleSheet.create({ text: { ...scaleType(type, scale), ...ALIGNED, color } }).text;
    looks.set(key, style);
  }
  return style;
};

const scaleType = (type: ReturnType<typeof textStyle>, scale: number) => ({
  ...withOtherAlphabets(type),
  fontSize: type.fontSize * scale,
  lineHeight: type.lineHeight * scale,
});
