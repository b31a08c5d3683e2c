import { type ShaderMaterial, type Texture, Vector4 } from 'three';
import { shader } from '#games/fishing/pond/scene/materials';

const VERTEX = `
  uniform vec4 tilingOffset;
  varying vec2 at;
  void main() {
    at = uv * tilingOffset.xy + tilingOffset.zw;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.);
  }`;

const FRAGMENT = `
  uniform sampler2D mainTexture;
  uniform float time;
  uniform vec4 rippleWave1, rippleWave2, rippleWave3, rippleFlow, rippleCrest, rippleTint, rippleExtra;
  varying vec2 at;

  vec2 turned(vec2 p, float angle) {
    return vec2(p.x * cos(angle) - p.y * sin(angle), p.x * sin(angle) + p.y * cos(angle));
  }

  vec4 rippled() {
    vec4 w1 = rippleWave1, w2 = rippleWave2, w3 = rippleWave3;
    float angle = radians(rippleExtra.z);
    vec2 p = turned(at - .5, angle) + .5;
    // The picture's edges stay where they are.
    vec2 fade = smoothstep(vec2(0.), rippleFlow.xy, at) * smoothstep(vec2(0.), rippleFlow.xy, 1. - at);
    float mask = fade.x * fade.y;

    float swell = sin(p.x * w3.y + sin(p.y * w3.y * .5) * 1.2 - time * w3.x + w3.w);
    float middle = sin(p.x * w2.y + sin(p.y * w2.y * .4 + time * .3) * .9 - time * w2.x + w2.w);
    p += vec2(swell, middle) * rippleFlow.z * .03 * mask;
    float fine = sin(p.x * w1.y + sin(p.y * w1.y * .3) * .6 - time * w1.x + w1.w);
    float fine2 = sin(p.x * w1.y * 1.3 - time * w1.x * 1.1);
    float diagonal = sin(p.x * w2.y * .9 + sin(p.y * w2.y * .25) * .7 - time * w2.x * 1.2);
    vec2 offset = vec2(fine * w1.z + middle * w2.z + swell * w3.z * .6, fine2 * w1.z + swell * w3.z + middle * w2.z * .6);
    vec4 colour = texture2D(mainTexture, at + turned(offset, -angle) * mask);

    float wave = clamp(fine * .5 + fine2 * .4 + diagonal * .4 + middle * .25, -1., 1.);
    float crest = pow(max(wave, 0.), rippleCrest.x), trough = pow(max(-wave, 0.), rippleCrest.x);
    float wrinkle = (crest * rippleCrest.y - trough * rippleCrest.z) * rippleCrest.w * mask;
    float glint = max(fine * fine2, 0.);
    float sparkle = (pow(glint, 10.) + smoothstep(.55, 1., glint) * .35) * rippleFlow.w * mask;
    return vec4((colour.rgb + wrinkle + sparkle * .12) * (1. + wave * .5 * rippleExtra.x * mask), colour.a);
  }

  void main() {
    if (rippleExtra.w >= .5) gl_FragColor = texture2D(mainTexture, at);
    else gl_FragColor = rippled();
    gl_FragColor *= rippleTint;
    gl_FragColor.a *= rippleExtra.y;
    #include <colorspace_fragment>
  }`;

/** The plain water: a flat picture, which ripples until it is frozen. */
export function rippleMaterial(mainTexture: Texture): ShaderMaterial {
  const values = {
    mainTexture,
    time: 0,
    tilingOffset: new Vector4(1, 1, 0, 0),
    // Fine waves, middle waves and swell: speed, frequency, amplitude, phase.
    rippleWave1: new Vector4(1.6, 150, 0.0008, 0),
    rippleWave2: new Vector4(1, 64, 0.0014, 1.3),
    rippleWave3: new Vector4(0.6, 26, 0.002, 2.1),
    // The width of the calm edges in u and v, warp, sparkle.
    rippleFlow: new Vector4(0.04, 0.12, 0.5, 0.35),
    // Sharpness, light on crests, shade in troughs, strength of both.
    rippleCrest: new Vector4(3, 0.1, 0.04, 0.5),
    rippleTint: new Vector4(1, 1, 1, 1),
    // Change of brightness, alpha, the waves' direction in degrees, and 1 for still.
    rippleExtra: new Vector4(0.12, 1, 90, 0),
  };
  return shader(values, VERTEX, FRAGMENT, { depthWrite: false });
}

/** Leaves one read of the picture for each pixel. */
export function freezeRipples({ uniforms }: ShaderMaterial): void {
  for (const wave of ['rippleWave1', 'rippleWave2', 'rippleWave3']) uniforms[wave]!.value.x = 0;
  uniforms.rippleExtra!.value.w = 1;
}
