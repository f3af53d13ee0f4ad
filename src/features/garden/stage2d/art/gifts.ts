/*
 * Vector drawings for the gifts that stand still in the garden. An entry pairs a spot, given in
 * fractions between 0 and 1, with a `reach` and a `draw` that works around its own foot: y = 0 is
 * the ground and negative y is up. What is painted later covers what came before, so the calls run
 * from back to front. Colours go through a brush made for the part of the day, except the
 * lantern's lit glass.
 */
import type { GardenPoint, GiftId } from '../../vocabulary';
import { type Art, brushFor, CREAM, createBrush, tuft, WOOD } from './brush';

const IRON = '#4E625C';

/** Each stands in a gap between two places, so that none hides a grown one. Butterflies fly. */
export const GIFT_ART: Record<Exclude<GiftId, 'butterflies'>, Art & { at: GardenPoint }> = {
  bench: {
    at: { x: 0.405, y: 0.615 },
    reach: [8, 9, 3],
    draw: (canvas, { part }) => {
      const { shadow, rod, box } = brushFor(canvas, part);
      shadow([0, 0], 5.4);
      rod('M-3.6-.8V-6.8M3.6-.8V-6.8', 0.7, '#96613B');
      for (const top of [-7.2, -5.5]) box([-4.7, top], 9.4, 1.4, 0.6, '#D29B62');
      rod('M-4.2 0V-2.6M4.2 0V-2.6', 0.85, '#A8734A');
      // The seat fills -3.5 to -2.1 and so hides the tops of the front legs, which end at -2.6.
      box([-5.2, -3.5], 10.4, 1.4, 0.65, '#DDA86E');
    },
  },
  lantern: {
    at: { x: 0.604, y: 0.6 },
    reach: [13, 26, 5],
    draw: (canvas, { part }) => {
      const { shadow, rod, ball, shape, light } = brushFor(canvas, part);
      const isDark = part === 'night';
      if (isDark) light([0, 0.5], 12, 4, '#FFE08A', 0.45);
      shadow([0, 0.1], 2);
      rod('M0-.4V-11', 0.7, IRON);
      ball([0, -0.4], 1.2, 0.7, IRON);
      // At night the halo runs 12 to either side and up to -25, which the 13 and 26 in `reach`
      // just cover; a larger one needs a larger `reach`.
      light([0, -13], isDark ? 12 : 6, isDark ? 12 : 6, '#FFE08A', isDark ? 0.7 : 0.5);
      // Made without a colour function, so the glass stays bright when the iron around it darkens.
      const lit = createBrush(canvas);
      lit.shape('M-1.7-14.6H1.7L1.2-11.2H-1.2Z', -15, -8, '#FFE08A');
      lit.light([0, -12.8], 1.5, 1.8, '#FFFFFF', 1);
      rod('M-1.2-11.1H1.2', 0.6, IRON);
      shape('M-2.3-14.4Q-.6-15.4 0-16.4Q.6-15.4 2.3-14.4Z', -16.4, -14.4, IRON);
      ball([0, -16.5], 0.42, 0.42, IRON);
    },
  },
  birdhouse: {
    at: { x: 0.252, y: 0.585 },
    reach: [6, 20, 2],
    draw: (canvas, { part }) => {
      const brush = brushFor(canvas, part);
      const { shadow, rod, shape, disc, ball, leaf } = brush;
      shadow([0, 0.1], 2.2);
      rod('M0 0V-10', 0.8, WOOD);
      shape('M-2.1-10L-2.4-14L0-16.2L2.4-14L2.1-10Z', -16, -8, CREAM);
      // Runs further to the right than the floor needs, because the bird painted below sits there
      // at x = 3.1.
      rod('M-2.8-9.9H3.8', 0.6, WOOD);
      rod('M-3-13.6L0-16.5L3-13.6', 1.1, '#D0644A');
      disc([0, -12.9], 0.85, 0.85, '#5A3A28');
      leaf([3.6, -10.9], 1.6, 1.1, '#4F9FD8', 0.8);
      ball([3.1, -11], 1, 0.85, '#6DB8EA');
      ball([2.6, -11.9], 0.68, 0.66, '#6DB8EA');
      shape('M2-12.1L1.4-11.8L2-11.6Z', -12.1, -11.6, '#F2A24B');
      disc([2.4, -12], 0.12, 0.12, '#22303A');
      tuft(brush, [0.4, 0.8], 2);
    },
  },
  swing: {
    at: { x: 0.738, y: 0.512 },
    reach: [8, 17, 3],
    draw: (canvas, { part }) => {
      const brush = brushFor(canvas, part);
      const { shadow, rod, line, box } = brush;
      shadow([0, 0], 5.4, '38');
      rod('M-3.2-.9L-4.2-14M3.2-.9L4.2-14', 0.7, '#96613B');
      line('M-1.6-14V-4.6M1.6-14V-4.6', 0.28, '#8A6A48');
      box([-2.4, -4.9], 4.8, 1, 0.5, '#F0785A');
      rod('M-5.4 0L-4.2-14M5.4 0L4.2-14', 0.85, WOOD);
      // Comes after both pairs of legs and the ropes, whose upper ends all meet at -14 under this
      // beam.
      rod('M-5.2-14H5.2', 1.05, '#C8935E');
      for (const x of [-5.2, 5.5]) tuft(brush, [x, 0.8], 1.8);
    },
  },
  fountain: {
    at: { x: 0.135, y: 0.522 },
    reach: [8, 14, 3],
    draw: (canvas, { part }) => {
      const { shadow, shape, disc, rod, line, ball } = brushFor(canvas, part);
      shadow([0, 0.4], 5.6);
      shape('M-5.2-2.4V-.6A5.2 1.6 0 0 0 5.2-.6V-2.4Z', -3, 1, '#B9C2C0');
      disc([0, -2.4], 5.2, 1.6, '#E2E7E2');
      disc([0, -2.4], 4.3, 1.15, '#6FC0EA');
      rod('M0-2.8V-6', 1.2, '#C9D1CB');
      shape('M-2.6-7Q-2-5 0-5Q2-5 2.6-7Z', -7, -5, '#C9D1CB');
      disc([0, -7], 2.6, 0.7, '#8FD0F2');
      for (const side of [-1, 1]) {
        // Multiplying by `side` mirrors the jet. It lands at 3.5, inside the water's half width of
        // 4.3.
        line(`M0-7C0-13 ${3.4 * side}-12 ${3.5 * side}-2.6`, 0.5, '#7CC6EE', 'E0');
        line(`M0-7C0-13 ${3.4 * side}-12 ${3.5 * side}-2.6`, 0.16, '#FFFFFF', 'D0');
        ball([3.5 * side, -2.5], 0.7, 0.3, '#FFFFFF');
      }
      ball([0, -11.2], 0.55, 0.75, '#BFE6F8');
    },
  },
};
