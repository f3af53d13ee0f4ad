export { useFontScale, useReducedMotion } from '../theme';
export * from './useAnswerInSight';
export * from './useAppSize';
export * from './useFocusAfter';
export * from './useLatestAnswer';
export * from './useLayoutDirection';
export * from './useScreenFocused';
export * from './useShowOpened';
export * from './useStepperRow';
