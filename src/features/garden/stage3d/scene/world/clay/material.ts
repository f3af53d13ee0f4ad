/**
 * All clay shares one shader, which lights the corners and leaves the pixels nothing to do. Its
 * light comes from the viewer's upper left, so the garden looks as good from every side.
 */
import { Color, NoBlending, ShaderMaterial, type ShaderMaterialParameters, Vector4 } from 'three';

/** What all clay of one garden is seen under. A lamp is a place and a strength. */
export const createAir = () => ({
  light: { value: new Color() },
  shade: { value: new Color() },
  haze: { value: new Color() },
  lamps: { value: [new Vector4(0, 0, 0, 0), new Vector4(0, 0, 0, 0)] },
  seconds: { value: 0 },
});

export type Air = ReturnType<typeof createAir>;

/** Without `NoBlending` three.js would build the shader a second time for what turns clear. */
export const clay = (air: Air, more: ShaderMaterialParameters = {}): ShaderMaterial =>
  new ShaderMaterial({
    uniforms: { ...air, opacity: { value: 1 } },
    vertexShader: CORNERS,
    fragmentShader: PIXELS,
    vertexColors: true,
    toneMapped: false,
    blending: NoBlending,
    ...more,
  });

const CORNERS = `
attribute vec2 finish;
uniform vec3 light, shade, haze;
uniform vec4 lamps[2];
uniform float seconds;
varying vec3 seen;

float lampOn(vec4 lamp, vec3 at) {
  float near = max(0.0, 1.0 - distance(lamp.xyz, at) / 2.6);
  return lamp.w * near * near;
}

void main() {
  vec4 at = modelMatrix * vec4(position, 1.0);
  at.xz += finish.y * sin(seconds * vec2(1.3, 0.9) + at.x * 1.1 + at.z * 0.8) * vec2(1.0, 0.6);
  vec3 facing = normalize(normalMatrix * normal);
  float lit = smoothstep(-0.45, 1.0, dot(facing, vec3(-0.45, 0.74, 0.5)));
  // Shade deepens a colour and does not grey it.
  vec3 deep = color.rgb * (0.55 + 0.45 * color.rgb);
  seen = mix(deep * shade, color.rgb * light, lit);
  float sheen = max(0.0, dot(facing, vec3(-0.33, 0.45, 0.83)));
  sheen *= sheen;
  sheen *= sheen;
  seen += light * 0.07 * sheen * sheen;
  seen += color.rgb * vec3(0.85, 0.5, 0.08) * (lampOn(lamps[0], at.xyz) + lampOn(lamps[1], at.xyz));
  float behind = -dot(at.xz, normalize(vec2(viewMatrix[0].z, viewMatrix[2].z)));
  seen = mix(seen, haze, 0.42 * smoothstep(5.8, 12.5, behind));
  seen = mix(seen, color.rgb, finish.x);
  gl_Position = projectionMatrix * viewMatrix * at;
}`;

const PIXELS = `
uniform float opacity;
varying vec3 seen;

void main() {
  gl_FragColor = vec4(seen, opacity);
}`;
