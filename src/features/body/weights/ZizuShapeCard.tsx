/*
 * Shows the BMI for a weight as a number and as one of Zizu's pictures, from slim to round. The
 * weight comes from the caller on each render, so the card changes along with it. Without a height
 * it asks for one instead.
 */
import { View } from 'react-native';
import { ZIZU_SHAPE, ZizuArt, ZizuShapeArt } from '@/features/companion';
import { AppText, Button, Card, FitLine, spacing } from '@/ui';
import { Caption } from '../components/texts';
import { clamp } from '../records';
import { bmiOf } from '../report/composition';
import { useBodyTexts } from '../useBodyTexts';

/** The BMIs that are spread over Zizu's pictures. */
export const ZIZU_SHAPE_SCALE = { slimmest: 18.5, roundest: 40 };

/**
 * Maps a BMI linearly to a frame index from 0 to frames - 1. With 5 frames, 29.25 lies halfway
 * between 18.5 and 40, so 0.5 * 4 gives frame 2. The clamp keeps a BMI outside the scale on the
 * first or last picture, as 45 would otherwise ask for a frame past the end.
 */
export const zizuShapeFrame = (bmi: number, frames: number = ZIZU_SHAPE.frames): number => {
  const { slimmest, roundest } = ZIZU_SHAPE_SCALE;
  return Math.round(clamp((bmi - slimmest) / (roundest - slimmest), 0, 1) * (frames - 1));
};

type ZizuShapeCardProps = { kg: number; heightCm: number | null; onAddHeight: () => void };

export const ZizuShapeCard = ({ kg, heightCm, onAddHeight }: ZizuShapeCardProps) => {
  const { t, decimal } = useBodyTexts();
  const bmi = bmiOf(kg, heightCm);
  // A height that still yields no BMI hides the card. Past this line a null BMI therefore means
  // that the height is missing, and the request for one is the right answer.
  if (heightCm !== null && bmi === null) return null;
  return (
    <Card tone="soft" style={CARD} testID="weight-zizu-shape">
      {bmi === null ? (
        <>
          <ZizuArt pose="point" width={99} height={132} animate={false} />
          <View style={{ flex: 1, gap: spacing.sm }}>
            <AppText variant="callout" testID="weight-shape-needs-height">
              {t('body.log.shape.needsHeight')}
            </AppText>
            <Button
              kind="outline"
              size="small"
              label={t('body.log.shape.addHeight')}
              onPress={onAddHeight}
              testID="weight-add-height"
            />
          </View>
        </>
      ) : (
        <>
          <ZizuShapeArt frame={zizuShapeFrame(bmi)} size={132} />
          <View style={{ flex: 1 }}>
            <Caption bold>{t('body.bmi.title')}</Caption>
            <FitLine align="start">
              <AppText variant="display" testID="weight-bmi-value">
                {decimal(bmi)}
              </AppText>
            </FitLine>
            <Caption>{t('body.log.shape.caption')}</Caption>
          </View>
        </>
      )}
    </Card>
  );
};

const CARD = {
  flexDirection: 'row',
  alignItems: 'center',
  padding: 12,
} as const;
