export { type ClockText, clockMinutes, clockText, splitMinutes } from './clock';
export { DayPicker, type DayPickerProps } from './DayPicker';
export { addDays, clampDay, type DayKey, daysBetween, isDayKey } from './days';
export { StepButton } from './StepButton';
export { dragSteps, gridStep, holdSteps, PX_PER_STEP, snapValue } from './steps';
export { TimePicker, type TimePickerProps } from './TimePicker';
export { ValuePicker, type ValuePickerProps } from './ValuePicker';
export { type WhenChange, WhenPicker, type WhenPickerProps } from './WhenPicker';
