/*
 * Turns an untyped scan response into a `FoodScanJob`, dropping or replacing what does not fit
 * instead of throwing. `parseScanResult` settles the status first, because the status decides
 * whether items or an error are kept. Each item then goes through `parseScanItem` by itself, so
 * one bad item does not spoil the others.
 */
import { isObject } from '@/data/json';
import { cutText, isOneOf, isPositiveAmount } from '@/data/values';
import { type FoodTier, isTier } from '../foods/detail';
import { ITEMS_MAX, mapNutrients, NAME_MAX, NUTRIENT_WIRE, type Nutrients } from '../records';

export type ScanItem = {
  name: string;
  portionGEstimate: number | null;
  perPortion: Nutrients;
  confidence: number | null;
  category: FoodTier | null;
};

export type FoodScanJob = {
  id: string | null;
  status: 'pending' | 'done' | 'failed';
  /** Empty unless it is done. */
  items: ScanItem[];
  /** Null unless it has failed. */
  error: (typeof TOLD_ERRORS)[number] | 'nutrition.scan_failed' | null;
};

export const parseScanResult = (value: unknown): FoodScanJob => {
  const json = isObject(value) ? value : { status: 'failed' };
  // An unknown or missing status counts as pending, so whoever polls keeps asking. A value that is
  // no object was already turned into a failure above.
  const status = isOneOf(['done', 'failed'] as const, json.status) ? json.status : 'pending';
  const items = status === 'done' && Array.isArray(json.items) ? json.items : [];
  const error = isOneOf(TOLD_ERRORS, json.error) ? json.error : 'nutrition.scan_failed';
  // Unusable items go before the cut to `ITEMS_MAX`: 32 raw items of which 2 have no name still
  // give 30.
  return {
    id: typeof json.id === 'string' && json.id !== '' ? json.id : null,
    status,
    items: items.flatMap((item) => parseScanItem(item) ?? []).slice(0, ITEMS_MAX),
    error: status === 'failed' ? error : null,
  };
};

const TOLD_ERRORS = ['nutrition.scan_unavailable', 'nutrition.scan_consent_required'] as const;

const parseScanItem = (json: unknown): ScanItem | null => {
  if (!isObject(json) || typeof json.name !== 'string' || json.name.trim() === '') return null;
  const values = isObject(json.per_portion) ? json.per_portion : {};
  return {
    name: cutText(json.name.trim(), NAME_MAX),
    portionGEstimate: isPositiveAmount(json.portion_g_estimate) ? json.portion_g_estimate : null,
    perPortion: mapNutrients((key) => {
      const value = values[NUTRIENT_WIRE[key]];
      // A nutrient that is missing or unusable becomes 0, which keeps the rest of the item.
      return isPositiveAmount(value) ? value : 0;
    }),
    confidence: Number.isFinite(json.confidence) ? (json.confidence as number) : null,
    category: isTier(json.category) ? json.category : null,
  };
};
