import {
  BufferGeometry,
  type Camera,
  InterleavedBuffer,
  InterleavedBufferAttribute,
  Mesh,
  ShaderMaterial,
  Vector3,
} from 'three';
import { type Tone, type Triple, tone } from './form';

/** A round of colour that fades to its edge. With `ring`, a share of its radius, it is strongest there. */
export type Wash = { at: Triple; radius: number; color: Tone; strength: number; ring?: number };

export type Washes = {
  /** Lies flat, as a shadow does. A `depth` makes it an oval, turned by `turn`. */
  lay: (wash: Wash, depth?: number, turn?: number) => void;
  /** Faces the viewer, as a glow does. */
  hang: (wash: Wash) => void;
};

const MOST = 320;

/** Numbers for each corner: its place, its colour and strength, and where it is in its round. */
const STRIDE = 10;

const CORNERS = [
  [-1, -1],
  [1, -1],
  [1, 1],
  [-1, 1],
] as const;

/** All shadows and glows: painted anew for each picture, in their order, and drawn in one call. */
export const createWashes = () => {
  const numbers = new InterleavedBuffer(new Float32Array(MOST * 4 * STRIDE), STRIDE);
  const faces = Array.from({ length: MOST }, (_, wash) =>
    [0, 1, 2, 0, 2, 3].map((corner) => wash * 4 + corner),
  );
  const geometry = new BufferGeometry()
    .setIndex(faces.flat())
    .setAttribute('position', new InterleavedBufferAttribute(numbers, 3, 0))
    .setAttribute('paint', new InterleavedBufferAttribute(numbers, 4, 3))
    .setAttribute('place', new InterleavedBufferAttribute(numbers, 3, 7));
  const mesh = new Mesh(
    geometry,
    new ShaderMaterial({ ...SHADERS, transparent: true, depthWrite: false, toneMapped: false }),
  );
  mesh.frustumCulled = false;
  mesh.renderOrder = -1;

  let count = 0;
  const add = ({ at, color, strength, ring = 0 }: Wash, right: Vector3, up: Vector3) => {
    if (strength < 0.01 || count === MOST) return;
    const { r, g, b } = tone(color);
    CORNERS.forEach(([u, v], corner) => {
      const x = at[0] + right.x * u + up.x * v;
      const y = at[1] + right.y * u + up.y * v;
      const z = at[2] + right.z * u + up.z * v;
      numbers.set([x, y, z, r, g, b, strength, u, v, ring], (count * 4 + corner) * STRIDE);
    });
    count += 1;
  };

  const right = new Vector3();
  const up = new Vector3();
  return {
    mesh,
    repaint: (camera: Camera, paint: (washes: Washes) => void) => {
      count = 0;
      paint({
        lay: (wash, depth = wash.radius, turn = 0) => {
          right.set(Math.cos(turn), 0, -Math.sin(turn)).multiplyScalar(wash.radius);
          add(wash, right, up.set(-Math.sin(turn), 0, -Math.cos(turn)).multiplyScalar(depth));
        },
        hang: (wash) => {
          right.setFromMatrixColumn(camera.matrixWorld, 0).multiplyScalar(wash.radius);
          up.setFromMatrixColumn(camera.matrixWorld, 1).multiplyScalar(wash.radius);
          add(wash, right, up);
        },
      });
      geometry.setDrawRange(0, count * 6);
      numbers.needsUpdate = true;
    },
  };
};

/** Just above the lawn and the path. */
export const FLOOR = 0.02;

export const shadow = (x: number, z: number, radius: number, strength = 0.4): Wash => ({
  at: [x, FLOOR, z],
  radius,
  color: '#1C5A38',
  strength,
});

const SHADERS = {
  vertexShader: `
attribute vec4 paint;
attribute vec3 place;
varying vec4 seen;
varying vec3 within;

void main() {
  seen = paint;
  within = place;
  gl_Position = projectionMatrix * viewMatrix * vec4(position, 1.0);
}`,
  fragmentShader: `
varying vec4 seen;
varying vec3 within;

void main() {
  float away = abs(length(within.xy) - within.z) / (1.0 - within.z);
  gl_FragColor = vec4(seen.rgb, seen.a * (1.0 - smoothstep(0.0, 1.0, away)));
}`,
};
