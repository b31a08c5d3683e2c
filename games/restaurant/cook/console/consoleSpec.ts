import { component, type NodeSpec } from '#engine/view/build';
import { button, ink, onTone, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { MAX_FRIEND_AVATARS } from '#games/restaurant/cook/CookStationState';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { CASH, golden, kindTag, kitchen, SLATE } from '#games/restaurant/ui/specs';

const art = RestaurantUiPaths.cookStation;
const { boostAvatarEmpty, boostTimePill, orderDishFrame } = RestaurantUiPaths.cook;
const chalk = (text: string) => ({ text, color: kitchen.cream });
const caption = (text: string) => ({ text, color: ink.soft });

const infoPanel: NodeSpec = {
  name: 'InfoPanel',
  y: 392,
  size: [688, 108],
  sprite: SLATE,
  children: [
    { name: 'AvatarSelf', x: -290, size: [60, 60], with: [RoundAvatar] },
    words('Nick', [-172, 0, 152, 34], 24, { ...chalk(''), bold: true, align: 'left' }),
    words('RevTitle', [10, 24, 170, 28], 20, chalk('我的营业额')),
    { name: 'IconCash', x: -58, y: -15, size: [48, 48], sprite: CASH },
    words('RevValue', [40, -15, 136, 38], 28, golden('', 28, { align: 'left' })),
    words('RankTitle', [236, 24, 170, 28], 20, chalk('实时家族排名')),
    { name: 'IconTrophy', x: 188, y: -15, sprite: art.trophy },
    words('RankValue', [268, -15, 104, 38], 28, golden('', 28, { align: 'left' })),
  ],
};

const boostAvatar = (name: string): NodeSpec => ({
  name,
  y: -8,
  size: [54, 54],
  with: [component(RoundAvatar, { face: boostAvatarEmpty })],
});

/** Who speeds the order up: a title with its heart, their faces, and a pill with the seconds that they save. */
const boostGroup = (who: 'Friend' | 'Cp', x: number, heart: string, faces: NodeSpec[]): NodeSpec => ({
  name: `${who}Group`,
  x,
  children: [
    { name: `IconHeart${who}`, y: 38, sprite: heart },
    { name: `${who}Title`, y: 38, label: { fontSize: 20, bold: true, color: ink.text } },
    ...faces,
    {
      name: `${who}Pill`,
      y: -49,
      size: [64, 26],
      sprite: boostTimePill,
      active: false,
      children: [{ name: 'Text', richText: { fontSize: 19 } }],
    },
  ],
});

const friendCpPanel: NodeSpec = {
  name: 'FriendCpPanel',
  x: -78,
  y: 265,
  size: [532, 134],
  sprite: art.footer,
  children: [
    boostGroup(
      'Friend',
      -126,
      art.heartFriend,
      Array.from({ length: MAX_FRIEND_AVATARS }, (_, i) => boostAvatar(`FriendAv${i}`)),
    ),
    boostGroup('Cp', 136, art.heartCp, [boostAvatar('AvatarCp')]),
    {
      name: 'BoostTag',
      y: 68,
      size: [104, 36],
      sprite: kindTag('boil'),
      active: false,
      children: [{ name: 'BoostTagTxt', label: onTone('烹饪加速', 'blue', 19) }],
    },
  ],
};

const invitePanel: NodeSpec = {
  name: 'InvitePanel',
  x: 270,
  y: 265,
  size: [148, 134],
  sprite: art.invitePanel,
  children: [
    // Its shadow is what stays readable when the title is dimmed.
    words('InviteShadow', [0, 40, 124, 30], 23, { text: '邀请好友', bold: true, color: kitchen.cocoa }),
    words('InviteTitle', [0, 42, 124, 30], 23, { text: '邀请好友', bold: true, color: '#ffe7a0' }),
    { name: 'BtnInvite', y: -17, sprite: art.inviteBtn, button: true },
  ],
};

const orderFooter: NodeSpec = {
  name: 'OrderFooter',
  children: [
    { name: 'DishFrame', x: -288, sprite: orderDishFrame },
    { name: 'Dish', x: -288, size: [60, 60], children: [{ name: 'Cook', x: -26, y: 22, size: [32, 32] }] },
    words('OrderTitle', [-130, 21, 216, 26], 20, { ...caption('当前订单'), align: 'left' }),
    words('OrderName', [-130, -14, 216, 38], 27, { color: '#915418', bold: true, align: 'left' }),
    words('TimeLabel', [62, 21, 120, 26], 20, caption('剩余时间')),
    words('TimeValue', [62, -14, 120, 40], 32, { color: '#0095ff', bold: true }),
    words('EarnLabel', [240, 21, 170, 26], 20, caption('订单收益')),
    words('EarnValue', [240, -14, 176, 40], 32, { color: '#c93726', bold: true }),
  ],
};

const emptyFooter: NodeSpec = {
  name: 'EmptyFooter',
  children: [
    { name: 'Clipboard', x: -292, size: [64, 64], sprite: RestaurantUiPaths.order.emptyClipboard },
    words('EmptyTitle', [-56, 17, 380, 34], 27, { text: '当前无订单', bold: true, align: 'left' }),
    words('EmptyHint', [-56, -18, 380, 28], 20, {
      ...caption('分分秒秒都是钞票，别错过赚钱的机会！'),
      align: 'left',
    }),
    button('BtnTake', '去接单', { x: 238, tone: 'gold', size: [180, 72], fontSize: 28 }),
  ],
};

/** The console's upper part, above the bench. */
export const consolePanels: NodeSpec[] = [
  {
    name: 'Chrome',
    y: 304,
    size: [720, 450],
    sprite: art.chrome,
    children: [{ name: 'Awning', y: 187, sprite: art.awning }],
  },
  infoPanel,
  friendCpPanel,
  { name: 'OrderModule', y: 146, size: [688, 96], sprite: art.footer, children: [emptyFooter, orderFooter] },
  invitePanel,
];
