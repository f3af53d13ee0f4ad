import {
  NavigationContext,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import { memo, type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslator } from '@/i18n';
import { whenIdle } from '@/platform/idle';
import { elementOf, useLayoutDirection, usePalette, webStyle } from '@/ui';
import { frameOf } from './frame';
import { Header } from './Header';
import { type Motion, moveScreen, type Part, type Place } from './motion';
import { ROUTES } from './routes';
import { TabBar } from './TabBar';

export type Card = Place & {
  title: string | undefined;
  navigation: NavigationProp<ParamListBase>;
  content: ReactNode;
};

type ScreenCardProps = Card & {
  /** The one screen that can be used. */
  isFront: boolean;
  /** Set while this screen and another change places. */
  motion: Motion | undefined;
  part: Part | undefined;
  isUpper: boolean;
  onMoved: () => void;
};

/** One screen of the stack with what stands around it. */
export const ScreenCard = memo((props: ScreenCardProps) => {
  const { name, position, title, navigation, content, isFront, part, isUpper } = props;
  const { t } = useTranslator();
  const { bg } = usePalette();
  const { top } = useSafeAreaInsets();
  const { header, padsTop, tab } = frameOf(name, position);
  const card = useRef<View>(null);
  useMovement(card, props);
  useFocusInFront(card, isFront);
  return (
    <View
      ref={card}
      role="main"
      aria-label={title ?? t(ROUTES[name].title ?? 'app.title')}
      pointerEvents={isUpper && !isFront ? 'none' : 'auto'}
      style={[CARD, { zIndex: isUpper ? 1 : 0, backgroundColor: bg }, !isFront && !part && WAITING]}
      {...{ tabIndex: -1 }}
    >
      <NavigationContext value={navigation}>
        {header && <Header onBack={navigation.goBack} />}
        <View style={{ flex: 1, paddingTop: padsTop ? top : 0 }}>{content}</View>
        {tab && <TabBar active={tab} />}
      </NavigationContext>
      {/* Cheaper than `pointerEvents`, which has the browser style the whole screen again. */}
      {!isFront && !isUpper && <View style={SHIELD} />}
    </View>
  );
});

const WHOLE: ViewStyle = { position: 'absolute', top: 0, bottom: 0, start: 0, end: 0 };

// Ready to move, so that a screen is not painted again when it begins to.
const CARD = webStyle({ ...WHOLE, outlineWidth: 0, willChange: 'transform, opacity' });

const SHIELD: ViewStyle = { ...WHOLE, zIndex: 1 };

// Costs nothing while it is not seen, and is there again at once with its place on the page.
const WAITING = webStyle({ visibility: 'hidden', contentVisibility: 'hidden' });

const useMovement = (card: RefObject<View | null>, { motion, part, onMoved }: ScreenCardProps) => {
  const direction = useLayoutDirection();
  useLayoutEffect(() => {
    const element = elementOf(card);
    if (!element || !motion || !part) return;
    const animation = moveScreen(element, motion, part, direction);
    animation.onfinish = onMoved;
    return () => animation.cancel();
  }, [card, motion, part, direction, onMoved]);
};

/** Keys and screen readers go on in the screen that came to the front, where they had left it. */
const useFocusInFront = (card: RefObject<View | null>, isFront: boolean) => {
  const left = useRef<HTMLElement | null>(null);
  useEffect(() => {
    const screen = elementOf(card);
    if (!isFront || !screen) return;
    // Not before the first picture: to move the focus, a browser lays out the whole page.
    const stop = whenIdle(() => {
      // A field that asked for the keyboard keeps it.
      if (screen.contains(document.activeElement)) return;
      left.current?.focus({ preventScroll: true });
      // The row that was left can be gone with its entry.
      if (!screen.contains(document.activeElement)) screen.focus({ preventScroll: true });
    }, LATEST_FOCUS_MS);
    return () => {
      stop();
      const { activeElement } = document;
      // Coming back to a field would open the keyboard unasked.
      const isUsable = activeElement instanceof HTMLElement && !activeElement.matches(FIELDS);
      left.current = isUsable && screen.contains(activeElement) ? activeElement : null;
    };
  }, [card, isFront]);
};

const FIELDS = 'input, textarea';
const LATEST_FOCUS_MS = 300;
