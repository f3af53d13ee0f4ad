import { memo, useState } from 'react';
import { Image, View } from 'react-native';
import { radii, usePalette } from '@/ui';
import { Drawing } from '../charts/Drawing';
import { drawPlate } from '../charts/plate';
import type { Food } from '../foods/food';
import { foodPhotoUrl } from '../foods/portions';
import { layout } from './layout';

/** Stands in for a photo. The same name always gets the same plate. */
export const FoodPlate = memo(({ name, size }: { name: string; size: number }) => (
  <Drawing width={size} height={size} draw={drawPlate} inputs={[name, size]} />
));

/** Takes no room when its picture does not come. */
export const FoodPhoto = ({ uri, size }: { uri: string; size: number }) => {
  const backgroundColor = usePalette().surfaceSunken;
  const photo = usePhoto(uri);
  return (
    photo && (
      <View
        aria-hidden
        style={[
          layout.centre,
          {
            width: size,
            height: size,
            borderRadius: radii.sm,
            overflow: 'hidden',
            backgroundColor,
          },
        ]}
      >
        <Image {...photo} resizeMode="contain" style={{ width: size - 4, height: size - 4 }} />
      </View>
    )
  );
};

export const FoodPicture = ({
  food,
  name,
  size,
}: {
  food: Food | null;
  name: string;
  size: number;
}) => {
  const uri = food && foodPhotoUrl(food);
  return uri ? <FoodPhoto uri={uri} size={size} /> : <FoodPlate name={name} size={size} />;
};

/** What an `Image` needs to show an address; null without one, and once that address has failed. */
export const usePhoto = (uri: string | null | undefined) => {
  const [failed, setFailed] = useState<string>();
  return uri && uri !== failed ? { source: { uri }, onError: () => setFailed(uri) } : null;
};
