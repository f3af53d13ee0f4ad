import { type ReactNode, useEffect, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { createStyles, radii, useReducedMotion, useRetriedImage, useScreenFocused } from '@/ui';
import { coverImage, type Exercise, poses } from '../exercises/records';
import { useWorkoutService } from '../hooks';
import { useRepeat } from './useRepeat';

export const FLIP_MS = 1000;

type PictureBoxProps = {
  address: string | null | undefined;
  /** Without it the box is for the eye only. */
  label?: string;
  /** Stands in for a picture that does not come. */
  fallback?: ReactNode;
  style: StyleProp<ViewStyle>;
  testID?: string;
};

/** A picture of a move, whole, on the white on which it was drawn. */
export const PictureBox = ({ address, label, fallback, style, testID }: PictureBoxProps) => (
  <View
    {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    style={[useStyles().box, style]}
    testID={testID}
  >
    {address && <KeptPicture key={address} address={address} fallback={fallback} />}
  </View>
);

export const ExerciseThumb = ({ exercise, size }: { exercise: Exercise; size: number }) => (
  <PictureBox
    address={coverImage(exercise)}
    style={{ width: size, height: size, borderRadius: 14 }}
  />
);

/** Give it the exercise's id as its key: every move begins with its first pose. */
export const FlipPoses = ({ exercise, size }: { exercise: Exercise; size: number }) => {
  const { t } = useTranslator();
  const [first, second] = poses(exercise);
  const isStill = useReducedMotion();
  const isFlipping = useScreenFocused() && !isStill && second !== undefined;
  const [isSecond, setSecond] = useState(false);
  if (isSecond && !isFlipping) setSecond(false);
  useRepeat(isFlipping, FLIP_MS, () => setSecond(!isSecond));
  return (
    <PictureBox
      address={(isSecond ? second : first)?.url}
      label={t('workouts.player.pose', { title: exercise.title })}
      style={{ alignSelf: 'center', width: size, height: size, borderRadius: radii.lg }}
      testID="poses"
    />
  );
};

const KeptPicture = ({ address, fallback }: { address: string; fallback: ReactNode }) => {
  const { pictures } = useWorkoutService();
  const [source, setSource] = useState(() => pictures.atHand(address));
  const { src, onError } = useRetriedImage(source);
  const [isMissing, setMissing] = useState(false);
  useEffect(() => {
    void pictures.find(address).then(setSource);
  }, [pictures, address]);
  return (
    <>
      {isMissing && fallback}
      {src && (
        <img
          src={src}
          alt=""
          draggable={false}
          // One that takes another's place comes at once, so that no gap is to be seen.
          decoding="sync"
          onLoad={() => setMissing(false)}
          onError={() => {
            setMissing(true);
            onError();
          }}
          style={FITTING}
        />
      )}
    </>
  );
};

const FITTING = {
  position: 'absolute',
  width: '100%',
  height: '100%',
  objectFit: 'contain',
  pointerEvents: 'none',
} as const;

const useStyles = createStyles(({ line }) => ({
  box: {
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: line,
    backgroundColor: '#FFFFFF',
  },
}));
