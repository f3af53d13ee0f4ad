/**
 * Medications, their schedules and the doses logged.
 *
 * Screens of this feature read through `hooks.ts` and write through `useMedicationService()`; nothing
 * keeps a copy. What they need besides:
 * - `schedule`: when doses are due. `nextDoseAt(regimen, now, logs)` for the next one, `logTarget` for
 *   the dose that a new log answers, `recentSlots`, `listHistory`, `historySlots` for a month,
 *   `doseCycle`, `regimenWeek`. Pass the logs of that one medication. Which log answers which dose is
 *   decided in `schedule/answers.ts` alone.
 * - `records`: the drafts of forms and `validate…` for their errors, which are text keys.
 * - `catalog`: the products, their doses, search, the rhythms they allow, the choices of an amount.
 * - `history`: the doses of the past as rows, a month and a file.
 * - `injection-sites`: areas, sites and the last one, picked in 3D or on a flat picture.
 * - In the welcome journey, `createFirstMedication` and `dropFirstMedication` of the service.
 * - An entry that is edited keeps its `takenAt` while neither its day nor its time is changed: a form
 *   knows no seconds.
 *
 * Other features take what is exported here. It draws nothing, so that planners and tests can have it
 * without the screens: those are reached by the names of their routes.
 */
export { displayName, findRecord } from './catalog';
export {
  doseTitle,
  formatCountdown,
  formatDoseInline,
  formatNameAndDose,
  formatPastDose,
  formatWhen,
  weekdayLabel,
} from './format';
export {
  useCatalog,
  useDisplayName,
  useDoseDays,
  useMedications,
  useNextDose,
  usePrimaryMedicationId,
  useScheduleWeek,
  useTodaysIntakes,
} from './hooks';
export type { DoseUnit, Medication, Recurrence } from './records';
export {
  type DoseMarker,
  hasActiveInjectableMedication,
  hasActiveMedication,
  type LastTakenDose,
  readDoseMarkers,
  readLastTakenDose,
  readScheduleSnapshot,
  readTakenDoses,
  type ScheduleItem,
  type ScheduleSnapshot,
  type TakenDose,
} from './schedule/read-model';
export type { Intake, NextDose, OpenDose } from './schedule/soonest';
export { onDoseLogged, onScheduleChanged } from './signals';
export { listReminded } from './store';
