import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

type PictureProps = {
  source: string | undefined;
  width: number;
  height?: number;
  /** Shown in the same box while there is no picture to show. */
  standIn: ReactNode;
  testID?: string;
};

/** A still picture scaled to fit its box, hidden from accessibility. */
export const Picture = ({ source, width, height = width, standIn, testID }: PictureProps) => {
  const [failed, setFailed] = useState<string>();
  const isShown = source !== undefined && source !== failed;
  return (
    <View aria-hidden testID={testID} style={{ width, height }}>
      {isShown ? (
        <img
          src={source}
          alt=""
          width={width}
          height={height}
          draggable={false}
          decoding="async"
          onError={() => setFailed(source)}
          style={{ objectFit: 'contain' }}
        />
      ) : (
        <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>{standIn}</View>
      )}
    </View>
  );
};
