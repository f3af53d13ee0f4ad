/*
 * Draws an animal's room as a square still picture that lets touches through and is hidden from
 * screen readers. The theme follows from animal and scheme, and `roomPicture` records the room or
 * finds it in its cache. Asking for another animal's room also empties the baked clips of the one
 * before.
 */
import {
  ANIMAL_THEMES,
  type RoomItemState,
  type Scheme,
  type TimeOfDay,
} from '@design/companion/core';
import { useMemo } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { CompanionAnimal } from '../moods';
import { roomPicture } from './bake';
import { PictureCanvas } from './PictureCanvas';

export type RoomBackdropProps = {
  animal: CompanionAnimal;
  scheme: Scheme;
  timeOfDay: TimeOfDay;
  size: number;
  /**
   * Compared by content, in order: the same items in another order count as another room.
   */
  props?: readonly RoomItemState[];
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** The animal's room, to stand behind it. */
export const RoomBackdrop = ({
  animal,
  scheme,
  timeOfDay,
  size,
  props = [],
  style,
  testID = 'room-backdrop',
}: RoomBackdropProps) => {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new list with the same content is the same room
  const picture = useMemo(
    () => roomPicture(animal, ANIMAL_THEMES[animal][scheme], timeOfDay, size, props),
    [animal, scheme, timeOfDay, size, JSON.stringify(props)],
  );
  return (
    <View
      aria-hidden
      style={[{ width: size, height: size, pointerEvents: 'none' }, style]}
      testID={testID}
    >
      <PictureCanvas picture={picture} size={size} />
    </View>
  );
};
