/** For a control that is there to be pressed right after something was saved. */
export const STAYS = { dataSet: { stays: true } };

/** For what comes up over the screens when something was saved. */
export const coversStaying = (cover: Element): boolean => {
  const { top, bottom } = cover.getBoundingClientRect();
  return [...document.querySelectorAll('[data-stays]')].some((control) => {
    const place = control.getBoundingClientRect();
    const isSeen = getComputedStyle(control).visibility !== 'hidden';
    return isSeen && place.top < bottom && place.bottom > top;
  });
};
