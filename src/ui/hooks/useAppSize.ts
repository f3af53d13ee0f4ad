import { useWindowDimensions } from 'react-native';

/** In a wider window the application stands in a column of this width, as `base.css` has it too. */
export const APP_MAX_WIDTH = 480;

/** The room that the application has, which in a wide window is less than the window. */
export const useAppSize = (): { width: number; height: number } => {
  const size = useWindowDimensions();
  return { width: Math.min(size.width, APP_MAX_WIDTH), height: size.height };
};
