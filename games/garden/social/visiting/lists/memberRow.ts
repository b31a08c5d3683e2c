import type { ComponentClass } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { button, list, popup, type ToneName, words } from '#framework/ui/kit/specs';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { pageRibbon } from '#games/garden/ui/specs';

const SHEET = [828, 1048] as const;
export const ROW = [740, 172] as const;
/** Where a row's words begin. */
export const TEXT_LEFT = -204;

const AVATAR = [120, 120] as const;

/** The whole prefab of a `GardenMemberListPopup`: a sheet on the screen's lower edge with a list of these cells. */
export const memberSheet = (screen: ComponentClass, tone: ToneName, cell: NodeSpec): NodeSpec =>
  popup(screen, {
    name: 'Content',
    size: SHEET,
    blocksTouch: true,
    children: [
      // Its foot lies below the screen.
      { name: 'BgImage', y: -40, size: [SHEET[0], SHEET[1] + 80], sprite: 'common/window' },
      { name: 'Hollow', y: -52, size: [772, 944], sprite: 'common/hollow' },
      list(
        'ListScrollView',
        { cell: ROW, gap: [0, 16], padding: [10, 40], make: () => build(cell) },
        { y: -54, size: [760, 932] },
      ),
      {
        ...words('EmptyLabel', [0, -90, 300, 60], 34, { text: '暂无数据' }),
        active: false,
        children: [{ name: 'Basket', y: 160, size: [240, 240], sprite: 'daduzaru/popup/basket' }],
      },
      pageRibbon(tone, { y: SHEET[1] / 2 - 8 }),
      { name: 'CloseButton', x: 358, y: SHEET[1] / 2 - 14, sprite: 'common/close', button: true },
    ],
  });

/** A member's card: their face at the left, and at the right the ways into their garden. */
export const memberRow = (name: string, children: readonly NodeSpec[]): NodeSpec => ({
  name,
  size: ROW,
  sprite: 'common/card',
  children: [
    {
      name: 'AvatarClip',
      x: -286,
      y: 2,
      size: AVATAR,
      mask: { radius: 45 },
      children: [{ name: 'AvatarImage', size: AVATAR, sprite: { frame: null } }],
    },
    ...children,
    {
      name: 'StealIcon',
      x: 274,
      y: 2,
      size: [112, 112],
      sprite: 'daduzaru/friends/garden_friend_steal_icon',
      button: true,
    },
    button('VisitButton', '拜访', { x: 274, y: 2, size: [148, 72], tone: 'gold' }),
  ],
});

export function showAvatar(row: Node, address: string): void {
  void setPicture(row.find('AvatarImage'), address, {
    meanwhile: 'daduzaru/friends/garden_friend_avatar_default',
    cover: AVATAR,
  });
}
