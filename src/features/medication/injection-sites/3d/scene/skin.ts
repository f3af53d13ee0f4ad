/*
 * Paints the injection places onto the skin inside the body material's own shader. Each vertex is
 * measured once for its distances to the areas, and the fragment shader turns the interpolated
 * distances into fills and outlines. The paint object reaches the shader by reference, so its
 * owner recolours it between pictures without a new compile. paintSkin has to run before the
 * material is first compiled, because it works through that hook.
 */
import { distancesAt, navel } from '@design/zizu';
import {
  BufferAttribute,
  type BufferGeometry,
  Color,
  type Material,
  type SkinnedMesh,
  Vector3,
} from 'three';
import type { InjectionSite } from '../../../records';
import { AREA_COLOR } from '../../flat/area-colors';

/**
 * The tone is changed with its own set method, never replaced; isBold may simply be assigned.
 */
export type SitePaint = { readonly tone: Color; isBold: boolean };

/** What lies on the skin. Changed in place, it shows with the next picture. */
export type SkinPaint = {
  readonly sites: Readonly<Record<InjectionSite, SitePaint>>;
  /** Around the navel. */
  readonly ring: Color;
};

/** The first picture is there before the screen has told its colours: until then all is open. */
export const createSkinPaint = (): SkinPaint => {
  // Makes a new Color at each call: a shared one would recolour all the sites together.
  const site = (): SitePaint => ({ tone: new Color(AREA_COLOR), isBold: false });
  // The order of the keys is a contract with the shader. Object.values turns them into sites[0] to
  // sites[5], and there the left sites are read at 0, 2 and 4, the right ones at 1, 3 and 5.
  return {
    sites: {
      abdomen_left: site(),
      abdomen_right: site(),
      thigh_left: site(),
      thigh_right: site(),
      arm_left: site(),
      arm_right: site(),
    },
    ring: new Color(AREA_COLOR),
  };
};

export const paintSkin = (body: SkinnedMesh, paint: SkinPaint): void => {
  measureSkin(body.geometry);
  const material = body.material as Material;
  material.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, {
      sites: { value: Object.values(paint.sites) },
      ringTone: { value: paint.ring },
      navel: { value: new Vector3(navel.x, navel.y, navel.ring) },
    });
    // vRest is the position before the bones move it, so the pattern stays on the body in every
    // pose.
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', `#include <common>\nattribute vec3 places;\n${VARYINGS}`)
      .replace(
        '#include <begin_vertex>',
        '#include <begin_vertex>\nvPlaces = places;\nvRest = position;',
      );
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', `#include <common>\n${VARYINGS}${PAINT}`)
      .replace(
        '#include <color_fragment>',
        '#include <color_fragment>\npaintPlaces(diffuseColor.rgb);',
      );
  };
};

/**
 * Every point of the skin knows how far it is from the edges of the places. Between two points that
 * distance changes evenly, so the edges stay sharp however coarse the mesh is.
 */
const measureSkin = (geometry: BufferGeometry): void => {
  const points = geometry.getAttribute('position');
  const places = new Float32Array(points.count * 3);
  for (let i = 0; i < points.count; i += 1) {
    const at = distancesAt(points.getX(i), points.getY(i), points.getZ(i));
    // Abdomen, arm, thigh: the shader reads them in this order as vPlaces.x, y and z.
    places.set([at.abdomen, at.arm, at.thigh], i * 3);
  }
  geometry.setAttribute('places', new BufferAttribute(places, 3));
};

const VARYINGS = 'varying vec3 vPlaces;\nvarying vec3 vRest;\n';

/**
 * Distances are negative inside an area, and max cuts one shape by another: the belly is the
 * abdomen without the ring's disc. An outline reaches 0.0045 to each side of the edge, or 2.2
 * times that, 0.0099, when bold.
 */
const PAINT = /* glsl */ `
struct SitePaint { vec3 tone; bool isBold; };
uniform SitePaint sites[6];
uniform vec3 ringTone;
/** Its place from the front, and the radius of the ring. */
uniform vec3 navel;

const float LINE = 0.0045;
// The lamps are warm. Without this, yellow would look orange, and grey brown.
const vec3 PLAIN = vec3(0.86, 1.06, 1.3);
const vec3 WHITE = vec3(1.0, 0.98, 0.95);

float inside(float away) {
  float soft = max(fwidth(away), 1e-5) * 0.75;
  return 1.0 - smoothstep(-soft, soft, away);
}

void lay(inout vec3 skin, SitePaint site, float away) {
  skin = mix(skin, site.tone * PLAIN, inside(away));
  skin = mix(skin, WHITE, inside(abs(away) - (site.isBold ? 2.2 : 1.0) * LINE));
}

void paintPlaces(inout vec3 skin) {
  vec2 at = vRest.xy - navel.xy;
  float ring = vRest.z > 0.0 ? length(at) - navel.z : 1.0;
  float belly = max(vPlaces.x, -ring);
  if (vRest.x > 0.0) {
    lay(skin, sites[0], max(belly, -vRest.x));
    lay(skin, sites[2], vPlaces.z);
    lay(skin, sites[4], vPlaces.y);
  } else {
    lay(skin, sites[1], max(belly, vRest.x));
    lay(skin, sites[3], vPlaces.z);
    lay(skin, sites[5], vPlaces.y);
  }
  skin = mix(skin, ringTone * PLAIN, inside(abs(ring) - 1.6 * LINE));
  // The navel itself: a small smile.
  float smile = max(abs(length(at * vec2(1.0, 1.25)) - 0.018) - 0.004, at.y);
  if (ring < 0.0) skin = mix(skin, skin * 0.45, inside(smile));
}
`;
