/** Makes a picture with transparency, of the given size, of the two halves of a video's current frame. */
export type AlphaMaterial = (
  video: HTMLVideoElement,
  isHorizontal: boolean,
  size: { width: number; height: number },
) => CanvasImageSource;

/** One triangle that covers the canvas. `at` is the place in the mask, `toColor` the way from there to the colour. */
const VERTEX = `attribute vec2 corner; uniform mediump vec2 toColor; varying vec2 at;
void main() {
  at = (vec2(corner.x, -corner.y) * 0.5 + 0.5) * (1.0 - toColor);
  gl_Position = vec4(corner, 0.0, 1.0);
}`;

const FRAGMENT = `precision highp float; uniform sampler2D mainTexture; uniform mediump vec2 toColor; varying vec2 at;
void main() {
  float alpha = texture2D(mainTexture, at).g;
  gl_FragColor = vec4(texture2D(mainTexture, at + toColor).rgb * alpha, alpha);
}`;

/** A page may have only a few WebGL contexts, so all players share this one. */
let shared: ReturnType<typeof createContext> | undefined;

/** The players' own material: the left or upper half is the mask, the right or lower half the colour. */
export const joinHalves: AlphaMaterial = (video, isHorizontal, { width, height }) => {
  if (!shared || shared.gl.isContextLost()) shared = createContext();
  const { canvas, gl, toColor } = shared;
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  gl.viewport(0, 0, width, height);
  gl.uniform2fv(toColor, isHorizontal ? [0.5, 0] : [0, 0.5]);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, video);
  gl.drawArrays(gl.TRIANGLES, 0, 3);
  return canvas;
};

function createContext() {
  const canvas = document.createElement('canvas');
  const gl = canvas.getContext('webgl', { antialias: false, depth: false });
  const program = gl?.createProgram();
  if (!gl || !program) throw new Error('WebGL not supported');
  for (const [type, source] of [
    [gl.VERTEX_SHADER, VERTEX],
    [gl.FRAGMENT_SHADER, FRAGMENT],
  ] as const) {
    const shader = gl.createShader(type)!;
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.bindAttribLocation(program, 0, 'corner');
  gl.linkProgram(program);
  gl.useProgram(program);

  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW);
  gl.enableVertexAttribArray(0);
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);

  // With these settings, sizes that are no powers of two work too.
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
  return { canvas, gl, toColor: gl.getUniformLocation(program, 'toColor') };
}
