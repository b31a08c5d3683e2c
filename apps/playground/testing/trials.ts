/*
 * Puts scenes under a node named Trial into the running game and steps its frames by hand, so that
 * a whole check fits in one task and the canvas can still be read at its end. The random trial
 * compares the pixels that grew out of many changes with those of the same tree taken off and put
 * back. The window trial counts textures on the WebGL context instead. The last two functions
 * return nothing and leave their scene on show for the caller to look at.
 */
import { Skeleton as Figure, Physics } from '@esotericsoftware/spine-core';
import { painted, quarters } from '#apps/playground/painted';
import { readSkeleton } from '#engine/assets/SkeletonAsset';
import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build, component, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { Mask } from '#engine/view/Mask';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { snapshot } from './snapshot';

// Trials of the drawing that run inside the page, each in one go.

/** Frames enough for what has stopped growing to be painted sharp. */
function comeToRest(): void {
  for (let i = 0; i < 4; i++) Game.running.frame(0);
}

function showScene(children: NodeSpec[] = []): Node {
  const scene = build({ name: 'Trial', x: 360, y: 800, children });
  Game.running.showScene(scene);
  return scene;
}

/** How many pixels are clearly different when the scene is drawn from scratch. */
function wrongPixels(scene: Node): number {
  // The kept picture must be read before the scene is taken off. The frame without the scene lies
  // between the two pictures, so that the second doesn't build on what was drawn for the first.
  comeToRest();
  const kept = snapshot().data;
  scene.detach();
  Game.running.frame(0);
  Game.running.root.addChild(scene);
  comeToRest();
  const fresh = snapshot().data;
  // The colour of what can hardly be seen doesn't count.
  const seen = (data: Uint8ClampedArray, i: number) => (data[i]! * data[i | 3]!) / 255;
  // A channel is weighed by its opacity: i | 3 is the opacity byte of the pixel that i lies in, so
  // red 200 at opacity 51 counts as 40. One part that differs by more than 40 makes the pixel
  // wrong.
  let wrong = 0;
  for (let i = 0; i < kept.length; i += 4)
    if ([0, 1, 2, 3].some((part) => Math.abs(seen(kept, i + part) - seen(fresh, i + part)) > 40)) wrong++;
  return wrong;
}

/**
 * Changes a tree at random, the same way for the same seed, and tells the first changes after which the picture
 * differs from that of a tree drawn from scratch.
 */
export function changeAtRandom(seed: number, rounds: number): string | null {
  // A fixed rule instead of Math.random lets a reported seed be run again. Seed 1 starts at 7919;
  // the first call makes that 382258049, from which below(4) gives 1. A seed of 0 would yield
  // nothing but zeros.
  let state = seed * 7919;
  const below = (limit: number) => {
    state = (state * 48271) % 2147483647;
    return state % limit;
  };
  const oneOf = <T>(all: readonly T[]) => all[below(all.length)]!;
  const frames = [quarters(), quarters(40), null];
  const size = [200, 200] as const;
  const picture = { name: 'Picture', size, sprite: { frame: frames[0]! } };
  const kinds: NodeSpec[] = [
    { name: 'Group' },
    picture,
    { name: 'Words', label: { text: '花园 Garden', fontSize: 70, color: '#000000' } },
    { name: 'Drawing', size, graphics: (pen) => pen.box(40).fill('#9063d6') },
    { name: 'Window', size, mask: {}, children: [{ ...picture, x: 60 }] },
    { name: 'Avatar', size, mask: { shape: 'ellipse' }, children: [picture] },
    {
      name: 'Veil',
      size,
      mask: { frame: painted(20, 20, (pen) => pen.fillRect(0, 0, 14, 20)) },
      children: [picture],
    },
  ];
  const scene = showScene();
  const any = () => oneOf([...scene.walk()]);
  const add = (parent: Node) =>
    parent.addChild(
      build({ ...oneOf(kinds), x: below(200) - 100, y: below(200) - 100, active: below(4) > 0 }),
    );
  // A change is picked by its place in this list, so a new entry or another order makes old seeds
  // play out differently.
  const changes: Record<string, (node: Node) => unknown> = {
    add,
    addAtTop: () => add(scene),
    destroy: (node) => node.destroy(),
    toggle: (node) => Object.assign(node, { active: !node.active }),
    // The scene is spared: switched off, it would leave two blank pictures that agree.
    toggleParent: ({ parent }) =>
      parent && parent !== scene && Object.assign(parent, { active: !parent.active }),
    fade: (node) => Object.assign(node, { opacity: oneOf([0, 128, 255, 255]) }),
    move: (node) => node.setPosition(oneOf([-80, 0, 80, 2000]), below(200) - 100),
    scale: (node) => Object.assign(node, { scale: oneOf([0, 0.8, 1, 1.25]) }),
    turn: (node) => Object.assign(node, { angle: oneOf([0, 30]) }),
    resize: (node) => node.setSize(oneOf([120, 200, 300]), 200),
    // The first and third sizes have the same shape, 0.45 wide to 1 high, at different scales; the
    // second is wider, at 0.5625. So the scale can change with or without the shape.
    resizeWindow: () =>
      Game.running.screen.resize(
        ...oneOf([
          [144, 320],
          [180, 320],
          [180, 400],
        ] as [number, number][]),
      ),
    toBack: (node) => node.toBack(),
    // The new parent may lie inside the node that moves. Going there would close a ring, so then
    // nothing happens.
    reparent: (node) => {
      const parent = any();
      if (!node.contains(parent)) parent.addChild(node);
    },
    repaint: (node) => {
      node.getComponent(Sprite)?.set({ frame: oneOf(frames), grey: below(2) === 0 });
      node.getComponent(Label)?.set({ text: oneOf(['', '玫瑰', 'A longer text']) });
      node.getComponent(Mask)?.set({ enabled: below(2) === 0 });
    },
  };
  for (let round = 0; round < rounds; round++) {
    // Destroyed parts are replaced up to eight nodes, the scene included. The tree isn't emptied
    // between rounds, so a later round starts from what the earlier ones left.
    while ([...scene.walk()].length < 8) add(any());
    const done: string[] = [];
    for (let step = 0; step < 12; step++) {
      const [name, change] = oneOf(Object.entries(changes));
      const node = any();
      if (node === scene) continue;
      done.push(`${name} ${node.name}`);
      change(node);
      // About half of the changes get no frame of their own, so that several meet in one frame.
      if (below(2) === 0) continue;
      done.push('frame');
      Game.running.frame(0);
    }
    const wrong = wrongPixels(scene);
    if (wrong > 0) return `Seed ${seed}, round ${round}: ${wrong} wrong pixels after ${done.join(', ')}`;
  }
  return null;
}

