import { PixelRatio } from 'react-native';

/** The thinnest line the screen can draw: one of its own pixels. */
export const hairline = (): number => 1 / PixelRatio.get();
