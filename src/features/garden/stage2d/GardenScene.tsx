/*
 * Draws the flat garden in layers: the sky with its clouds, the ground with places, gifts and
 * waiting leaves on it, and the grass in front. Positions come in as shares of the world's width
 * and the stage's height and are turned into pixels here. Broad pictures go through `Painted`,
 * while single things are sprites inside `Popping`, which is told what counts as a change and what
 * is new. The hour decides which creatures are about.
 */
import { memo, useMemo, useState } from 'react';
import { View } from 'react-native';
import { Canvas, type Picture } from '@/ui/canvas';
import type { GardenStageProps } from '../stage';
import { type GardenPoint, GIFTS, PLACE_ORDER, PLACES } from '../vocabulary';
import { GIFT_ART } from './art/gifts';
import { FRONT_TOP, GROUND_TOP, paintFront, paintGround } from './art/ground';
import { RING } from './art/life';
import { PLACE_ART, placeArt } from './art/places';
import { type Land, paintSky, unitOf } from './art/sky';
import { Butterflies, Clouds, Fireflies, WaitingLeaf } from './Life';
import { layerAt, leafSpot } from './lawn';
import { AT_ORIGIN, Popping } from './motion';
import { Sprite } from './Sprite';

/** How many screens wide the sky is. */
export const SKY_SCREENS = 1.35;

export const GardenSky = memo((land: Land) => (
  <>
    <Painted {...land} paint={paintSky} top={0} />
    {land.part !== 'night' && <Clouds {...land} />}
  </>
));

type SceneProps = Land &
  Pick<GardenStageProps, 'stages' | 'wilt' | 'gifts' | 'waiting' | 'selected'>;

/** The land and all on it. Each thing has its own canvas, so a log paints one place again and no more. */
export const GardenScene = memo((props: SceneProps) => {
  const { world, height, part, stages, wilt, gifts, waiting, selected } = props;
  // New at each render, but it is spread wherever it is used, so memoised children compare its
  // three plain values and not the object.
  const land = { world, height, part };
  const unit = unitOf(land);
  // What was there when the garden opened does not pop up.
  const [known] = useState(() => new Set([...gifts, ...waiting.map(({ id }) => id)]));
  // Gives the point on which a sprite's foot stands. In a world of 800 by 600, the point 0.25, 0.5
  // becomes 200, 300. The layer is taken from `y`, the depth on the lawn.
  const on = ({ x, y }: GardenPoint) => ({
    start: Math.round(x * world),
    top: Math.round(y * height),
    zIndex: layerAt(y),
  });
  // The ring is keyed by the selected place, so another choice mounts a new ring that pops up
  // there instead of shifting the old one. Its own `zIndex` comes after the spread and so replaces
  // the place's layer. For a place, stage and wilt are joined into one string, so that a change in
  // either is noticed.
  return (
    <>
      <Painted {...land} paint={paintGround} top={GROUND_TOP} />
      {selected && (
        <Popping key={selected} change isNew style={{ ...on(PLACES[selected].at), zIndex: 0 }}>
          <Sprite art={RING} unit={(unit * PLACE_ART[selected].spread(stages[selected])) / 10} />
        </Popping>
      )}
      {PLACE_ORDER.map((kind) => (
        <Popping key={kind} change={`${stages[kind]} ${wilt[kind]}`} style={on(PLACES[kind].at)}>
          <View testID={`garden-art-${kind}`}>
            <Sprite
              art={placeArt(kind, stages[kind])}
              unit={unit}
              part={part}
              stage={stages[kind]}
              wilt={wilt[kind]}
            />
          </View>
        </Popping>
      ))}
      {GIFTS.map(({ id }) => {
        // Either the drawing or `false`, for which React shows nothing. The butterflies have no
        // spot on the lawn: they fly in the layer at the end, and not at night.
        const gift = id !== 'butterflies' && gifts.includes(id) && GIFT_ART[id];
        return (
          gift && (
            <Popping key={id} change isNew={!known.has(id)} style={on(gift.at)}>
              <Sprite art={gift} unit={unit} part={part} />
            </Popping>
          )
        );
      })}
      {waiting.map((leaf, index) => (
        <Popping key={leaf.id} change isNew={!known.has(leaf.id)} style={on(leafSpot(leaf))}>
          <WaitingLeaf kind={leaf.kind} unit={unit} index={index} />
        </Popping>
      ))}
      <View style={[AT_ORIGIN, { zIndex: layerAt(1) }]}>
        {part === 'night' && <Fireflies {...land} />}
        {part !== 'night' && gifts.includes('butterflies') && <Butterflies {...land} />}
      </View>
    </>
  );
});

/** The grass before Zizu's feet. */
export const GardenFront = (land: Land) => (
  <View style={[AT_ORIGIN, { zIndex: layerAt(1) }]}>
    <Painted {...land} paint={paintFront} top={FRONT_TOP} />
  </View>
);

/** `top` is the share of the stage's height at which the picture begins. */
type PaintedProps = Land & { paint: (land: Land) => Picture; top: number };

const Painted = memo(({ paint, top, world, height, part }: PaintedProps) => {
  // Depends on the single values, so the same frame is kept until the painter, the size or the
  // hour changes.
  const frame = useMemo(
    () => [{ picture: paint({ world, height, part }) }] as const,
    [paint, world, height, part],
  );
  // The picture takes no touches. The front grass is drawn after the touch layer and would
  // otherwise catch taps meant for the lawn.
  return (
    <View style={[AT_ORIGIN, { top: Math.floor(top * height), pointerEvents: 'none' }]}>
      <Canvas width={world} height={frame[0].picture.height} frame={frame} />
    </View>
  );
});
