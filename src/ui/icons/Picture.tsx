import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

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
  if (source === undefined || source === failed) {
    return (
      <View aria-hidden testID={testID} style={[styles.standIn, { width, height }]}>
        {standIn}
      </View>
    );
  }
  return (
    <img
      src={source}
      alt=""
      aria-hidden="true"
      data-testid={testID}
      width={width}
      height={height}
      draggable={false}
      decoding="async"
      onError={() => setFailed(source)}
      style={FITTING}
    />
  );
};

const FITTING = { flexShrink: 0, objectFit: 'contain' } as const;

const styles = StyleSheet.create({
  standIn: { flexShrink: 0, alignItems: 'center', justifyContent: 'center' },
});
