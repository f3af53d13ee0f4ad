export * from './groups';
export * from './NavRow';
export * from './RowIcon';
export * from './SmallButton';
export * from './SwitchItem';
