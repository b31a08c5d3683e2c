import { component, type NodeSpec } from '#engine/view/build';
import { ZoomView } from '#engine/view/ZoomView';
import { everywhere, mask } from '#framework/ui/kit/specs';
import { ChatImagePreviewPopup } from './ChatImagePreviewPopup';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/ChatImagePreviewPopup': {
    name: 'ChatImagePreviewPopup',
    with: [ChatImagePreviewPopup],
    children: [
      mask(230, '#000000'),
      {
        name: 'Viewer',
        pin: everywhere,
        with: [component(ZoomView, { focus: 'middle', slop: 12 })],
        children: [{ name: 'Content' }],
      },
    ],
  },
};
