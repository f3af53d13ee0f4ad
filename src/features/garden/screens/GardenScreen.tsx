/*
 * Joins the garden's data, the stage that draws it and the controls over it into one screen.
 * `useGarden` supplies the view and the picking, while the selected place is held here, so that
 * the stage, the controls and the panel agree on it. Touches on the stage come back through the
 * callbacks in `stageProps`; the controls and the panel reach the stage the other way, through its
 * handle. The 3D stage can give way to the flat one while the screen is open, as both take the
 * same props.
 */
import { useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useServices } from '@/app/services';
import { useFeedback } from '@/features/feedback';
import { GARDEN_VISITED_KEY } from '@/features/gamification';
import { useDrinkGlass } from '@/features/hydration';
import { useAppSize, useMoveFocus, usePalette } from '@/ui';
import { GardenControls } from '../components/GardenControls';
import { GardenPanel, PANEL_HEIGHT, PANEL_OVERLAP } from '../components/GardenPanel';
import type { GardenStageHandle, GardenStageProps } from '../stage';
import { Garden2DStage } from '../stage2d/Garden2DStage';
import { gardenEngine } from '../stage3d/engine';
import { Garden3DStage } from '../stage3d/Garden3DStage';
import { useGarden } from '../use-garden';
import type { GardenKind } from '../vocabulary';

export const GardenScreen = () => {
  const { surface } = usePalette();
  const size = useAppSize();
  const play = useFeedback();
  const drinkGlass = useDrinkGlass();
  const garden = useGarden();
  const stage = useRef<GardenStageHandle>(null);
  const [selected, setSelected] = useState<GardenKind | null>(null);
  // A stage needs a height before layout has told one: the screen less the panel, plus the strip
  // by which the scene runs on beneath the panel. `measure` then puts the real height in its
  // place.
  const [stageHeight, setStageHeight] = useState(size.height - PANEL_HEIGHT + PANEL_OVERLAP);
  // Once given up, 3D is tried again only at the next opening.
  const [is3D, set3D] = useState(gardenEngine.use3d);
  useFirstVisit();

  // A chip or the last leaf is gone once it is pressed: keys and screen readers go on in the panel.
  const [panel, moveFocus] = useMoveFocus('title');

  // The flat stage has no `visit` in its handle, so there a choice marks the place and moves the
  // focus, but Zizu does not walk.
  const choose = (kind: GardenKind) => {
    setSelected(kind);
    stage.current?.visit?.(kind);
    moveFocus();
  };
  // Works on the list as it was last drawn. With one leaf waiting, `second` is undefined and the
  // focus moves to the panel; with two or more it is left where it is, ready for the next press.
  const pickFirst = () => {
    const [first, second] = garden.view.waiting;
    if (!first) return;
    setSelected(null);
    garden.pick(first);
    stage.current?.act('cheer');
    if (!second) moveFocus();
  };
  const drink = () => {
    drinkGlass();
    stage.current?.act('drink');
  };
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // A screen that is covered has no height for that time.
    if (layout.height > 0) setStageHeight(Math.round(layout.height));
  };

  const stageProps: GardenStageProps = {
    ...garden.view,
    ref: stage,
    width: size.width,
    height: stageHeight,
    selected,
    onSelect: setSelected,
    onArrived: () => play('care'),
    onPick: garden.pick,
    onZizu: () => play('care'),
  };
  return (
    <View testID="garden-screen" style={{ flex: 1, backgroundColor: surface }}>
      <View onLayout={measure} style={styles.scene}>
        <View style={styles.stage} {...{ dir: 'ltr' }}>
          {is3D ? (
            <Garden3DStage {...stageProps} onGiveUp={() => set3D(false)} />
          ) : (
            <Garden2DStage {...stageProps} />
          )}
        </View>
        <GardenControls
          garden={garden}
          selected={selected}
          onChoose={choose}
          onRelease={() => setSelected(null)}
          onPickFirst={pickFirst}
        />
      </View>
      <View ref={panel} style={styles.panel}>
        <GardenPanel garden={garden} selected={selected} is3D={is3D} onDrink={drink} />
      </View>
    </View>
  );
};

/** Ticks the garden among a newcomer's first steps. */
const useFirstVisit = () => {
  const { localTexts, clock } = useServices();
  useEffect(() => {
    // A time that is already stored is kept, so later openings leave that of the first visit in
    // place.
    if (localTexts.get(GARDEN_VISITED_KEY) !== null) return;
    localTexts.set(GARDEN_VISITED_KEY, clock().toISOString());
  }, [localTexts, clock]);
};

const styles = StyleSheet.create({
  scene: { flex: 1, marginBottom: -PANEL_OVERLAP },
  stage: { position: 'absolute', top: 0, bottom: 0, start: 0, end: 0, overflow: 'hidden' },
  // Very large text scrolls within the panel, and some garden stays in sight.
  panel: { maxHeight: '55%' },
});
