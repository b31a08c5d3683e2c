/*
 * Builds the plain records that carry a room to its clients: one for a member, one for a seat, and
 * one for the whole room, which nests the other two. They are made anew from the live room at each
 * call, so a change has to be made before the record that is to show it.
 */
import type { Person } from '#apps/host/server/people';
import type { Fields } from '#framework/core/helpers/record';
import { MicState } from '#games/restaurant/mic/MicState';
import { familyOf, Role } from './families';
import { findMember, type Room, roleOf, type Seat, sitterOn } from './Room';

/**
 * The person need not be in the room. `quit` asks for this record after it has taken the member
 * off the list, and gets seat number 0 and the default mic state. The plan's adornments come last,
 * so they win over a field of the same name.
 */
export function memberRecord(room: Room, person: Person): Fields {
  const { uid, member_id, nickname, avatar, sex } = person;
  const member = findMember(room, person);
  const { id, name } = familyOf(person);
  const role = roleOf(room, person) || undefined;
  return {
    id: uid,
    uid,
    member_id,
    nickname,
    avatar_url: avatar,
    sex,
    family: { id, name },
    family_role: role,
    family_manage_role: role,
    mic_num: member?.seat?.number ?? 0,
    mic_state: member?.seat ? (member.isMuted ? MicState.Off : MicState.Open) : MicState.Default,
    is_companion: member?.isCompanion,
    ...room.plan.adornments?.get(person),
  };
}

function seatRecord(room: Room, seat: Seat): Fields {
  const person = sitterOn(room, seat)?.person;
  return {
    mic_num: seat.number,
    mic_cook_type: seat.cookType ?? 0,
    state: 1,
    sightless: seat.isClosed,
    uid: person?.uid,
    member_id: person?.member_id,
  };
}

/** The whole room, as the answer to a join and the pushes about seats and members carry it. */
export function roomRecord(room: Room): Fields {
  const { id, title, mode, roles } = room.plan;
  const owner = [...roles.keys()].find((person) => roles.get(person) === Role.Owner);
  const leader = owner && memberRecord(room, owner);
  return {
    id,
    room_id: id,
    pretty_id: `66${id}`,
    title,
    title_theme: title,
    mode,
    online_num: room.members.length,
    owner: leader,
    member_list: room.members.map(({ person }) => memberRecord(room, person)),
    mic_areas: room.seats.map((seat) => seatRecord(room, seat)),
    ext: { family_grade: { grade: 3 }, leader },
  };
}
