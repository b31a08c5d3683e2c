import type { Person } from '#apps/host/server/people';
import { fail, type World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { Role } from './families';

export interface Seat {
  /** From 1. */
  number: number;
  /** Companions take a "play" seat only when the game's rules send them; the "owner" seat is the owner's alone. */
  use: 'owner' | 'play' | 'talk';
  /** The restaurant's kind of stove. */
  cookType?: number;
  /** Not there for the clients until the game's rules open it. */
  isClosed?: boolean;
}

/** What a room is like before anyone comes. An `X.rooms.ts` file exports a list of them as `rooms`. */
export interface RoomPlan {
  id: number;
  game: string;
  title: string;
  /** The kind of room, as the clients number it. */
  mode: number;
  /** Everybody else is a guest. */
  roles: Map<Person, Role>;
  seats: Seat[];
  /** The companions who are there from the start, and the numbers of their seats. */
  regulars: [Person, seat?: number][];
  /** What some members wear in this room, as further fields of their records. */
  adornments?: Map<Person, Fields>;
  hooks?: RoomHooks;
}

/** Where a game's rules join in. The `on…` hooks run after the room's own pushes have gone out. */
export interface RoomHooks {
  /** Ends in `fail` to refuse a mic call; `to` is missing when the member stands up. */
  checkSeat?(room: Room, member: Member, to?: Seat): void;
  onSeatChange?(room: Room, member: Member, from?: Seat): void;
  onEnter?(room: Room, member: Member): void;
  onQuit?(room: Room, member: Member): void;
  /** Once a second while a person is in the room. */
  onSecond?(room: Room): void;
  /** How the side panel's own switches stand for this member: the choice by the switch's name. */
  settings?(room: Room, member: Member): Record<string, string>;
}

/** Someone who is in a room. */
export interface Member {
  person: Person;
  /** Played by the server. */
  isCompanion: boolean;
  seat?: Seat;
  isMuted?: boolean;
  /** When their window was last known to be open; never, for a game without a host. */
  seenAt?: number;
  stopSpeaking?: () => void;
  /** What their side panel shows, if it has asked. */
  shownSettings?: string;
}

export interface Room {
  world: World;
  plan: RoomPlan;
  seats: Seat[];
  /** In the order of their coming. */
  members: Member[];
  /** The chat as the clients read it, oldest first. */
  lines: Fields[];
  linesSoFar: number;
  areCompanionsAwake: boolean;
  /** Set while the room's clock runs. */
  stopClock?: () => void;
}

const newRooms = () => new Map<RoomPlan, Room>();

/** The rooms that anyone has asked for so far. */
export const roomsInUse = (world: World) => world.stateOf(newRooms, '');

export function roomAt(world: World, plan: RoomPlan): Room {
  const rooms = roomsInUse(world);
  const room = rooms.get(plan) ?? newRoom(world, plan);
  rooms.set(plan, room);
  return room;
}

function newRoom(world: World, plan: RoomPlan): Room {
  const seats = plan.seats.map((seat) => ({ ...seat }));
  const members = plan.regulars.map(([person, number]) => ({
    person,
    isCompanion: true,
    seat: seats.find((seat) => seat.number === number),
  }));
  return { world, plan, seats, members, lines: [], linesSoFar: 0, areCompanionsAwake: world.headStart };
}

export const findMember = (room: Room, person?: Person) =>
  room.members.find((member) => member.person === person);

/** The member who asks; a stranger's request ends here. */
export const memberOf = (room: Room, person: Person) =>
  findMember(room, person) ?? fail(4002, '你不在这个房间里');

export const sitterOn = (room: Room, seat: Seat) => room.members.find((member) => member.seat === seat);

export const roleOf = (room: Room, person: Person) => room.plan.roles.get(person) ?? Role.Guest;

/** Sends a push to everybody in the room, or to some of them. */
export function tell(room: Room, msgType: string, fields: Fields, members = room.members): void {
  const { id, game } = room.plan;
  for (const { person } of members) room.world.push(person, { msgType, belong_room_id: id, ...fields }, game);
}
