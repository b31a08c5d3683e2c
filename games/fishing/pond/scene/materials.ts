import {
  BackSide,
  DataTexture,
  FrontSide,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  ShaderMaterial,
  type ShaderMaterialParameters,
  SkinnedMesh,
  SRGBColorSpace,
  type Texture,
} from 'three';

/** The pond has no lamps: the light is part of the paint. Every material shows one picture, its `mainTexture`. */

export interface ToyLook {
  /** The outline's width in pixels of a screen 1600 high; 0 for none. */
  outline?: number;
  gloss?: number;
  transparencyFactor?: number;
  /** The brightness, which is multiplied by `gain`. */
  albedoScale?: number;
  gain?: number;
}

const OUTLINE = 'outline';
/** An outline is drawn just before its mesh. */
const OUTLINE_LEAD = 0.5;

const TOY_VERTEX = `
  #include <common>
  #include <skinning_pars_vertex>
  uniform float outline;
  varying vec2 at;
  varying vec3 facing, eye;
  void main() {
    #include <beginnormal_vertex>
    #include <skinbase_vertex>
    #include <skinnormal_vertex>
    #include <defaultnormal_vertex>
    #include <begin_vertex>
    #include <skinning_vertex>
    #include <project_vertex>
    at = uv;
    facing = normalize(transformedNormal);
    eye = -mvPosition.xyz;
    gl_Position = projectionMatrix * (mvPosition + vec4(facing * outline * mvPosition.z / 800., 0.));
  }`;

const TOY_FRAGMENT = `
  uniform sampler2D mainTexture;
  uniform float outline, albedoScale, transparencyFactor, gloss, gain;
  varying vec2 at;
  varying vec3 facing, eye;
  void main() {
    vec3 base = texture2D(mainTexture, at).rgb;
    vec3 deep = base * mix(base, vec3(.8, .62, .66), .55);
    float light = dot(normalize(facing), normalize(normalize(eye) + vec3(-.55, .7, 0.)));
    vec3 lit = mix(deep, base, .35 * smoothstep(.25, .4, light) + .65 * smoothstep(0., .9, light));
    lit = mix(lit, vec3(1., .98, .9), gloss * (.2 * smoothstep(.75, 1., light) + .6 * smoothstep(.965, .98, light)));
    // What is dimmed sinks into the blue of deep water, not into grey.
    float bright = albedoScale * gain;
    vec3 colour = (outline > 0. ? deep * .5 * gain : lit) * bright + vec3(0., .14, .5) * max(0., 1. - bright);
    gl_FragColor = vec4(colour, transparencyFactor);
    #include <colorspace_fragment>
  }`;

const FLAT_VERTEX = `
  varying vec2 at;
  void main() {
    at = uv;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.);
  }`;

const FLAT_FRAGMENT = `
  uniform sampler2D mainTexture;
  varying vec2 at;
  void main() {
    gl_FragColor = texture2D(mainTexture, at);
    #include <colorspace_fragment>
  }`;

/** All count as transparent, so that `SCENE_LAYER` alone decides the order in which they are drawn. */
export function shader(
  values: object,
  vertexShader: string,
  fragmentShader: string,
  more: ShaderMaterialParameters = {},
) {
  const uniforms = Object.fromEntries(Object.entries(values).map(([name, value]) => [name, { value }]));
  return new ShaderMaterial({ uniforms, vertexShader, fragmentShader, transparent: true, ...more });
}

function meshesIn(model: Object3D): Mesh[] {
  const meshes: Mesh[] = [];
  model.traverse((part) => part instanceof Mesh && meshes.push(part));
  return meshes;
}

export const materialsIn = (model: Object3D): ShaderMaterial[] =>
  meshesIn(model).flatMap(({ material }) => (material instanceof ShaderMaterial ? material : []));

/** The picture that a loaded mesh came with, or else one pixel of its colour. */
function authoredTexture({ material }: Mesh): Texture {
  const { emissiveMap, map, color } = material as MeshStandardMaterial;
  const picture = emissiveMap ?? map;
  if (picture) return picture;
  const hex = color.getHex();
  const pixel = new DataTexture(new Uint8Array([hex >> 16, hex >> 8, hex, 255]));
  return Object.assign(pixel, { colorSpace: SRGBColorSpace, needsUpdate: true });
}

/** Gives each mesh of a loaded model a material of its own, and its place in the drawing order. */
export function paint(
  model: Object3D,
  renderOrder: number,
  material: (texture: Texture) => ShaderMaterial,
): Object3D {
  for (const part of meshesIn(model)) {
    Object.assign(part, { material: material(authoredTexture(part)), renderOrder, frustumCulled: false });
  }
  return model;
}

/** Just the picture, behind whatever is drawn later. */
export const flat = (mainTexture: Texture) =>
  shader({ mainTexture }, FLAT_VERTEX, FLAT_FRAGMENT, { depthWrite: false });

function toy(mainTexture: Texture, look: ToyLook): ShaderMaterial {
  const values = {
    mainTexture,
    outline: 0,
    albedoScale: 1,
    transparencyFactor: 1,
    gloss: 0.5,
    gain: 1,
    ...look,
  };
  return shader(values, TOY_VERTEX, TOY_FRAGMENT, { side: look.outline ? BackSide : FrontSide });
}

/** Gives a loaded model the toy look. `thin` names meshes that get no outline, with their own drawing order. */
export function dress(
  model: Object3D,
  renderOrder: number,
  look: ToyLook,
  thin: Record<string, number> = {},
): Object3D {
  for (const part of meshesIn(model)) {
    const texture = authoredTexture(part);
    const material = toy(texture, { ...look, outline: 0 });
    Object.assign(part, { material, renderOrder: thin[part.name] ?? renderOrder, frustumCulled: false });
    if (!look.outline || part.name in thin) continue;
    const outline = Object.assign(part.clone(false), {
      name: OUTLINE,
      material: toy(texture, look),
      renderOrder: renderOrder - OUTLINE_LEAD,
    });
    outline.matrixAutoUpdate = false;
    outline.matrix.identity();
    part.add(outline);
  }
  return model;
}

/** Gives a dressed model another place in the drawing order. */
export function setOrder(model: Object3D, renderOrder: number): void {
  for (const part of meshesIn(model))
    part.renderOrder = renderOrder - (part.name === OUTLINE ? OUTLINE_LEAD : 0);
}

/** Takes a model out of the scene and frees what is its own. Shapes and pictures are shared with its other copies. */
export function discard(model: Object3D): void {
  model.removeFromParent();
  for (const material of materialsIn(model)) material.dispose();
  model.traverse((part) => part instanceof SkinnedMesh && part.skeleton.dispose());
}