/** Opens and closes windows full of texts and faces; tells how many more textures the graphics card holds then. */
export function texturesLeftByWindows(): number {
  const game = Game.running;
  // Asking a canvas again for the same kind of context gives the one it already has, so the method
  // replaced below is the one that the renderer calls.
  const gl = document.querySelector('canvas')!.getContext('webgl2')!;
  const made: WebGLTexture[] = [];
  const create = gl.createTexture.bind(gl);
  const scene = showScene([{ name: 'Shelf', active: false }]);
  const openAndClose = () => {
    const frame: SpriteFrame = quarters();
    const face = { name: 'Face', size: [100, 100] as const, sprite: { frame } };
    const children: NodeSpec[] = [
      { name: 'Title', label: 'Title' },
      { name: 'PutAway', label: 'Put away' },
      { name: 'Avatar', size: [100, 100], mask: { shape: 'ellipse' }, children: [face] },
      { ...face, sprite: { frame, grey: true } },
      face,
    ];
    const popup = scene.addChild(build({ name: 'Popup', children }));
    comeToRest();
    // This label leaves the window for a shelf that isn't shown, so it outlives the popup until
    // the shelf is emptied.
    scene.child('Shelf')?.addChild(popup.child('PutAway')!);
    comeToRest();
    popup.destroy();
    scene.child('Shelf')?.destroyChildren();
    game.assets.free(frame);
    comeToRest();
  };
  // What the drawing library makes once for itself doesn't count.
  openAndClose();
  gl.createTexture = () => {
    made.push(create());
    return made.at(-1)!;
  };
  for (let i = 0; i < 10; i++) openAndClose();
  // Ten turns have to make at least five textures each. With fewer, a low count of what is left
  // would prove nothing.
  if (made.length < 50) throw new Error(`Only ${made.length} textures were made`);
  // isTexture turns false once a texture is deleted, so 0 means that nothing stayed behind.
  return made.filter((texture) => gl.isTexture(texture)).length;
}

/** Shows a picture that cannot be drawn beside one that can. */
export function showBrokenLook(): void {
  showScene([
    { name: 'Broken', size: [100, 100], sprite: { frame: quarters(), color: 'no colour' } },
    { name: 'Sound', x: 200, sprite: { frame: quarters() } },
  ]);
  comeToRest();
}

/** Shows a figure whose page holds half-clear grey, which an atlas with premultiplied alpha means as white. */
export function showVeil(isPremultiplied: boolean): void {
  // Colour and opacity are both 128. Read as premultiplied, 128 / 128 is full white at half
  // opacity; read as plain colour, it stays grey 128 at half opacity.
  const { pixels } = painted(4, 4, (pen) => {
    pen.fillStyle = '#80808080';
    pen.fillRect(0, 0, 4, 4);
  });
  const json = JSON.stringify({
    bones: [{ name: 'root' }],
    slots: [{ name: 'veil', bone: 'root', attachment: 'veil' }],
    skins: [{ name: 'default', attachments: { veil: { veil: { width: 100, height: 100 } } } }],
  });
  const atlas = `page.png\nsize:8,8\npma:${isPremultiplied}\nveil\nbounds:0,0,8,8\n`;
  const skeleton = new Figure(readSkeleton(json, atlas, () => pixels));
  skeleton.updateWorldTransform(Physics.none);
  showScene([{ name: 'Veil', with: [component(Skeleton, { skeleton })] }]);
}
