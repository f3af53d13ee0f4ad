import type { RouteName } from '@/ui/navigation';
import { ROUTES, type TabKey } from './routes';

/** What stands around a screen. */
export type Frame = {
  header: boolean;
  /** Set where nothing else keeps the screen clear of the status bar. */
  padsTop: boolean;
  tab: TabKey | null;
};

/**
 * The tab bar belongs to the top level: home and the screen right above it. Further up, the screen of
 * a tab is one like any other and has its way back, whatever it shows at the top level.
 */
export const frameOf = (name: RouteName, position: number): Frame => {
  const { header = true, tab = null } = ROUTES[name];
  if (!tab) return { header, padsTop: false, tab: null };
  const isTopLevel = position <= 1;
  return { header: !isTopLevel, padsTop: position === 1, tab: isTopLevel ? tab : null };
};
