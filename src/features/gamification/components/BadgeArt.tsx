import { type ComponentType, useEffect, useState } from 'react';
import { View } from 'react-native';
import type { BadgeDrawingProps } from './BadgeDrawing';

/** One badge, for the eye only. Its square stays empty until the code that draws it has arrived. */
export const BadgeArt = (props: BadgeDrawingProps) => {
  const [Drawing, setDrawing] = useState(() => loaded);
  useEffect(() => {
    if (Drawing) return;
    import('./BadgeDrawing').then(
      ({ BadgeDrawing }) => {
        loaded = BadgeDrawing;
        setDrawing(() => BadgeDrawing);
      },
      // The badge's name stands beside it.
      () => {},
    );
  }, [Drawing]);
  return (
    <View aria-hidden style={{ width: props.size, height: props.size }}>
      {Drawing && <Drawing {...props} />}
    </View>
  );
};

let loaded: ComponentType<BadgeDrawingProps> | null = null;
