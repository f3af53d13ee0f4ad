import type { CSSProperties, RefObject } from 'react';
import type { PointerEvent, ScrollView, TextStyle, View, ViewStyle } from 'react-native';

/** On the web a view is its element. */
export const elementOf = ({ current }: RefObject<View | ScrollView | null>) =>
  current as unknown as HTMLElement | null;

export const targetOf = ({ currentTarget }: PointerEvent) => currentTarget as unknown as Element;

type WebStyle = {
  [Key in keyof (TextStyle & CSSProperties)]?:
    | TextStyle[Key & keyof TextStyle]
    | CSSProperties[Key & keyof CSSProperties];
};

/** For what the web's own styles can do beyond those of a phone's views. */
export const webStyle = (style: WebStyle) => style as ViewStyle;

/** For a text at the end of its row, which may take a second line. */
export const TEXT_END = webStyle({ textAlign: 'end' });
