/*
 * Builds the skeleton of each pose of each drawing and measures it against a floor at height 0.
 * Faults are gathered in one list and compared with an empty one, so a failing run names the bad
 * poses together, with their numbers.
 */
import { expect, test } from 'vitest';
import { DRAWINGS } from '.';
import { figureShapes } from './figure';
import { posesOf } from './picture';
import { skeletonOf } from './skeleton';

/** Cloth and flesh give way by about this much. */
const SLACK_CM = 2.5;
/**
 * Here a bar, bench or machine bears the body, so its lowest point may lie well above the floor;
 * sinking is still a fault. The match is anywhere in the id: "hang" covers both dead-hang and
 * hanging-knee-raise.
 */
const CARRIED = /hang|chin-up|pull-up|step-up|knee-tuck|leg-press|leg-extension|leg-curl|cable-row/;

test('hands and feet reach their places, and the body neither floats nor sinks', () => {
  const faults = Object.entries(DRAWINGS).flatMap(([id, drawing]) =>
    Object.entries(posesOf(drawing)).flatMap(([name, pose]) => {
      const body = skeletonOf(pose);
      const miss = Math.max(...[...body.arms, ...body.legs].map((limb) => limb.miss));
      const balls = figureShapes(body).flatMap((shape) => shape.balls);
      const lowest = Math.min(...balls.map(([at, radius]) => at.y - radius));
      const isSound = miss < 1 && lowest > -SLACK_CM && (lowest < 1.5 || CARRIED.test(id));
      return isSound ? [] : `${id} ${name}: misses by ${miss}, lowest at ${lowest}`;
    }),
  );
  expect(faults).toEqual([]);
});
