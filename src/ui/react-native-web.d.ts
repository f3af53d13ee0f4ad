import type { ComponentType, ReactElement } from 'react';

// What react-native-web offers beyond the React Native API that the types describe.
declare module 'react-native' {
  export function unstable_createElement(
    component: string | ComponentType,
    props: Record<string, unknown>,
    options?: { writingDirection?: 'ltr' | 'rtl' },
  ): ReactElement;

  export function useLocaleContext(): { direction: 'ltr' | 'rtl'; locale?: string };

  interface ViewProps {
    dir?: 'ltr' | 'rtl';
  }

  interface TextProps {
    dir?: 'ltr' | 'rtl';
  }
}
