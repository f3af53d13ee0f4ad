import {
  createNavigatorFactory,
  type ParamListBase,
  type StackActionHelpers,
  type StackNavigationState,
  StackRouter,
  type StackRouterOptions,
  useNavigationBuilder,
} from '@react-navigation/native';
import { type ComponentType, type ReactElement, useCallback, useState } from 'react';
import { View } from 'react-native';
import { systemBack } from '@/platform/links';
import { useReducedMotion } from '@/ui';
import type { RouteName, RouteProps } from '@/ui/navigation';
import { type Motion, motionBetween, type Part, upperPart } from './motion';
import { type Card, ScreenCard } from './ScreenCard';
import { ScreenSlot } from './ScreenSlot';
import { loadersOf, type Screens } from './screens';

type ScreenStackProps = { initialRouteName: RouteName; screens: Screens };
type StackState = StackNavigationState<ParamListBase>;
type ScreenOptions = { title?: string };

/** A screen of the stack by its key, which outlives every change of place. */
type Keyed = readonly [key: string, card: Card];

/** What is drawn: the stack and, until it is out of sight, the screen that was in front before. */
type Scene = { state: StackState; cards: readonly Keyed[]; change: Change | null };
type Change = { motion: Motion; entering: string; leaving: Keyed };

/**
 * The one navigator. The stack is React Navigation's; drawing it here lets the browser move screens
 * by itself, however busy the script is with the new one.
 */
export const ScreenStack = ({ initialRouteName, screens }: ScreenStackProps) => {
  const [children] = useState(() => routesOf(screens));
  const { state, descriptors, render } = useNavigationBuilder<
    StackState,
    StackRouterOptions,
    StackActionHelpers<ParamListBase>,
    ScreenOptions,
    Record<never, never>
  >(StackRouter, { initialRouteName, children });
  const isStill = useReducedMotion();

  const cards = state.routes.flatMap(({ key, name }, position): Keyed[] => {
    const descriptor = descriptors[key];
    if (!descriptor) return [];
    const { navigation, options } = descriptor;
    const content = descriptor.render();
    return [
      [key, { name: name as RouteName, position, title: options.title, navigation, content }],
    ];
  });
  const [scene, setScene] = useState<Scene>({ state, cards, change: null });
  if (scene.state !== state) {
    const isImmediate = isStill || systemBack.isShown();
    setScene({ state, cards, change: isImmediate ? null : changeBetween(scene, cards) });
  }
  const onMoved = useCallback(() => setScene((now) => ({ ...now, change: null })), []);

  const { change } = scene;
  const front = cards.at(-1)?.[0];
  const gone = change && !has(cards, change.leaving[0]) ? [change.leaving] : [];
  return render(
    <View style={{ flex: 1, overflow: 'hidden' }}>
      {[...cards, ...gone].map(([key, card]) => {
        const part = change ? partOf(change, key) : undefined;
        return (
          <ScreenCard
            key={key}
            {...card}
            isFront={key === front}
            motion={part && change?.motion}
            part={part}
            isUpper={change ? part === upperPart(change.motion) : key === front}
            onMoved={onMoved}
          />
        );
      })}
    </View>,
  );
};

const { Screen } = createNavigatorFactory(() => null)() as {
  Screen: ComponentType<{
    name: string;
    children: (props: RouteProps<RouteName>) => ReactElement;
  }>;
};

const routesOf = (screens: Screens) =>
  loadersOf(screens).map(([name, load]) => (
    <Screen key={name} name={name}>
      {(props) => <ScreenSlot load={load} {...props} />}
    </Screen>
  ));

const changeBetween = (before: Scene, cards: readonly Keyed[]): Change | null => {
  const leaving = before.cards.at(-1);
  const entering = cards.at(-1);
  if (!leaving || !entering) return null;
  if (leaving[0] === entering[0]) return before.change;
  const isBack = has(before.cards, entering[0]) && !has(cards, leaving[0]);
  const motion = motionBetween(leaving[1], entering[1], isBack);
  return { motion, entering: entering[0], leaving };
};

const partOf = (change: Change, key: string): Part | undefined => {
  if (key === change.entering) return 'entering';
  return key === change.leaving[0] ? 'leaving' : undefined;
};

const has = (cards: readonly Keyed[], key: string) => cards.some(([other]) => other === key);
