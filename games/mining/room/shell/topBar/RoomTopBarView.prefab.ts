/*
 * Declares the node tree of the mine's top bar: the shared bar's spec, filled with an online pill
 * and a button for changing the room. RoomTopBarView finds these nodes by name and path, so
 * renaming one here means changing the view as well.
 */
import type { NodeSpec } from '#engine/view/build';
import { topBarSpec } from '#framework/room/layout/topBarSpec';
import { toneInk } from '#framework/ui/kit/specs';
import { AVATAR_SIZE, AVATARS, RoomTopBarView } from './RoomTopBarView';

/**
 * Image sits in an elliptical mask, and the ring comes after the mask so that it is drawn over the
 * picture's edge. The ring's name carries the avatar's, which keeps it distinct among the three.
 */
function avatar(name: string): NodeSpec {
  const size = [AVATAR_SIZE, AVATAR_SIZE] as const;
  const image: NodeSpec = { name: 'Image', size, sprite: { frame: null } };
  return {
    name,
    size,
    // Covers the ring of the avatar before it while there is no picture.
    graphics: (pen) => pen.circle(0, 0, 19.5).fill('#a99cc4'),
    children: [
      { name: 'Clip', size, mask: { shape: 'ellipse' }, children: [image] },
      { name: `Ring_${name}`, size, graphics: (pen) => pen.circle(0, 0, 19.5).stroke('#ffffff', 2) },
    ],
  };
}

/**
 * These sizes are provisional: the view sets the pill's width and places the avatars and the count
 * when it loads.
 */
const online: NodeSpec = {
  name: 'OnlineEntry',
  x: 134,
  size: [190, 44],
  children: [
    { name: 'Bg', size: [190, 44], graphics: (pen) => pen.box(22).fill('#ffffff', 38) },
    ...AVATARS.map(avatar),
    { name: 'CountLabel', label: { fontSize: 20, lineHeight: 24 } },
  ],
};

const outline = { color: toneInk.pink, width: 2 };

const changeRoom: NodeSpec = {
  name: 'ChangeRoomButton',
  x: -48,
  size: [156, 48],
  active: false,
  children: [
    { name: 'Bg', size: [156, 48], sprite: 'mining/ui/room/topbar/topbar_change_room_bg' },
    { name: 'Icon', x: -55, size: [18, 18], sprite: 'mining/ui/room/topbar/topbar_change_room_icon' },
    {
      name: 'Label',
      x: 15,
      size: [114, 48],
      label: { text: '双人Velkaro', fontSize: 18, bold: true, outline, overflow: 'shrink' },
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/shell/RoomTopBar': topBarSpec(RoomTopBarView, {
    icons: 'mining/ui/top',
    controls: [changeRoom, online],
  }),
};
