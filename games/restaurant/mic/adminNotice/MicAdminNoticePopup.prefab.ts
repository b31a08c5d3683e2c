import type { NodeSpec } from '#engine/view/build';
import { button, popup } from '#framework/ui/kit/specs';
import { kitchenPanel } from '#games/restaurant/ui/specs';
import { MicAdminNoticePopup } from './MicAdminNoticePopup';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/restaurant/mic/MicAdminNoticePopup': popup(
    MicAdminNoticePopup,
    kitchenPanel(656, 350, '温馨提示', [
      { name: 'Message', y: 40, richText: { lineHeight: 50, maxWidth: 560 } },
      button('BtnConfirm', '我知道了', { y: -84, size: [300, 84] }),
    ]),
  ),
};
