import { Picture } from '@/ui/icons/Picture';
import { zizuPicture } from './pictures';

type Pose =
  | 'wave'
  | 'note'
  | 'water'
  | 'walk'
  | 'food'
  | 'calm'
  | 'sit'
  | 'journal'
  | 'checklist'
  | 'point'
  | 'cheer'
  | 'great'
  | 'good'
  | 'okay'
  | 'tired'
  | 'sad'
  | 'nauseous'
  | 'anxious';

/** Zizu in his place, doing something. */
type Scene =
  | `home-${'thirsty' | 'drank' | 'hungry' | 'rest' | 'bedtime' | 'idle'}`
  | 'wake'
  | 'pill-or-pen'
  | 'pen-pick'
  | 'pill-pick';

export type ZizuPictureName = Pose | Scene | 'welcome' | 'head';

const POSE_ASPECT = 0.75;

/** Width divided by height, where a picture differs from the poses. */
const ASPECTS: Partial<Record<ZizuPictureName, number>> = {
  'home-thirsty': 0.925,
  'home-drank': 0.925,
  'home-hungry': 0.925,
  'home-rest': 0.925,
  'home-bedtime': 0.925,
  'home-idle': 0.925,
  wake: 1,
  'pill-or-pen': 1,
  'pen-pick': 1,
  'pill-pick': 1,
  head: 1,
};

type ZizuPoseProps = {
  name: ZizuPictureName;
  /** The height; the width follows from the picture. */
  size: number;
  testID?: string;
};

/** A still picture of Zizu, for the eye only. A missing one leaves its box empty. */
export const ZizuPose = ({ name, size, testID = `zizu-${name}` }: ZizuPoseProps) => (
  <Picture
    source={zizuPicture(name)}
    width={size * (ASPECTS[name] ?? POSE_ASPECT)}
    height={size}
    standIn={null}
    testID={testID}
  />
);
