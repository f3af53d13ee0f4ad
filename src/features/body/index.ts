/**
 * Weight, tape measurements, the body's settings, scans and what scales tell.
 *
 * Other features take what is exported here: reads over the database, hooks, and `saveScanResult`.
 * It draws nothing: home's card is in `components`, and screens are reached by their routes.
 *
 * Inside, `records`, `store`, `params` and `service.ts` hold the data. The other rooms are topics,
 * each with its arithmetic and its cards: `weights`, `hub`, `trends`, `trajectory`, `scale`, `health`,
 * `settings`, and a scan's `report` with its `model3d`. Screens speak through `useBodyTexts`.
 */

export { formatDecimal, formatLength, formatWeight } from './format';
export { useBodySettings, useLatestWeight } from './hooks';
export {
  type BodyEntryMoment,
  type LatestComposition,
  type LatestWeight,
  type MassReading,
  readBodyEntryMoments,
  readLatestComposition,
  readLatestWeight,
  readMassReadings,
} from './reads';
export {
  type BodySettings,
  type BodyShape,
  CM_PER_IN,
  type ConfidenceLevel,
  confidenceLevel,
  DEFAULT_BODY_SETTINGS,
  displayToKg,
  KG_PER_LB,
  kgToDisplay,
  type LengthUnit,
  roundTo,
  SCAN_PHOTOS,
  SCAN_SITES,
  type ScanCircumferences,
  type ScanConfidence,
  type ScanResult,
  type ScanSite,
  type Sex,
  type ViewConfidence,
  type WeightUnit,
} from './records';
export {
  emitBodySettingsChanged,
  onBodySettingsChanged,
  registerScanWriter,
  saveScanResult,
} from './signals';
export { readBodySettings, readLatestScanDate } from './store';
