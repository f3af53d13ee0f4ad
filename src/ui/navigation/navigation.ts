import { useNavigation as useAnyNavigation } from '@react-navigation/native';
import type { RouteName, RouteParams } from './routes';

/** What the navigator gives the screen of a route. */
export type RouteProps<Name extends RouteName> = {
  navigation: Navigation<Name>;
  route: {
    readonly key: string;
    readonly name: Name;
    readonly params: Readonly<RouteParams[Name]>;
  };
};

export type Navigation<Name extends RouteName = RouteName> = {
  /** Opens a screen above this one. Where a screen of that name is in front, it stays and is told. */
  navigate: Go;
  /** Opens a screen in place of this one. */
  replace: Go;
  /** Goes back to the nearest screen of that name; `merge` keeps the parameters it has. */
  popTo: <To extends RouteName>(
    name: To,
    params?: Partial<RouteParams[To]>,
    options?: { merge: boolean },
  ) => void;
  goBack: () => void;
  canGoBack: () => boolean;
  reset: (state: { index: number; routes: StackEntry[] }) => void;
  // Written as a method so that helpers take the navigation of any screen.
  setParams(params: Partial<RouteParams[Name]>): void;
  /** The title is what a screen reader says when the screen comes to the front. */
  setOptions: (options: { title: string }) => void;
  isFocused: () => boolean;
  /** Answers the function that ends it. */
  addListener: (event: 'focus' | 'blur', listener: () => void) => () => void;
  getState: () => {
    readonly index: number;
    readonly routes: readonly Required<Pick<StackEntry, 'key' | 'name'>>[];
  };
};

/** A route with the parameters that it requires. */
export type Destination<To extends RouteName = RouteName> = To extends unknown
  ? undefined extends RouteParams[To]
    ? [name: To, params?: RouteParams[To]]
    : [name: To, params: RouteParams[To]]
  : never;

export type StackEntry = { name: string; key?: string; params?: object };

type Go = <To extends RouteName>(...to: Destination<To>) => void;

/** For the parts of a screen; the screen itself is given its own. */
export const useNavigation = (): Navigation => useAnyNavigation<Navigation>();

/** Replaces the whole stack: home alone, or home with one screen above it. */
export const resetTo = <To extends RouteName>(
  navigation: Pick<Navigation, 'getState' | 'reset'>,
  ...[name, params]: Destination<To>
): void => navigation.reset(stackOf(navigation.getState().routes[0], name, params));

/** Leaves a screen that may have nothing below it. */
export const goBackOrHome = (navigation: Navigation): void => {
  if (navigation.canGoBack()) navigation.goBack();
  else resetTo(navigation, 'Home');
};

/** Whoever asks for home finds it begun anew; below another screen, the one that is open stays. */
export const stackOf = (root: StackEntry | undefined, name: RouteName, params?: object) => {
  if (name === 'Home') return { index: 0, routes: [{ name }] };
  const home: StackEntry = root?.name === 'Home' ? root : { name: 'Home' };
  return { index: 1, routes: [home, { name, params }] };
};
