import { component, type NodeSpec } from '#engine/view/build';
import { MeasuredList } from '#engine/view/MeasuredList';
import { ScrollView } from '#engine/view/ScrollView';
import { MiningChatOverlayView } from './MiningChatOverlayView';

const list = component<MeasuredList<unknown>>(MeasuredList, {
  padding: [16, 0],
  margin: (viewHeight) => Math.max(100, 0.35 * viewHeight),
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/chat/ChatOverlay': {
    name: 'ChatOverlay',
    with: [MiningChatOverlayView],
    children: [
      {
        name: 'ChatDrawer',
        blocksTouch: true,
        children: [
          { name: 'view', mask: {}, with: [ScrollView, list], children: [{ name: 'Content' }] },
          {
            name: 'NewMsgTip',
            size: [160, 40],
            active: false,
            button: true,
            graphics: (pen) => pen.box(20).fill('#ffffff', 204),
            children: [{ name: 'TipLabel', label: { fontSize: 20, lineHeight: 24, color: '#000000' } }],
          },
        ],
      },
    ],
  },
};
