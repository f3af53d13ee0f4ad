import type { ReactElement, ReactNode, Ref } from 'react';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing, usePalette } from '../theme';
import { SCROLLED_BY_KEYS, webStyle } from '../web';
import { edgeLine } from './hairline';
import type { RefreshControlProps } from './RefreshControl';

export type ScreenProps = {
  children?: ReactNode;
  testID?: string;
  /** For screens without a navigation header: keeps the content clear of the status bar. */
  topInset?: boolean;
  refreshControl?: ReactElement<RefreshControlProps>;
  /** Stays above the scrolling content, for what must be seen wherever that stands. */
  notice?: ReactNode;
  /** Content of a bar that stays under the scrolling content. */
  footer?: ReactNode;
  scrollRef?: Ref<ScrollView>;
};

export const Screen = ({
  children,
  testID,
  topInset = false,
  refreshControl,
  notice,
  footer,
  scrollRef,
}: ScreenProps) => {
  const { bg, line } = usePalette();
  const insets = useSafeAreaInsets();
  return (
    <View testID={testID && `${testID}-ground`} style={{ flex: 1, backgroundColor: bg }}>
      {notice && <View style={NOTICE}>{notice}</View>}
      <ScrollView
        ref={scrollRef}
        testID={testID}
        style={SCROLL}
        contentContainerStyle={[CONTENT, { paddingTop: spacing.lg + (topInset ? insets.top : 0) }]}
        keyboardShouldPersistTaps="handled"
        {...SCROLLED_BY_KEYS}
        refreshControl={refreshControl}
      >
        {children}
      </ScrollView>
      {footer && (
        <View
          style={[
            FOOTER,
            {
              paddingBottom: 8 + insets.bottom,
              ...edgeLine('top', line),
              backgroundColor: bg,
            },
          ]}
        >
          {footer}
        </View>
      )}
      {topInset && (
        <View pointerEvents="none" style={[SCRIM, { height: insets.top, backgroundColor: bg }]} />
      )}
    </View>
  );
};

// Pulled beyond its top, a page would otherwise be loaded anew by some browsers.
const SCROLL = webStyle({ flex: 1, outlineOffset: -2, overscrollBehaviorY: 'contain' });

const CONTENT: ViewStyle = { paddingHorizontal: 20, paddingBottom: spacing.xl, gap: 18 };

const NOTICE: ViewStyle = { paddingHorizontal: 20, paddingVertical: 8 };

const FOOTER: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 16,
  paddingHorizontal: 20,
  paddingTop: 8,
};

const SCRIM: ViewStyle = { position: 'absolute', top: 0, start: 0, end: 0 };
