/** Calls before every frame of the display, with the frame's time; the answer ends that. */
export const everyFrame = (onFrame: (timestamp: number) => void): (() => void) => {
  const step = (timestamp: number) => {
    request = requestAnimationFrame(step);
    onFrame(timestamp);
  };
  let request = requestAnimationFrame(step);
  return () => cancelAnimationFrame(request);
};
