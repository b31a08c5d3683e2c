import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { recordOf } from '#framework/core/helpers/record';
import { eventsOf, gameEvent, type MessagesFile, type Switch } from './messages';
import { companionActions, companionSwitches } from './room/roomReplies';
import { wishing } from './wishing';

const events = eventsOf('qz_fishing_');
const soundOn = events('start_bgm', 'start_sfx');

const wish = wishing('fishing');

/**
 * For example, choice('theme', ['day', 'dusk']) gives two buttons, and "dusk" sends the wish theme
 * with { theme: 'dusk' }.
 */
const choice = (name: string, values: string[]): Switch =>
  Object.fromEntries(values.map((value) => [value, wish(name, { [name]: value })]));

/**
 * Seats that are missing here have no role to take over, and nobody on them is needed for play.
 */
const ROLE_ON_SEAT: Record<number, string> = { 2: 'reeler', 3: 'caster' };

export const dialect: MessagesFile['dialect'] = {
  roomId: ROOM_IDS.fishing,
  onEnter: () => [...events('reenter_room'), ...soundOn],
  onLeave: () => events('leave_room'),
  onMinimise: events('stop_bgm', 'stop_sfx'),
  onRestore: soundOn,
  seatNames: ['房主', '收线', '抛竿', '观众', '观众', '观众'],
  // A companion on seat 3 gives "caster" and so one choice; a real member or another seat gives
  // none. The role is requested in the callback of unseat, not before.
  cardChoices(room, member) {
    const role = member.isCompanion && ROLE_ON_SEAT[member.seat];
    const takeOver = () => room.unseat(member, () => room.call('/stand-in/fishing/role', { role }));
    return role ? [{ label: '换我来', act: room.sheets.closing(takeOver) }] : [];
  },
  // The seat is checked first, so the server is asked only about seats 2 and 3.
  isNeeded: async (room, { seat }) =>
    seat in ROLE_ON_SEAT && (await room.ask('/stand-in/fishing/playing')) === true,
  translate(push, room) {
    if (recordOf(push, 'data').event === 'ended') room.dropQuestion();
    return undefined;
  },
};

export const replies: MessagesFile['replies'] = {
  // The sound events are returned only once joining has succeeded; if it fails, they aren't sent.
  PL_Launch: async (_, { room }) => {
    await room.join();
    return soundOn;
  },
};

export const actions: MessagesFile['actions'] = {
  'The fish': { escapes: wish('escape'), 'will be a rare one': wish('promise') },
  'The match': { ends: wish('end'), 'waits for a friend': wish('invite') },
  ...companionActions,
};

export const switches: MessagesFile['switches'] = {
  'My role': choice('role', ['spectator', 'reeler', 'caster']),
  Fish: choice('level', ['any', 'normal', 'A', 'S', 'SS', 'SSS']),
  Theme: choice('theme', ['day', 'dusk']),
  Rod: choice('rod', ['bamboo', 'star']),
  ...companionSwitches,
};

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Room left': gameEvent('qz_fishing_leave_room'),
  'Room entered again': gameEvent('qz_fishing_reenter_room'),
};
