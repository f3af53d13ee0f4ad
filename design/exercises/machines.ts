/** The gym's machines, with no more parts than it takes to recognise them. */
import { board, disc, line } from './shapes';
import { moved, type Triple, vector, within } from './skeleton';
import { betweenHands, PAD, PALE_WEIGHT, SEAT_HEIGHT, STEEL, type Thing, WEIGHT } from './things';

const CABLE = '#5B6670';
const CUSHION = '#8E9DAD';
const ACROSS = vector([0, 0, 1]);

export const stool: Thing = () => [
  ...board(PAD, [-16, 28], [-18, 18], SEAT_HEIGHT, 7),
  ...line(STEEL, 3, [4, SEAT_HEIGHT - 9, 0], [4, 3, 0]),
  ...line(STEEL, 3, [-30, 3, 0], [30, 3, 0]),
];

/** The stool with a pad behind the back, however that leans. */
export const seat: Thing = (body) => [
  ...stool(body),
  ...[-12, -6, 0, 6, 12].flatMap((z) =>
    line(PAD, 4, within(body.pelvis, [-15, -4, z]), within(body.pelvis, [-15, 66, z])),
  ),
  ...line(STEEL, 3, within(body.pelvis, [-21, 30, 0]), [-30, 3, 0]),
];

export const weightStack =
  (x: number, height: number): Thing =>
  () => [
    ...line(STEEL, 3, [x, 3, 0], [x, height, 0]),
    ...line(STEEL, 3, [x, 3, 0], [0, 3, 0]),
    ...[11, 17, 23, 29, 35, 41, 47].flatMap((top, at) =>
      board(at % 2 === 0 ? WEIGHT : PALE_WEIGHT, [x - 10, x + 10], [-13, 13], top, 5.5),
    ),
  ];

/** A bar in both hands, on a cable from a pulley that the stack at `stackX` carries. */
export const cableBar =
  (pulley: Triple, stackX: number, halfWidth: number): Thing =>
  (body) => {
    const grip = betweenHands(body);
    return [
      ...weightStack(stackX, Math.max(pulley[1], 120))(body),
      ...line(STEEL, 3, [stackX, pulley[1], 0], pulley),
      disc(CABLE, vector(pulley), ACROSS, 5.5, 7),
      ...line(CABLE, 0.7, pulley, grip),
      ...line(WEIGHT, 1.7, moved(grip, ACROSS, -halfWidth), moved(grip, ACROSS, halfWidth)),
    ];
  };

export const thighPad: Thing = ({ legs: [{ root, joint }] }) => {
  const { x, y } = joint.clone().lerp(root, 0.25);
  return [
    ...line(CUSHION, 5, [x, y + 11.5, -20], [x, y + 11.5, 20]),
    ...line(STEEL, 2, [x, y + 11.5, 23], [24, SEAT_HEIGHT - 4, 21]),
  ];
};

/** On the shins (1) or behind them (-1), on a lever that turns with the knees. */
export const roller =
  (side: 1 | -1): Thing =>
  ({ legs: [{ joint, end, point }] }) => {
    const { x, y } = moved(end.clone().lerp(joint, 0.2), point, 9.5 * side);
    return [
      ...line(WEIGHT, 5, [x, y, -20], [x, y, 20]),
      ...line(STEEL, 2, [x, y, 23], [joint.x, joint.y, 23], [20, SEAT_HEIGHT - 5, 20]),
      disc(CABLE, vector([joint.x, joint.y, 27]), ACROSS, 4, 3),
    ];
  };

/** A plate under both soles, on a strut from the floor at `baseX`. */
export const footPlate =
  (baseX: number): Thing =>
  ({ legs: [{ end, point, up }] }) => {
    const onPlate = (along: number, z: number) =>
      moved(moved(end, up, -10.5), point, along).setZ(z);
    return [
      ...Array.from({ length: 17 }, (_, at) => (at - 8) * 3).flatMap((z) =>
        line(CUSHION, 2.5, onPlate(-12, z), onPlate(26, z)).map((shape) => ({
          ...shape,
          backdrop: true,
        })),
      ),
      ...line(STEEL, 3, moved(onPlate(6, 0), up, -4), [baseX, 3, 0], [20, 3, 0]),
    ];
  };

/** A handle in each hand, on levers that hang from a frame above the seat. */
export const pressLevers: Thing = ({ arms }) => [
  ...line(STEEL, 3, [-40, 150, 0], [30, 150, 0]),
  ...line(STEEL, 2.5, [30, 150, -30], [30, 150, 30]),
  ...arms.flatMap(({ end, side }) => {
    const top = end.clone().add(vector([0, 9, 0]));
    return [
      ...line(WEIGHT, 2, end.clone().add(vector([0, -9, 0])), top),
      ...line(STEEL, 1.8, top, [30, 150, 30 * side]),
    ];
  }),
];
