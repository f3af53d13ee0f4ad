export * from './BrandPictures';
export { VEMU_ICON_FOR, VEMU_ICONS, type VemuIconName } from './brand-icons';
export * from './Icon';
export * from './LoopingPicture';
export * from './Picture';
export { ICONS, type IconName } from './strokes';
export * from './VemuIcon';
