export type { ChoiceOption } from '../RadioGroup';
export * from './actions';
export * from './Choices';
export type { ChoicesLook } from './choice-looks';
export * from './FormFooter';
export * from './rows';
export * from './TextField';
export * from './texts';
