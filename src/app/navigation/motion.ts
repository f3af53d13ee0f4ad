import type { LayoutDirection } from '@/i18n';
import type { RouteName } from '@/ui/navigation';
import { frameOf } from './frame';
import { ROUTES } from './routes';

/** How one screen takes the place of another. */
export type Motion = 'push' | 'pop' | 'rise' | 'sink' | 'fade';

/** A screen's part in it. */
export type Part = 'entering' | 'leaving';

export type Place = { name: RouteName; position: number };

export const motionBetween = (from: Place, to: Place, isBack: boolean): Motion => {
  if (hasTabBar(from) && hasTabBar(to)) return 'fade';
  const { modal } = ROUTES[(isBack ? from : to).name];
  if (isBack) return modal ? 'sink' : 'pop';
  return modal ? 'rise' : 'push';
};

/** Which of the two lies above: a screen that goes back uncovers the one below. */
export const upperPart = (motion: Motion): Part =>
  motion === 'pop' || motion === 'sink' ? 'leaving' : 'entering';

/** Slides and fades only: the browser runs these by itself while the new screen is being built. */
export const moveScreen = (
  screen: Element,
  motion: Motion,
  part: Part,
  direction: LayoutDirection,
): Animation => {
  const { durationMs: duration, ...stands } = MOVEMENTS[motion];
  const mirror = direction === 'rtl' ? -1 : 1;
  const frames = stands[part].map(({ x = 0, y = 0, opacity = 1 }) => ({
    transform: `translate(${x * mirror}%, ${y}%)`,
    opacity,
  }));
  return screen.animate(frames, { duration, easing: EASE_OUT, fill: 'both' });
};

const hasTabBar = ({ name, position }: Place): boolean => frameOf(name, position).tab !== null;

const EASE_OUT = 'cubic-bezier(0.2, 0, 0, 1)';

/** How far a screen is from its place, in hundredths of its size, and how clearly it is seen. */
type Stand = { x?: number; y?: number; opacity?: number };

const HERE: Stand = {};
const AHEAD: Stand = { x: 28, opacity: 0 };
const BEHIND: Stand = { x: -12 };
const BELOW: Stand = { y: 40, opacity: 0 };
const UNSEEN: Stand = { opacity: 0 };

const MOVEMENTS: Record<Motion, Record<Part, Stand[]> & { durationMs: number }> = {
  push: { entering: [AHEAD, HERE], leaving: [HERE, BEHIND], durationMs: 280 },
  pop: { entering: [BEHIND, HERE], leaving: [HERE, AHEAD], durationMs: 240 },
  rise: { entering: [BELOW, HERE], leaving: [HERE, HERE], durationMs: 300 },
  sink: { entering: [HERE, HERE], leaving: [HERE, BELOW], durationMs: 240 },
  fade: { entering: [UNSEEN, HERE], leaving: [HERE, HERE], durationMs: 140 },
};
