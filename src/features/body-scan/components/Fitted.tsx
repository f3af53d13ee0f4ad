import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

export type Size = { width: number; height: number };

/** Fills its parent, and centres what `children` makes for that room once it is measured. */
export const Fitted = ({
  children,
  testID,
}: {
  children: (room: Size) => ReactNode;
  testID?: string;
}) => {
  const [room, setRoom] = useState<Size | null>(null);
  return (
    <View
      style={[
        StyleSheet.absoluteFill,
        { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
      ]}
      onLayout={({ nativeEvent: { layout } }) =>
        setRoom({ width: layout.width, height: layout.height })
      }
      testID={testID}
    >
      {room && room.height > 0 && children(room)}
    </View>
  );
};
