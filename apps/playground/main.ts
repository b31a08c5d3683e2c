import { startInBrowser } from '#engine/platform/startInBrowser';
import { build, type NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { ScrollView } from '#engine/view/ScrollView';

/** Each file in `exhibits/` shows one subject. `?show=masks` leaves out all others. */
const exhibits = import.meta.glob<() => NodeSpec>('./exhibits/*.ts', { eager: true, import: 'default' });

/** The exhibits below each other, on a page that scrolls. */
function page(wanted: string | null): NodeSpec {
  let length = 0;
  const children = Object.entries(exhibits)
    .filter(([path]) => !wanted || path.endsWith(`/${wanted}.ts`))
    .map(([, exhibit]) => {
      const spec = exhibit();
      const height = spec.size?.[1] ?? 0;
      length += height;
      return { ...spec, y: height / 2 - length };
    });
  return {
    name: 'Playground',
    with: [FillScreen, ScrollView],
    children: [{ name: 'Content', size: [720, length], anchor: [0.5, 1], children }],
  };
}

const base = '/art/playground/';
const manifest = await (await fetch(`${base}manifest.json`)).json();
const game = await startInBrowser({ width: 720, height: 1600, assets: { manifest, base } });
game.showScene(build(page(new URLSearchParams(location.search).get('show'))));
// For tests and the console.
Object.assign(window, { game });
