import type { NodeSpec } from '#engine/view/build';
import { GLASS } from '#games/mining/ui/specs';
import { hintWords, PrepareButtonView } from './PrepareButtonView';

const size = [340, 124] as const;

export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/shell/PrepareButton': {
    name: 'PrepareButton',
    size,
    with: [PrepareButtonView],
    children: [
      {
        name: 'Face',
        size,
        button: true,
        children: [
          { name: 'Bg', sprite: 'mining/ui/room/btn/btn_main_action' },
          { name: 'Label', x: 30, y: 2, label: { fontSize: 44, bold: true } },
        ],
      },
      {
        name: 'HintBar',
        children: [
          { name: 'HintBg', size: [60, 60], sprite: GLASS },
          { name: 'HintLabel', label: hintWords },
        ],
      },
    ],
  },
};
