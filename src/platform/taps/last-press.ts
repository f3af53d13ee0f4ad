/**
 * Marks the page while a finger or mouse was last: WebKit draws the ring of a keyboard's focus around
 * all that a script gives the focus back to, and the style sheet then leaves it out.
 */
export const markLastPress = (): (() => void) => {
  const { dataset } = document.documentElement;
  const mark = ({ type }: Event) => {
    if (type === 'keydown') delete dataset.pressed;
    else dataset.pressed = '';
  };
  for (const type of ['keydown', 'pointerdown']) window.addEventListener(type, mark, true);
  return () => {
    for (const type of ['keydown', 'pointerdown']) window.removeEventListener(type, mark, true);
  };
};
