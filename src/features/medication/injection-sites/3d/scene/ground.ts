/*
 * Builds the floor of the scene from two flat circles, a coloured disc and a shadow painted on a
 * canvas, laid down together as one group. The caller adds `ground` to its scene and calls `tint`
 * for the colour, which also makes the disc visible.
 */
import { CanvasTexture, CircleGeometry, Group, Mesh, MeshBasicMaterial } from 'three';

const RADIUS = 0.66;

/** A round of soft colour under the feet, there once it is told, with their shadow on it. */
export const createGround = () => {
  const disc = new Mesh(
    new CircleGeometry(RADIUS, 64),
    new MeshBasicMaterial({ toneMapped: false }),
  );
  const shadow = new Mesh(
    new CircleGeometry(RADIUS, 32),
    new MeshBasicMaterial({ map: dusk(), transparent: true, toneMapped: false }),
  );
  // Local z points up once the group is tilted; without this small gap the two circles would share
  // a plane and flicker.
  shadow.position.z = 0.002;
  disc.visible = false;
  const ground = new Group().add(disc, shadow);
  ground.rotation.x = -Math.PI / 2;
  const tint = (color: string) => {
    disc.material.color.set(color);
    disc.visible = true;
  };
  return { ground, tint };
};

const dusk = (): CanvasTexture => {
  const side = 128;
  const canvas = document.createElement('canvas');
  canvas.width = side;
  canvas.height = side;
  const pen = canvas.getContext('2d')!;
  // Clear from 0.8 of the radius, about 51 of 64 pixels, so the shadow shows no edge at the rim.
  const fade = pen.createRadialGradient(side / 2, side / 2, 0, side / 2, side / 2, side / 2);
  fade.addColorStop(0, 'rgba(4, 20, 12, .34)');
  fade.addColorStop(0.45, 'rgba(4, 20, 12, .2)');
  fade.addColorStop(0.8, 'rgba(4, 20, 12, 0)');
  pen.fillStyle = fade;
  pen.fillRect(0, 0, side, side);
  return new CanvasTexture(canvas);
};
