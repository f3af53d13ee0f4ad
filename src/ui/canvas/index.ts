export { arcCommands, circleCommands } from './arcs';
export { Canvas, type CanvasFrame, type CanvasLayer } from './Canvas';
export type { Canvas2D } from './paints';
export { type Picture, recordDrawing, recordPicture } from './picture';
export { replayDisplayList } from './replay';
export { loadImage, pngOf } from './surface';
export { recordTriangles, type TriangleList } from './triangles';
