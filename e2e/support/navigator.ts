import type { Page } from 'playwright-core';
import type { Navigation, RouteName } from '@/ui/navigation';

/** The screen that can be used. Those below it are hidden, and one that leaves takes no taps. */
export const frontOf = (page: Page) => page.getByRole('main').last();

/** Puts a screen above home, as a link does, also one that no link leads to. */
export const openRoute = async (page: Page, name: RouteName, params?: object): Promise<void> => {
  const navigation = await navigationOf(page);
  await navigation.evaluate(
    ({ getState, reset }, to) => {
      const routes = [...getState().routes.slice(0, 1), ...(to.name === 'Home' ? [] : [to])];
      reset({ index: routes.length - 1, routes });
    },
    { name, params },
  );
  await navigation.dispose();
};

/** The route in front, or undefined on a page without screens. */
export const routeInFront = async (page: Page): Promise<string | undefined> => {
  const navigation = await navigationOf(page);
  const name = await navigation.evaluate((found) => found?.getState().routes.at(-1)?.name);
  await navigation.dispose();
  return name;
};

type Fiber = { memoizedProps?: { navigation?: Navigation }; return?: Fiber };

/**
 * The application hands its navigator to nobody outside. React notes on each element which components
 * drew it, and the one that drew the lowest screen holds that screen's `navigation`.
 */
const navigationOf = (page: Page) =>
  page.evaluateHandle(() => {
    const notes = Object.entries(document.querySelector('[role=main]') ?? {});
    let fiber: Fiber | undefined = notes.find(([key]) => key.startsWith('__reactFiber'))?.[1];
    while (fiber && !fiber.memoizedProps?.navigation) fiber = fiber.return;
    return fiber?.memoizedProps?.navigation as Navigation;
  });
