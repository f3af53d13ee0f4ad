/*
 * Looks up the picture for a product at one dose.
 */
import type { ImageSourcePropType } from 'react-native';
import type { DoseUnit } from '../../records';

type DoseImages = Readonly<Record<string, Readonly<Record<string, ImageSourcePropType>>>>;

/** By catalog id and dose. No maker's pictures are bundled. */
const DOSE_IMAGES: DoseImages = {};

/**
 * Gives undefined for a missing part, an unknown product or a dose without a picture.
 */
export const doseImage = (
  catalogId: string | null,
  amount: number | null,
  unit: DoseUnit | null,
  images: DoseImages = DOSE_IMAGES,
): ImageSourcePropType | undefined =>
  catalogId === null || amount === null || unit === null
    ? undefined
    : images[catalogId]?.[doseImageKey(amount, unit)];

/**
 * An amount of 2.5 becomes "2.5", a space and the unit.
 */
export const doseImageKey = (amount: number, unit: DoseUnit): string => `${amount} ${unit}`;
