import { type Person, people } from '#apps/host/server/people';
import { fail, Refusal } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { album, gifts } from './chatThings';
import { isAdmin } from './families';
import { findMember, type Member, type Room, roleOf, roomsInUse } from './Room';
import { freeSeats } from './seats';

/** The `come_from` of a join by which the server brings a companion in. */
export const AS_COMPANION = 'companion';

/** How likely it is in any second that one of them does something. */
const LIVELINESS = 0.25;

const SMALL_TALK = [
  '大家好呀',
  '今天手气不错',
  '再来一局！',
  '哈哈哈哈',
  '这也太厉害了吧',
  '我先看看你们玩',
  '加油加油 💪',
];
const TO_A_PERSON = ['来啦，等你好久了', '一起玩吗？', '带带我 😄'];

/** Asks the server as this companion's own client would. */
export const askAs = (room: Room, person: Person, path: string, body: Fields = {}) =>
  room.world.ask(person, `POST ${path}`, { room_id: room.plan.id, ...body });

/** Like a person, a companion who is refused lets it be. */
export function tryAs(room: Room, person: Person, path: string, body: Fields = {}): void {
  unlessRefused(() => askAs(room, person, path, body));
}

/** The same for a deed of several requests. */
export function unlessRefused(act: () => unknown): void {
  try {
    act();
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
  }
}

/** Those whom a game's rules may send to a player's seat. */
export const freeCompanions = ({ members }: Room) =>
  members.filter(({ isCompanion, seat }) => isCompanion && (!seat || seat.use === 'talk'));

export function sendTo(room: Room, { person, seat }: Member, seatNumber: number): void {
  tryAs(room, person, `/v1/room_intimate/${seat ? 'mic_jump' : 'mic_apply'}`, { mic_num: seatNumber });
}

const oneOf = <T>(room: Room, all: T[]): T =>
  all[Math.floor(room.world.random() * all.length)] ?? fail(4301, '现在没有人能这样做');

const companion = (room: Room, fits: (member: Member) => unknown = () => true) =>
  oneOf(
    room,
    room.members.filter((member) => member.isCompanion && fits(member)),
  ).person;

/** Another room of the same game, in which this person sits. */
export const seatedElsewhere = ({ world, plan }: Room, person: Person) =>
  [...roomsInUse(world).values()].find(
    (other) => other.plan !== plan && other.plan.game === plan.game && findMember(other, person)?.seat,
  );

const anAdmin = (room: Room) => companion(room, ({ person }) => isAdmin(roleOf(room, person)));

const chat = (room: Room, line: Fields) => askAs(room, companion(room), '/stand-in/room/chat', line);

/** What a companion can do. `player` is a person in the room. */
const deeds = {
  come(room) {
    const absent = people.filter(
      (person) =>
        !findMember(room, person) &&
        !room.world.hasWindow(person, room.plan.game) &&
        !seatedElsewhere(room, person),
    );
    askAs(room, oneOf(room, absent), '/v1/room_intimate/join_room', { come_from: AS_COMPANION });
  },
  go(room) {
    const isRegular = (person: Person) => room.plan.regulars.some(([regular]) => regular === person);
    const visitor = companion(room, ({ person, seat }) => !seat && !isRegular(person));
    askAs(room, visitor, '/stand-in/room/quit');
  },
  sit(room) {
    const seats = freeSeats(room).filter(({ use }) => use === 'talk');
    // The last one is kept for a person.
    const { number } = oneOf(room, seats.slice(0, -1));
    const standing = companion(room, ({ seat }) => !seat);
    askAs(room, standing, '/v1/room_intimate/mic_apply', { mic_num: number });
  },
  stand(room) {
    const seated = companion(room, ({ seat }) => seat?.use === 'talk');
    askAs(room, seated, '/v1/room_intimate/mic_off');
  },
  speak(room) {
    const seated = companion(room, ({ seat, isMuted }) => seat && !isMuted);
    askAs(room, seated, '/stand-in/room/speak');
  },
  chat: (room) => chat(room, { text: oneOf(room, SMALL_TALK) }),
  mention: (room, player) => chat(room, { text: `@${player.nickname} ${oneOf(room, TO_A_PERSON)}` }),
  picture: (room) => chat(room, { picture: oneOf(room, album).name }),
  gift: (room, { uid }) =>
    askAs(room, companion(room), '/stand-in/room/gift', { gift_id: oneOf(room, gifts).id, target_id: uid }),
  mute: (room, { uid }) => askAs(room, anAdmin(room), '/stand-in/room/mute', { target_id: uid, muted: true }),
  unseat: (room, { uid }) => askAs(room, anAdmin(room), '/v1/room_intimate/mic_off', { target_id: uid }),
} satisfies Record<string, (room: Room, player: Person) => unknown>;

export type Deed = keyof typeof deeds;

/** What they do by themselves, each as often as it is named. */
const HABITS = Object.entries({
  speak: 7,
  chat: 4,
  sit: 3,
  come: 2,
  mention: 1,
  picture: 1,
  gift: 1,
  stand: 1,
  go: 1,
} satisfies Partial<Record<Deed, number>>).flatMap(([deed, times]) => Array<string>(times).fill(deed));

/** Has one of the companions do something at once, awake or not. */
export function doDeed(room: Room, name: unknown, player: Person): void {
  const [, deed] = Object.entries(deeds).find(([known]) => known === name) ?? fail(4302, `No deed "${name}"`);
  deed(room, player);
}

export function letCompanionsAct(room: Room): void {
  if (room.world.random() >= LIVELINESS) return;
  const players = room.members.filter(({ isCompanion }) => !isCompanion);
  unlessRefused(() => doDeed(room, oneOf(room, HABITS), oneOf(room, players).person));
}
