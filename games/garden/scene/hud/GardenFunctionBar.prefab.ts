import type { NodeSpec } from '#engine/view/build';
import { ink, onTone, type ToneName } from '#framework/ui/kit/specs';
import { FUNCTION_ENTRIES, type FunctionEntry, GardenFunctionBarCtrl } from './GardenFunctionBarCtrl';

/** A few words at the upper right of an entry. */
const badge = (name: string, tone: ToneName, fontSize: number): NodeSpec => ({
  name: `${name}Badge`,
  x: 60,
  y: 45,
  anchor: [1, 0.5],
  size: [56, 40],
  active: false,
  sprite: `common/tag_${tone}`,
  children: [{ name: `${name}Label`, y: 1, label: onTone('', tone, fontSize) }],
});

const badges: Partial<Record<FunctionEntry, NodeSpec>> = {
  BuildEntry: badge('BuildEntryReward', 'red', 24),
  ButlerEntry: badge('ButlerStatus', 'green', 22),
};

/** The entries stand half on it. It reaches on below them, behind the task and a phone's own lower edge. */
const tray: NodeSpec = {
  name: 'Tray',
  y: 34,
  anchor: [0.5, 1],
  size: [828, 390],
  pin: { left: 0, right: 0 },
  sprite: 'daduzaru/hud/garden_function_bar_bg',
  blocksTouch: true,
};

const entry = (name: FunctionEntry): NodeSpec => {
  const own = badges[name];
  const picture = name.replace('Entry', '').toLowerCase();
  return {
    name,
    size: [124, 150],
    active: name !== 'ButlerEntry',
    button: 0.9,
    children: [
      { name: `${name}Image`, y: 20, size: [112, 116], sprite: `daduzaru/hud/garden_entry_${picture}` },
      {
        name: 'Caption',
        y: -52,
        label: { fontSize: 27, bold: true, color: ink.text },
      },
      { name: `${name}WarningIcon`, x: 38, y: 56, size: [32, 32], active: false, sprite: 'common/dot' },
      ...(own ? [own] : []),
    ],
  };
};

export const prefabs = {
  'prefab/daduzaru/hud/GardenFunctionBar': {
    name: 'GardenFunctionBar',
    size: [828, 160],
    pin: { left: 0, right: 0, bottom: 128, safe: true },
    with: [GardenFunctionBarCtrl],
    children: [tray, ...FUNCTION_ENTRIES.map(entry)],
  },
} satisfies Record<string, NodeSpec>;
