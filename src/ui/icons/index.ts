export * from './Icon';
export { ICONS, type IconName } from './strokes';
