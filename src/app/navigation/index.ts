export { RootNavigator } from './RootNavigator';
export { loadFirstScreen } from './ScreenSlot';
