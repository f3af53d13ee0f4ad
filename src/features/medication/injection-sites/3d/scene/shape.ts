/*
 * Takes over the shared shape unchanged except for its cell size.
 */
import { type Shape, shownShape } from '@design/zizu';

export const SHAPE: Shape = { ...shownShape, cell: 0.027 };
