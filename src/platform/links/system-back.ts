import { isOnHomeScreen } from '../device-kind';
import { whenIdle } from '../idle';

/** Something that the phone's back button can undo: the screens, or a sheet above them. */
export type BackAnswer = {
  /** How many presses it can take now. */
  steps: () => number;
  goBack: () => void;
};

export type SystemBack = {
  /** The answer that was added last takes the next press; the lowest one comes after all others. */
  add: (answer: BackAnswer, place?: 'top' | 'lowest') => () => void;
  /** To be called when the steps of an answer have changed. */
  update: () => void;
  /** While a press is answered whose way back the phone has already shown, as it does a swipe's. */
  isShown: () => boolean;
};

/**
 * Lets the browser's back button, and the gesture of a phone, do what the application's own does.
 * The page's history is kept as long as the way back. Browsers skip a page that adds entries while
 * nobody touches it, so after a press of the button those that it has left are used again.
 */
export const createSystemBack = (): SystemBack => {
  let answers: BackAnswer[] = [];
  let position = 0;
  /** How far up the entries reach that presses have left. */
  let left = 0;
  let isPlanned = false;
  let moving: number | undefined;
  /** The depth that the page has asked for and has not reached yet. */
  let aim: number | undefined;
  let isListening = false;
  let isShown = false;
  let grown = { from: 0, at: Number.NEGATIVE_INFINITY };

  const countSteps = () => answers.reduce((sum, { steps }) => sum + steps(), 0);

  // Whoever presses before the entry of a new screen is there leaves the application. One too many has
  // time: often another screen follows, and then nothing changes.
  const update = () => {
    if (countSteps() > position) adjust();
    else adjustLater();
  };

  const adjustLater = () => {
    if (!isPlanned) whenIdle(adjust, LATEST_MS);
    isPlanned = true;
  };

  const adjust = () => {
    isPlanned = false;
    const wanted = countSteps();
    // Asked for twice, a move that is only late would be made twice, and the second taken for a press.
    if (moving !== undefined || wanted === aim) return;
    aim = undefined;
    if (position < wanted && position >= left) {
      grown = { from: position, at: performance.now() };
      while (position < wanted) {
        position += 1;
        history.pushState({ depth: position }, '');
      }
    }
    if (position === wanted) return;
    aim = position < wanted ? Math.min(wanted, left) : wanted;
    history.go(aim - position);
    // A browser that is asked too often drops the request without a word.
    moving = window.setTimeout(stopWaiting, LONGEST_MOVE_MS);
  };

  const stopWaiting = () => {
    window.clearTimeout(moving);
    moving = undefined;
    position = readDepth();
    update();
  };

  const onMove = ({ hasUAVisualTransition }: PopStateEvent) => {
    const depth = readDepth();
    const isOwn = moving !== undefined || depth === aim;
    aim = undefined;
    if (isOwn) return stopWaiting();
    // A press that was on its way while the history grew counts from where it began: otherwise it
    // would close the screen that has just opened and the one below.
    const isOvertaken = performance.now() - grown.at < OVERTAKEN_MS && depth < grown.from;
    const presses = (isOvertaken ? grown.from : position) - depth;
    left = Math.max(left, position);
    position = depth;
    // iPhones before iOS 18 do not say so, but on their home screen only a swipe leads back.
    isShown = hasUAVisualTransition ?? isOnHomeScreen();
    // What the answers change is drawn before the next task begins.
    setTimeout(() => {
      isShown = false;
    });
    for (let press = 0; press < presses; press += 1) {
      answers.findLast(({ steps }) => steps() > 0)?.goBack();
    }
    // An answer may have refused: then its entry comes back.
    adjustLater();
  };

  // New entries count again after a touch. Behind another site, those above are no longer the page's.
  const forgetLeft = () => {
    left = 0;
  };

  return {
    add: (answer, place = 'top') => {
      if (!isListening) {
        isListening = true;
        position = readDepth();
        window.addEventListener('popstate', onMove);
        for (const end of ['click', 'pagehide']) window.addEventListener(end, forgetLeft, true);
      }
      answers = place === 'top' ? [...answers, answer] : [answer, ...answers];
      update();
      return () => {
        answers = answers.filter((other) => other !== answer);
        update();
      };
    },
    update,
    isShown: () => isShown,
  };
};

// Sooner than a finger that has just tapped is back on the screen's edge.
const LATEST_MS = 50;
const LONGEST_MOVE_MS = 1000;
const OVERTAKEN_MS = 500;

// Entries outlive a reload, and with them the depth at which each was made.
const readDepth = (): number => Number(history.state?.depth) || 0;
