import type { Builder, FaceState, Geometry } from '../display-list';
import { circle, oval, ovalAt, path } from '../drawing/geometry';
import type { RigEye, RigMouth } from '../rigs/format';

/** A narrower slit stares blankly under its lid, and vanishes on the patches of panda and sloth. */
const EYE_BARELY_OPEN = 0.3;
const MOUTH_BARELY_OPEN = 0.08;

export const drawEye = (b: Builder, eye: RigEye, face: FaceState): void => {
  const { cx, cy, rx, ry, pupil } = eye;
  const bow = (ends: number, middle: number) =>
    b.draw(
      path(
        ['M', cx - 0.9 * rx, cy + ends * ry],
        ['Q', cx, cy + middle * ry, cx + 0.9 * rx, cy + ends * ry],
      ),
      b.stroke(eye.arc),
    );
  if (face.eyeMood === 'happy') {
    bow(0.3, -1.05);
    return;
  }
  if (face.eyeMood === 'closed' || face.eyeOpen < EYE_BARELY_OPEN) {
    bow(0.05, 0.85);
    return;
  }
  const opening = ovalAt(cx, cy, rx, ry);
  const x = cx + face.lookX * (rx - pupil.rx + 2);
  const y = cy + face.lookY * (ry - pupil.ry + 2);
  inside(b, opening, () => {
    b.draw(opening, b.solid(eye.sclera));
    b.draw(ovalAt(x + pupil.dx, y + pupil.dy, pupil.rx, pupil.ry), b.solid(pupil.token));
    for (const dot of eye.dots) b.draw(circle(x + dot.dx, y + dot.dy, dot.r), b.solid(dot.token));
  });
  if (face.eyeOpen < 0.999) drawLid(b, eye, 1 - face.eyeOpen);
  if (eye.line) b.draw(opening, b.stroke(eye.line));
};

export const drawMouth = (b: Builder, mouth: RigMouth, face: FaceState): void => {
  if (face.mouth === 'smile' || face.mouthOpen <= MOUTH_BARELY_OPEN) {
    b.draw(restingMouth(mouth), b.stroke(mouth.line));
    return;
  }
  const { opening, tongue } = OPEN_MOUTHS[face.mouth](mouth, face.mouthOpen);
  b.draw(opening, b.solid(mouth.inside));
  inside(b, opening, () => b.draw(tongue, b.solid(mouth.tongue)));
  b.draw(opening, b.stroke(mouth.line));
};

export const inside = (b: Builder, geometry: Geometry, draw: () => void): void => {
  b.save();
  b.clip(geometry);
  draw();
  b.restore();
};

/** The lid's edge arches upward. Level or sagging, it gives a half-shut eye a cross look. */
const drawLid = (b: Builder, { cx, cy, rx, ry, lid, line }: RigEye, closure: number) => {
  const y = cy - ry + 2 * ry * closure;
  const arch = 0.6 * ry * Math.min(1, 2.5 * closure) * (1 - closure);
  const [ends, control] = [y + 1.4 * arch, y - 3 * arch];
  const [left, right, top] = [cx - rx - 4, cx + rx + 4, cy - ry - 4];
  const region = path(
    ['M', left, top],
    ['L', right, top],
    ['L', right, ends],
    ['Q', cx, control, left, ends],
    ['Z'],
  );
  inside(b, region, () => b.draw(ovalAt(cx, cy, rx + 1.5, ry + 1.5), b.solid(lid)));
  if (!line) return;
  const edge = path(['M', left, ends], ['Q', cx, control, right, ends]);
  inside(b, ovalAt(cx, cy, rx, ry), () => b.draw(edge, b.stroke(line)));
};

const restingMouth = ({ cx, cy, width: w, style }: RigMouth): Geometry =>
  style === 'cat'
    ? path(
        ['M', cx - w / 2, cy - 0.06 * w],
        ['Q', cx - w / 4, cy + 0.4 * w, cx, cy],
        ['Q', cx + w / 4, cy + 0.4 * w, cx + w / 2, cy - 0.06 * w],
      )
    : path(['M', cx - w / 2, cy], ['Q', cx, cy + 0.42 * w, cx + w / 2, cy]);

const OPEN_MOUTHS = {
  open: ({ cx, cy, width: w }: RigMouth, open: number) => {
    const depth = w * (0.12 + 0.62 * open);
    return {
      opening: path(
        ['M', cx - w / 2, cy],
        ['Q', cx, cy + 0.12 * w, cx + w / 2, cy],
        ['C', cx + 0.45 * w, cy + depth, cx - 0.45 * w, cy + depth, cx - w / 2, cy],
        ['Z'],
      ),
      tongue: oval(cx - 0.3 * w, cy + 0.55 * depth, cx + 0.3 * w, cy + 1.3 * depth),
    };
  },
  yawn: ({ cx, cy, width: w }: RigMouth, open: number) => {
    const rx = 0.26 * w * (0.6 + 0.4 * open);
    const ry = 0.46 * w * open;
    const y = cy + 0.7 * ry;
    return {
      opening: ovalAt(cx, y, rx, ry),
      tongue: oval(cx - 0.8 * rx, y + 0.35 * ry, cx + 0.8 * rx, y + 1.4 * ry),
    };
  },
};
