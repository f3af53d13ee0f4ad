import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslator } from '@/i18n';
import { COVERS_BRIEFLY } from '@/platform/taps';
import { realTimers } from '@/platform/time';
import {
  AppText,
  coversStaying,
  elementOf,
  hairline,
  radii,
  shadows,
  spacing,
  useAppSize,
  usePalette,
  useReducedMotion,
} from '@/ui';
import { MOMENTS, type Moment, watchMoments } from '../moments';
import { ZizuArt } from './ZizuArt';

/**
 * Confirms over every screen what was just logged, without a sound. A touch closes it, but the second
 * press on a button that the card has just come over still reaches that button.
 */
export const CareMoment = () => {
  const [shown, setShown] = useState<Moment | null>(null);
  const [cards, setCards] = useState<readonly Moment[]>([]);
  useEffect(() => watchMoments(setShown, realTimers), []);
  // A card on its way out is still there to be seen.
  if (shown && !cards.includes(shown)) setCards([...cards, shown]);
  const remove = useCallback(
    (card: Moment) => setCards((all) => all.filter((other) => other !== card)),
    [],
  );
  if (cards.length === 0) return null;
  return (
    <View aria-hidden style={LAYER}>
      {cards.map((card) => (
        <Card
          key={card.key}
          moment={card}
          isLeaving={card !== shown}
          onPress={() => setShown(null)}
          onLeft={remove}
        />
      ))}
    </View>
  );
};

type CardProps = {
  moment: Moment;
  isLeaving: boolean;
  onPress: () => void;
  onLeft: (moment: Moment) => void;
};

const Card = ({ moment, isLeaving, onPress, onLeft }: CardProps) => {
  const { t } = useTranslator();
  const { line, surface } = usePalette();
  const { width } = useAppSize();
  const { top, bottom } = useSafeAreaInsets();
  const isStill = useReducedMotion();
  const card = useRef<View>(null);
  const [isHigh, setHigh] = useState(false);
  const pose = MOMENTS[moment.kind];

  // The page that follows the form is there by now.
  useLayoutEffect(() => {
    const element = elementOf(card);
    if (element && coversStaying(element)) setHigh(true);
  }, []);

  useLayoutEffect(() => {
    const element = elementOf(card);
    if (isStill || !element) {
      if (isLeaving) onLeft(moment);
      return;
    }
    if (!isLeaving) {
      element.animate(COMING, { duration: 260, easing: 'ease-out' });
      return;
    }
    const going = element.animate(GOING, { duration: 200, fill: 'forwards' });
    going.onfinish = () => onLeft(moment);
  }, [isLeaving, isStill, moment, onLeft]);

  return (
    <View
      ref={card}
      testID="care-moment"
      {...{ ...COVERS_BRIEFLY, onClick: onPress }}
      style={[
        CARD,
        {
          ...(isHigh ? { top: top + BELOW_HEADER } : { bottom: bottom + spacing.lg }),
          width: Math.min(320, width - 2 * spacing.md),
          backgroundColor: surface,
          borderColor: line,
          borderWidth: hairline(),
        },
      ]}
    >
      <ZizuArt pose={pose} width={84} height={112} testID={`care-moment-${pose}`} />
      <AppText bold style={{ flex: 1 }}>
        {t(`companion.moment.${moment.kind}`)}
      </AppText>
    </View>
  );
};

const BELOW_HEADER = 64;

const COMING: Keyframe[] = [{ opacity: 0, transform: 'translateY(24px)' }, { opacity: 1 }];

const GOING: Keyframe[] = [{ opacity: 1 }, { opacity: 0 }];

const LAYER: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  start: 0,
  end: 0,
  alignItems: 'center',
  pointerEvents: 'none',
};

const CARD: ViewStyle = {
  pointerEvents: 'auto',
  position: 'absolute',
  flexDirection: 'row',
  alignItems: 'center',
  gap: spacing.md,
  paddingHorizontal: spacing.md,
  paddingVertical: spacing.sm,
  borderRadius: radii.lg,
  ...shadows.lg,
};
