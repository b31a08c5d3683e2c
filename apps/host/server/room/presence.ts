import type { Person } from '#apps/host/server/people';
import type { Fields } from '#framework/core/helpers/record';
import { letCompanionsAct } from './companions';
import { findMember, type Member, type Room, roomsInUse, tell } from './Room';
import { memberRecord, roomRecord } from './records';
import { moveTo } from './seats';
import { tellSettings } from './settings';

/** A window that stays closed for so long has left; reloading the page takes less. */
const GONE_AFTER_MS = 10_000;

/** Joining again changes nothing, and a person takes the place of the companion of their name, seat and all. */
export function join(room: Room, person: Person, isCompanion: boolean): Fields {
  const present = findMember(room, person);
  const member = present ?? { person, isCompanion };
  const isNewcomer = !present || (present.isCompanion && !isCompanion);
  if (!isCompanion) {
    member.isCompanion = false;
    member.seenAt = room.world.hasWindow(person, room.plan.game) ? room.world.now() : undefined;
    quitOtherRooms(room, person);
    room.stopClock ??= room.world.every(1000, () => passSecond(room));
  }
  if (!present) room.members.push(member);
  if (isNewcomer) {
    // Not to the newcomer: a push during its join makes a client begin again.
    const others = room.members.filter((other) => other !== member);
    tell(room, 'ENTER_ROOM', { room: roomRecord(room), member: memberRecord(room, person) }, others);
  }
  if (!present) room.plan.hooks?.onEnter?.(room, member);
  return roomRecord(room);
}

export function quit(room: Room, member: Member): void {
  // The mining client frees a seat only on a mic change.
  if (member.seat) moveTo(room, member);
  room.members = room.members.filter((other) => other !== member);
  tell(room, 'QUIT_ROOM', { room: roomRecord(room), member: memberRecord(room, member.person) });
  room.plan.hooks?.onQuit?.(room, member);
  if (room.members.every((other) => other.isCompanion)) {
    room.stopClock?.();
    room.stopClock = undefined;
  }
}

function quitOtherRooms(room: Room, person: Person): void {
  for (const other of roomsInUse(room.world).values()) {
    const member = other !== room && other.plan.game === room.plan.game && findMember(other, person);
    if (member) quit(other, member);
  }
}

function passSecond(room: Room): void {
  const { world, plan } = room;
  for (const member of room.members.filter(({ isCompanion }) => !isCompanion)) {
    if (world.hasWindow(member.person, plan.game)) member.seenAt = world.now();
    else if (member.seenAt !== undefined && world.now() - member.seenAt >= GONE_AFTER_MS) quit(room, member);
  }
  if (!room.stopClock) return;
  if (room.areCompanionsAwake) letCompanionsAct(room);
  plan.hooks?.onSecond?.(room);
  tellSettings(room);
}
