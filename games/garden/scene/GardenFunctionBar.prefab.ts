import type { NodeSpec } from '#engine/view/build';
import { onTone, type ToneName } from '#framework/ui/specs';
import {
  FUNCTION_ENTRIES,
  type FunctionEntry,
  GardenFunctionBarCtrl,
} from '#games/garden/scene/GardenFunctionBarCtrl';

/** A few words at the upper right of an entry. */
const badge = (name: string, tone: ToneName, fontSize: number): NodeSpec => ({
  name,
  x: 66,
  y: 52,
  anchor: [1, 0.5],
  size: [56, 40],
  active: false,
  sprite: `common/tag_${tone}`,
  children: [{ name: 'Label', y: 1, label: onTone('', tone, fontSize) }],
});

const badges: Partial<Record<FunctionEntry, NodeSpec>> = {
  BuildEntry: badge('BuildEntryRewardBadge', 'red', 24),
  ButlerEntry: badge('ButlerStatusBadge', 'green', 22),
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
      { name: `${name}Image`, y: 12, sprite: `daduzaru/hud/garden_entry_${picture}` },
      {
        name: 'Caption',
        y: -46,
        label: { fontSize: 30, bold: true, outline: { color: '#5b3a29', width: 5 } },
      },
      { name: `${name}WarningIcon`, x: 42, y: 56, size: [34, 34], active: false, sprite: 'common/dot' },
      ...(own ? [own] : []),
    ],
  };
};

export const prefabs = {
  'prefab/daduzaru/hud/GardenFunctionBar': {
    name: 'GardenFunctionBar',
    size: [828, 190],
    pin: { bottom: 0, safe: true },
    with: [GardenFunctionBarCtrl],
    children: FUNCTION_ENTRIES.map(entry),
  },
} satisfies Record<string, NodeSpec>;
