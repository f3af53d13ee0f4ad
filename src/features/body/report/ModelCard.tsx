/*
 * Passes one scan to the 3D figure together with size labels and a list of composition lines, both
 * already translated and converted to the chosen units. The labels come from the circumferences of
 * the session, the lines from the composition that the caller worked out. Unknown values are left
 * out rather than shown as blanks.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Card, useReducedMotion } from '@/ui';
import { CardTitle } from '../components/texts';
import { useBodySettings } from '../hooks';
import { BodyModel3D, type ModelLabel } from '../model3d/BodyModel3D';
import { cmToDisplay, kgToDisplay, SCAN_SITES, type ScanSession } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import type { ScanComposition } from './composition';

type ModelCardProps = { session: ScanSession; composition: ScanComposition };

export const ModelCard = ({ session, composition: { bmi, fat } }: ModelCardProps) => {
  const { t, decimal } = useBodyTexts();
  const { lengthUnit, weightUnit } = useBodySettings();
  // Keeps the same array for the figure until the scan, the unit or the text functions change.
  const labels = useMemo(
    () =>
      SCAN_SITES.flatMap((site): ModelLabel[] => {
        const cm = session.circumferencesCm[site];
        // flatMap drops an empty array, so a site that was not measured gets no label.
        if (cm === null) return [];
        const value = t(`${TEXTS}.${lengthUnit}`, { value: decimal(cmToDisplay(cm, lengthUnit)) });
        return [{ site, title: t(`body.composition.short.${site}`), value }];
      }),
    [session, lengthUnit, t, decimal],
  );
  // Gives false for an unknown mass, which the filter over the lines removes. In pounds, 80 kg
  // becomes 80 / 0.45359237, about 176.4.
  const massLine = (name: 'fatMass' | 'lean' | 'weight', kg: number | null) =>
    kg !== null &&
    t(`${TEXTS}.${name}`, {
      value: t(`${TEXTS}.${weightUnit}`, { value: decimal(kgToDisplay(kg, weightUnit)) }),
    });
  // The weight line stands in only when there is no fat estimate. If no line is left at all, the
  // figure gets null instead of an empty list.
  const lines = [
    ...(fat
      ? [
          t(`${TEXTS}.fat`, { value: Math.round(fat.fatPct) }),
          massLine('fatMass', fat.fatMassKg),
          massLine('lean', fat.leanMassKg),
        ]
      : [massLine('weight', session.weightKg)]),
    bmi !== null && t(`${TEXTS}.bmi`, { value: decimal(bmi) }),
  ].filter((line) => line !== false);
  return (
    // The figure needs the width that a card otherwise keeps free.
    <Card style={{ paddingHorizontal: 4 }} testID="composition-model">
      <View style={{ paddingHorizontal: 16 }}>
        <CardTitle title={t(`${TEXTS}.title`)} badge={t('body.fat.badge')} />
      </View>
      <BodyModel3D
        input={session}
        labels={labels}
        composition={lines.length > 0 ? { title: t(`${TEXTS}.composition`), lines } : null}
        reduceMotion={useReducedMotion()}
        views={{ front: t(`${TEXTS}.front`), side: t(`${TEXTS}.side`), back: t(`${TEXTS}.back`) }}
        hint={t(`${TEXTS}.hint`)}
        accessibilityLabel={t(`${TEXTS}.a11y`)}
      />
    </Card>
  );
};

const TEXTS = 'body.composition.model3d';
