/**
 * Weight, tape measurements, the body's settings, scans and what scales tell.
 *
 * Other features take what is exported here: reads over the database, hooks, and `saveScanResult`.
 * It draws nothing; the screens are reached by the names of their routes.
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
export { useBodyTexts } from './useBodyTexts';
