import {
  AmbientLight,
  DirectionalLight,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  Scene,
  TorusKnotGeometry,
} from 'three';
import { openChannel, openStage, type Stage } from '../../scene3d/page';

type Message =
  { type: 'state'; color: string; reduced: boolean } | { type: 'pause'; paused: boolean };

let stage: Stage | undefined;

const material = new MeshStandardMaterial({ color: '#1F7C53', roughness: 0.35 });
const knot = new Mesh(new TorusKnotGeometry(1, 0.32, 160, 24), material);
const light = new DirectionalLight('#FFFFFF', 2.4);
light.position.set(2, 3, 4);
const scene = new Scene().add(knot, light, new AmbientLight('#FFFFFF', 1.2));
const camera = new PerspectiveCamera(40, 1, 0.1, 50);
camera.position.z = 5.4;

const channel = openChannel((value) => {
  const message = value as Message;
  if (message.type === 'pause') {
    stage?.pause(message.paused);
    return;
  }
  material.color.set(message.color);
  stage?.setStill(message.reduced);
  stage?.redraw();
});

try {
  stage = openStage({
    channel,
    scene,
    camera,
    onResize: (width, height) => {
      camera.aspect = width / height;
      camera.updateProjectionMatrix();
    },
    onFrame: (elapsedMs) => {
      knot.rotation.y += elapsedMs * 0.0007;
      knot.rotation.x += elapsedMs * 0.0003;
    },
    onLost: () => channel.post({ type: 'failed' }),
  });
  stage.canvas.addEventListener('click', () => channel.post({ type: 'touched' }));
  channel.post({ type: 'ready' });
} catch {
  channel.post({ type: 'failed' });
}
