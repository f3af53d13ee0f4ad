export { Icon, type IconName } from '../icons';
export * from './AppText';
export * from './Button';
export * from './Card';
export * from './rtlLead';
export * from './Spinner';
export * from './Touchable';
