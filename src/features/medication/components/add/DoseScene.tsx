/*
 * Shows a scene beside the chosen dose, or beside a prompt while the dose is incomplete. Amount
 * and unit decide together which text and, for forms other than oral, which scene is drawn.
 */
import { View, type ViewStyle } from 'react-native';
import { ZizuSceneArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { AppText, radii, spacing, useFontScale, usePalette } from '@/ui';
import type { DoseUnit, MedicationForm } from '../../records';
import { DoseCounter } from './DoseCounter';

type DoseSceneProps = { form: MedicationForm; amount: number | null; unit: DoseUnit | null };

/** Zizu takes note of the dose. */
export const DoseScene = ({ form, amount, unit }: DoseSceneProps) => {
  const { t } = useTranslator();
  const { primarySoft } = usePalette();
  // Compared with null, so an amount of 0 still counts as a dose, while an amount without a unit
  // does not.
  const hasDose = amount !== null && unit !== null;
  return (
    <View style={[SCENE, { backgroundColor: primarySoft }]}>
      {form === 'oral' ? (
        <ZizuSceneArt scene="med-react-pill" size={140} still />
      ) : (
        // Drawn anew with every dose, he reacts to each.
        <ZizuSceneArt
          key={hasDose ? `${amount} ${unit}` : ''}
          scene={hasDose ? 'dose-react' : 'dose-idle'}
          size={140}
        />
      )}
      <View
        aria-live="polite"
        style={{ flexGrow: 1, flexShrink: 1, flexBasis: TEXT_WIDTH * useFontScale() }}
      >
        {hasDose ? (
          <DoseCounter amount={amount} unit={unit} />
        ) : (
          <AppText tone="muted">{t('medication.add.doseLead')}</AppText>
        )}
      </View>
    </View>
  );
};

// Large letters go below Zizu.
const TEXT_WIDTH = 110;

/**
 * The text asks for 110 times the font scale: at a scale of 2 that is 220, and it wraps when the
 * row cannot hold this beside the scene.
 */
const SCENE: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  gap: spacing.md,
  padding: spacing.md,
  borderRadius: radii.lg,
};
