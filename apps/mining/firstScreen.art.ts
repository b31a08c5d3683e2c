/** What the room shows at once, by the beginnings of the paths. */
export const firstScreen: string[] = [
  'mining/bg/bg_room_full',
  'mining/ui/top/',
  'mining/ui/room/btn/',
  'mining/ui/room/topbar/',
  'mining/ui/room/mic/mic_',
  'mining/room/input/',
  'mining/ui/kit/glass',
  'common/avatar_ring',
  'common/disc',
  'common/dot',
  'common/white',
];
