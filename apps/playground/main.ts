import { startInBrowser } from '#engine/platform/startInBrowser';
import { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';

/** Each file in `exhibits/` shows one subject. `?show=masks` leaves out all others. */
const exhibits = import.meta.glob<{ default: () => NodeSpec }>('./exhibits/*.ts', { eager: true });

const base = '/art/playground/';
const manifest = await (await fetch(`${base}manifest.json`)).json();
const game = await startInBrowser({ width: 720, height: 1600, assets: { manifest, base } });
if (game) {
  const wanted = new URLSearchParams(location.search).get('show');
  const scene = new Node('Playground');
  game.showScene(scene);
  let top = game.screen.height;
  for (const [path, exhibit] of Object.entries(exhibits)) {
    const name = path.replace(/^.*\/|\.ts$/g, '');
    if (wanted && wanted !== name) continue;
    const node = scene.addChild(build(exhibit.default()));
    node.setPosition(game.screen.width / 2, top - node.height / 2);
    top -= node.height;
  }
}
// For tests and the console.
Object.assign(window, { game });
