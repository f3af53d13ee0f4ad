import { webStyle } from '../web';

/**
 * As wide as its content, at the start edge of a column. Unlike `alignSelf` it leaves a row free to
 * centre the control among its neighbours.
 */
export const HUG = webStyle({ width: 'fit-content', maxWidth: '100%' });

/**
 * An equal share of its row, or more where a word needs it. In a row that wraps, it moves to the next
 * line before large text would break one.
 */
export const SHARE = webStyle({
  flexGrow: 1,
  flexShrink: 1,
  flexBasis: 0,
  minWidth: 'min-content',
});
