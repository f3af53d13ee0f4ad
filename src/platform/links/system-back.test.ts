import { afterEach, expect, it, vi } from 'vitest';
import { createSystemBack } from './system-back';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Two screens with a sheet above them, in a browser that moves only when the test lets it. */
const openSheet = () => {
  vi.useFakeTimers();
  const asked: number[] = [];
  const history = {
    state: { depth: 0 },
    pushState: (state: { depth: number }) => Object.assign(history, { state }),
    go: (steps: number) => asked.push(steps),
  };
  const page = Object.assign(new EventTarget(), { setTimeout, clearTimeout });
  vi.stubGlobal('history', history);
  vi.stubGlobal('window', page);
  const move = (steps: number) => {
    history.state = { depth: history.state.depth + steps };
    page.dispatchEvent(Object.assign(new Event('popstate'), { hasUAVisualTransition: false }));
  };
  const back = createSystemBack();
  const stack = { screens: 2 };
  back.add({ steps: () => stack.screens, goBack: () => (stack.screens -= 1) });
  // It stays open whenever it is asked to close.
  const closeSheet = back.add({ steps: () => 1, goBack: () => {} });
  vi.advanceTimersByTime(1000);
  return { asked, history, move, back, stack, closeSheet };
};

it('takes its own move for no press, however late a busy phone makes it', () => {
  const { asked, move, stack, closeSheet } = openSheet();
  closeSheet();
  vi.advanceTimersByTime(5000);
  for (const steps of asked.splice(0)) move(steps);
  vi.advanceTimersByTime(5000);
  expect([stack.screens, asked]).toEqual([2, []]);
  move(-1);
  expect(stack.screens).toBe(1);
});

it('catches up at the next change when the browser has dropped a move', () => {
  const { asked, history, move, back, stack, closeSheet } = openSheet();
  closeSheet();
  vi.advanceTimersByTime(5000);
  asked.length = 0;
  stack.screens = 1;
  back.update();
  vi.advanceTimersByTime(100);
  for (const steps of asked) move(steps);
  expect([stack.screens, history.state.depth]).toEqual([1, 1]);
});

it.each([
  ['the one that was left, as browsers skip pages that make one now', null, [1]],
  ['a new one after a touch', 'click', []],
  ['a new one after another site, whose entry may lie there', 'pagehide', []],
])('gives a sheet that stays open its entry back: %s', (_, event, moves) => {
  const { asked, history, move } = openSheet();
  move(-1);
  if (event) window.dispatchEvent(new Event(event));
  vi.advanceTimersByTime(100);
  expect(asked).toEqual(moves);
  for (const steps of asked) move(steps);
  expect(history.state.depth).toBe(3);
});
