export { Adjustable } from './Adjustable';
export { DayPicker, type DayPickerProps } from './DayPicker';
export { FitLine } from './FitLine';
export { StepButton } from './StepButton';
export { dragSteps, gridStep, holdSteps, PX_PER_STEP, snapValue } from './steps';
export { TimePicker, type TimePickerProps } from './TimePicker';
export { draggable, useDrag } from './useDrag';
export { ValuePicker, type ValuePickerProps } from './ValuePicker';
export { type WhenChange, WhenPicker, type WhenPickerProps } from './WhenPicker';
