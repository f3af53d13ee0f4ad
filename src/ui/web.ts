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

/**
 * Lets the arrow keys scroll what holds nothing else to stand on. Without a role, a screen reader would
 * take all that is in it for its name and read it out in one go.
 */
export const SCROLLED_BY_KEYS = { tabIndex: 0, role: 'group' } as const;

/** For a text at the end of its row, which may take a second line. */
export const TEXT_END = webStyle({ textAlign: 'end' });
