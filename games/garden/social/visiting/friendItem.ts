import type { NodeSpec } from '#engine/view/build';

export const AVATAR_SIZE = 140;

const avatar = [AVATAR_SIZE, AVATAR_SIZE] as const;

/** A friend in the bar that leads from garden to garden. */
export const friendItem: NodeSpec = {
  name: 'FriendItem',
  size: [179, 194],
  button: 0.92,
  children: [
    {
      name: 'AvatarIcon',
      y: 21,
      size: avatar,
      children: [
        {
          name: 'AvatarClip',
          size: avatar,
          mask: { radius: 35 },
          children: [{ name: 'AvatarImage', size: avatar, sprite: { frame: null } }],
        },
      ],
    },
    {
      name: 'SelectedRing',
      y: 21,
      active: false,
      sprite: 'daduzaru/visitor/garden_guest_friend_selected_ring',
    },
    {
      name: 'StealIcon',
      x: 38,
      y: 56,
      size: [70, 70],
      active: false,
      sprite: 'daduzaru/friends/garden_friend_steal_icon',
    },
    {
      name: 'NameLabel',
      y: -74,
      size: [179, 48],
      label: { fontSize: 35, lineHeight: 40, color: '#915418', bold: true, overflow: 'shrink' },
    },
  ],
};
