import {
  AlphaMask,
  Container,
  extensions,
  FilterPipe,
  FilterSystem,
  StencilMask,
  WebGLRenderer,
} from 'pixi.js';
// Despite its name, this is what lets the library do without `eval`, which strict pages forbid.
import 'pixi.js/unsafe-eval';
import type { Renderer } from '#engine/scene/Game';
import { Change, type Node } from '#engine/scene/Node';
import type { Screen } from '#engine/scene/Screen';
import { Mask } from '#engine/view/Mask';
import { Clip } from './Clip';
import { NodeView } from './NodeView';
import { ShapePipe } from './ShapePipe';

// All that the games use of the library's parts: builds leave out the others (see `vite.config.ts`).
extensions.add(AlphaMask, StencilMask, FilterPipe, FilterSystem, ShapePipe);

/** Shows the tree of nodes on a canvas. Only what has changed is looked at. */
export class PixiRenderer implements Renderer {
  readonly #pixi: WebGLRenderer;
  readonly #stage = new Container();
  readonly #clips = new WeakMap<NodeView, Clip>();
  /** Masks of which something has changed. */
  readonly #touchedClips = new Set<Clip>();
  /** Views whose nodes have left their parents. Those that no other view takes up are destroyed. */
  readonly #leavers = new Set<NodeView>();
  #root: Node | null = null;

  private constructor(pixi: WebGLRenderer) {
    this.#pixi = pixi;
  }

  /** Fails where there is no WebGL. */
  static async on(canvas: HTMLCanvasElement): Promise<PixiRenderer> {
    const pixi = new WebGLRenderer();
    await pixi.init({ canvas, backgroundAlpha: 0, manageImports: false });
    // The library would go on trusting its notes of what the lost context had bound, and draw labels as black boxes.
    canvas.addEventListener('webglcontextrestored', () => pixi.resetState());
    return new PixiRenderer(pixi);
  }

  /** For the tools beside this file, which a game only downloads if it uses them. */
  get internals() {
    return { pixi: this.#pixi, stage: this.#stage, shapes: this.#shapes };
  }

  /** Takes over the size of the screen; the canvas is empty afterwards. */
  resize({ canvasWidth, canvasHeight, pixelRatio, width, height, scale }: Screen): void {
    this.#pixi.resize(Math.round(canvasWidth * pixelRatio), Math.round(canvasHeight * pixelRatio));
    this.#shapes.screen = { width, height, scale: scale * pixelRatio };
    // Turned over once here, y goes up for everything below, as it does in the tree.
    this.#stage.scale.set(scale * pixelRatio, -scale * pixelRatio);
    this.#stage.y = canvasHeight * pixelRatio;
    // Other things are on the screen now, and texts need painting for other pixels.
    if (this.#stage.renderGroup) this.#stage.renderGroup.structureDidChange = true;
  }

  update(root: Node, changed: readonly Node[]): void {
    this.#root = root;
    if (!root.drawn) this.#stage.addChild(this.#make(root));
    for (const node of changed) this.#update(node);
    for (const view of this.#leavers) if (!view.parent) view.destroy({ children: true });
    this.#leavers.clear();
    for (const clip of this.#touchedClips) clip.update();
    this.#touchedClips.clear();
  }

  draw(): void {
    this.#pixi.render(this.#stage);
    const { blurred } = this.#shapes;
    if (blurred.size > 0) this.#root?.markChanged(Change.View);
    for (const view of blurred) if (view.sharpenAtRest()) blurred.delete(view);
  }

  dispose(): void {
    this.#pixi.destroy();
  }

  get #shapes(): ShapePipe {
    return (this.#pixi.renderPipes as unknown as { shapes: ShapePipe }).shapes;
  }

  #update(node: Node): void {
    const view = viewOf(node);
    const { changes } = node;
    if (changes & Change.Transform) view?.move();
    if (changes === Change.Transform) return;
    if (view) {
      if (changes & Change.Opacity) view.fade();
      if (changes & Change.View) this.#inspect(view);
      else if (changes & Change.Size) view.changed();
      if (changes & Change.Children) this.#arrange(view);
    } else {
      // Nodes get their view when they are first switched on.
      const outer = viewOf(node.parent);
      if (outer && node.active) this.#arrange(outer);
    }
    // How a mask cuts depends on its children, and on whether they have children.
    for (const near of [node, node.parent, node.parent?.parent]) {
      const nearView = viewOf(near);
      const clip = nearView && this.#clips.get(nearView);
      if (clip) this.#touchedClips.add(clip);
    }
  }

  #make(node: Node): NodeView {
    const view = new NodeView(node);
    this.#inspect(view);
    this.#arrange(view);
    node.changes = 0;
    return view;
  }

  #inspect(view: NodeView): void {
    view.inspect();
    const mask = view.node.components.find((component) => component instanceof Mask && component.enabled);
    const clip = this.#clips.get(view);
    if (clip?.mask === mask) return;
    if (clip) this.#touchedClips.delete(clip);
    clip?.end();
    this.#clips.delete(view);
    if (mask instanceof Mask) {
      const made = new Clip(view, mask);
      this.#clips.set(view, made);
      this.#touchedClips.add(made);
    }
  }

  /** Gives a view the same children in the same order as its node. */
  #arrange(view: NodeView): void {
    const { node } = view;
    for (const child of [...view.children]) {
      if (!(child instanceof NodeView) || child.node.parent === node) continue;
      child.removeFromParent();
      this.#leavers.add(child);
    }
    const shown = node.children.filter((child) => child.drawn || child.active);
    for (const [i, child] of shown.entries()) {
      const wanted = viewOf(child) ?? this.#make(child);
      if (view.children[i] !== wanted) view.addChildAt(wanted, i);
    }
  }
}

function viewOf(node: Node | null | undefined): NodeView | undefined {
  return node?.drawn as NodeView | undefined;
}
