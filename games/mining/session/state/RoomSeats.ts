/*
 * Turns the host's seat pushes into the mic model's seats and keeps the room snapshot in step. A
 * push with areas rebuilds the seat list, while one with a single member patches the list already
 * held. Both end in the same commit, which compares old seats with new, applies them and then
 * works out the player's own seat. A change of looks takes a shorter path and writes the seats
 * directly. Profiles are cached beside the seats, so that a record naming only part of a member
 * can be completed from earlier knowledge.
 */
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  listOf,
  numberOf,
  recordsOf,
  toText,
} from '#framework/core/helpers/record';
import { miningLog } from '#games/mining/projectDef';
import { type MicModel, type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import { MemberProfiles } from './MemberProfiles';
import {
  encIdOf,
  firstList,
  firstRecord,
  inside,
  isOtherRoom,
  isSameMember,
  isSameOccupant,
  listedIdsOf,
  type MemberIds,
  memberIdOf,
  memberKeysOf,
  micNumOf,
} from './memberFields';
import { mergeProfiles, namedLooks, onSeat, readProfile } from './memberProfile';
import { PlayersRelation } from './PlayersRelation';
import { relationInPush } from './relationInPush';

/**
 * Phases in which a departing player undoes the preparation. In another phase, such as Countdown,
 * a seat change leaves readiness and picks alone.
 */
const PREPARING: MiningPhase[] = [MiningPhase.Idle, MiningPhase.Ready, MiningPhase.Selecting];
/** An area's `state` and a member's `mic_state`. */
const AREA_LOCKED = 2;
const MEMBER_OFF_MIC = 3;

const isOccupied = (seat: MicSeatInfo) => seat.state === MicState.Occupied;
/**
 * Skips empty and locked seats, so a match is somebody seated. One shared id is enough, be it the
 * member id or the encrypted one.
 */
const seatOf = (seats: readonly MicSeatInfo[], ids: MemberIds) =>
  seats.find((seat) => isOccupied(seat) && isSameMember(seat, ids));
const findMember = (members: unknown[], ids: MemberIds) =>
  members.filter(isRecord).find((member) => isSameMember(listedIdsOf(member), ids));
/**
 * A single player seat in the list is enough to count as covering them.
 */
const coversPlayers = (seats: MicSeatInfo[]) => seats.some(({ micNum }) => PLAYER_SEATS.includes(micNum));

/** The state machine's seat side: turns the host's areas and members into the mic model's seats. */
export class RoomSeats {
  readonly relation: PlayersRelation;
  private readonly _mining: MiningModel;
  private readonly _mic: MicModel;
  /**
   * Also holds members without a seat, so their looks are at hand when they sit down.
   */
  private readonly _profiles: MemberProfiles;

  constructor(mining: MiningModel, mic: MicModel) {
    this._mining = mining;
    this._mic = mic;
    this._profiles = new MemberProfiles(mining);
    this.relation = new PlayersRelation(mining, mic);
  }

  /** A push brings either all seats or one member who sat down, moved or left. */
  applyMicChange(push: Fields): void {
    const roomId = firstOf(push, 'room_id', 'roomId', 'belong_room_id');
    if (isOtherRoom(roomId, this._mining.roomId)) {
      miningLog('[MiningSM] MIC_CHANGE drop: room mismatch', this._mining.roomId, roomId);
      return;
    }
    const room = firstRecord(...inside(push, 'room', 'data', 'payload'));
    const areas = firstList(room?.mic_areas, ...inside(push, 'mic_areas', 'data', 'payload'));
    const member = firstRecord(...inside(push, 'member', 'data', 'payload'));
    // Areas win over a member in the same push: they say who sits where, and the member then
    // serves as a source of looks.
    if (areas.length > 0) this._commitMicAreas(areas, push, room);
    else if (member) this._patchMemberMic(member);
  }

  /** Members have changed their looks; nobody moves. */
  applyMemberInfoChange(push: Fields): void {
    const roomId = firstOf(push.room, 'id') ?? firstOf(push, 'room_id', 'roomId');
    if (isOtherRoom(roomId, this._mining.roomId)) return;
    const single = firstRecord(...inside(push, 'member', 'data'));
    const members = [
      ...firstList(...inside(push, 'member_list', 'room', 'data')),
      ...(single ? [single] : []),
    ];
    if (members.length === 0) return;
    const room = this._mining.roomSnapshot;
    let seats = this._mic.seats;
    let listed = listOf(room, 'member_list');
    for (const member of members) {
      const ids = { memberId: memberIdOf(member), encId: encIdOf(member, member) };
      if (!ids.memberId && !ids.encId) continue;
      // Looked up in the working copy, not in the model, so two records of one member in the same
      // push build on each other.
      const seat = seatOf(seats, ids);
      // `namedLooks` comes last so that a field the record names as empty wins. An empty `title`
      // thus takes the title off, where `mergeProfiles` alone would pass over the blank for an
      // older value.
      const profile = {
        ...this._profiles.resolve({ ids, member, isFresh: true, seat }),
        ...namedLooks(member),
      };
      this._profiles.replace([...memberKeysOf(member), seat?.memberId, seat?.encId], profile);
      seats = seats.map((other) => (other === seat ? { ...seat, ...onSeat(profile) } : other));
      // A seated member missing from the list is appended. One who is neither listed nor seated
      // leaves just a cached profile.
      const entry = findMember(listed, ids);
      if (entry) listed = listed.map((other) => (other === entry ? mergeMember(entry, member) : other));
      else if (seat) listed = [...listed, { ...member }];
    }
    if (room) this._mining.roomSnapshot = { ...room, member_list: listed };
    // Compared by content, since the loop builds new seat objects even when no look has changed.
    if (JSON.stringify(seats) !== JSON.stringify(this._mic.seats)) this._mic.applySeats(seats);
  }

  reset(): void {
    this._profiles.clear();
    this.relation.reset();
  }

  private _commitMicAreas(areas: Fields[], push: Fields, room: Fields | undefined): void {
    const pushed = [
      ...inside(push, 'member_list', 'data', 'payload', 'room'),
      firstOf(firstOf(push.data, 'room'), 'member_list'),
      firstRecord(...inside(push, 'member', 'data', 'payload')),
    ].flat();
    const seats: MicSeatInfo[] = [];
    for (const area of areas) {
      const micNum = micNumOf(area) ?? -1;
      // Of two areas numbered 3 the first counts. A number of 0 reads as -1 and is dropped too.
      if (micNum > 0 && !area.sightless && !seats.some((seat) => seat.micNum === micNum))
        seats.push(this._seatFrom(micNum, area, pushed));
    }
    seats.sort((a, b) => a.micNum - b.micNum);
    miningLog('[MiningSM] 麦位投影', seats);
    this._commit(seats);
    // Read after the commit, because the relation belongs to the players of the new seats, not to
    // those they replaced.
    const [left, right] = PLAYER_SEATS.map((micNum) => this._mic.occupantAt(micNum)?.memberId);
    this._mic.setRelation(relationInPush(push, room, left, right));
    this.relation.sync();

    const snapshot = this._mining.roomSnapshot;
    if (!snapshot) return;
    // The first list that isn't empty wins, so a push with no members or an empty list keeps the
    // snapshot's members instead of wiping them.
    const lists = [
      room?.member_list,
      ...inside(push, 'member_list', 'data', 'payload'),
      snapshot.member_list,
    ];
    const mic_areas = areas.map((area) => ({ ...area }));
    this._mining.roomSnapshot = { ...snapshot, mic_areas, member_list: firstList(...lists) };
  }

  private _seatFrom(micNum: number, area: Fields, pushedMembers: unknown[]): MicSeatInfo {
    const ids = { memberId: memberIdOf(area), encId: toText(area.uid) };
    if (!ids.memberId && !ids.encId) {
      const state = numberOf(area, 'state') === AREA_LOCKED ? MicState.Locked : MicState.Empty;
      return { micNum, state, ...onSeat(mergeProfiles([])) };
    }
    // A member from the push or from the area itself counts as fresh. One found in the snapshot
    // may be outdated, and the profile lookup is told which it got.
    const fresh = findMember(pushedMembers, ids) ?? firstRecord(area.member);
    const member = fresh ?? findMember(recordsOf(this._mining.roomSnapshot, 'member_list'), ids);
    // Still the occupant from before this push, since the seats are applied after the whole list
    // is built.
    const seat = this._mic.occupantAt(micNum);
    const profile = this._profiles.resolve({ ids, area, member, isFresh: fresh !== undefined, seat });
    const encId = encIdOf(area, member);
    return { micNum, state: MicState.Occupied, memberId: ids.memberId, encId, ...onSeat(profile) };
  }

  private _patchMemberMic(member: Fields): void {
    const ids = { memberId: memberIdOf(member), encId: toText(firstOf(member, 'uid', 'id')) };
    if (!ids.memberId && !ids.encId) return;
    const current = seatOf(this._mic.seats, ids);
    // Without a seat number the member stays where they sit. A stated 0 becomes -1 and means
    // leaving.
    const micNum = micNumOf(member) ?? current?.micNum ?? -1;
    const leaves =
      micNum <= 0 ||
      member.isInMic === false ||
      numberOf(member, ['mic_state', 'micState']) === MEMBER_OFF_MIC;
    // There is nobody to unseat, so the record is remembered and no commit runs.
    if (leaves && !current) {
      this._profiles.remember(member);
      return;
    }
    // Empties the old seat first, so that a move from 3 to 5 can't leave the member on both. If
    // the number is unchanged, the same entry is filled again below.
    const seats = this._mic.seats.map(
      (seat): MicSeatInfo => (seat === current ? { micNum: seat.micNum, state: MicState.Empty } : seat),
    );
    if (leaves) miningLog('[MiningSM] MIC_CHANGE 收麦位', current?.micNum);
    else {
      const given = readProfile(member);
      // Asked before the push is remembered, so that earlier knowledge stays a separate source
      // behind what the push says.
      const cached = this._profiles.recall(ids, current) ?? current;
      const own = this._profiles.ownProfile(ids);
      this._profiles.remember(member);
      // A seat number that the list lacks is appended. For traits, the sex known from the current
      // seat goes ahead of the cached one, but behind the push.
      const index = seats.findIndex((seat) => seat.micNum === micNum);
      seats[index < 0 ? seats.length : index] = {
        micNum,
        state: MicState.Occupied,
        memberId: ids.memberId || current?.memberId,
        encId: encIdOf(member, member) ?? current?.encId,
        ...onSeat(mergeProfiles([given, cached, own], [given, { sex: current?.sex }, cached, own])),
      };
    }
    this._commit(seats);
    this.relation.sync();
  }

  private _commit(seats: MicSeatInfo[]): void {
    // Must precede `applySeats`, as it compares the new list with the occupants the model still
    // holds.
    this._resetPreparationOnSeatChange(seats);
    this._mic.applySeats(seats);
    this._applySelfSeat(seats);
  }

  /** Being ready and having picked hold only with the same partner. */
  private _resetPreparationOnSeatChange(seats: MicSeatInfo[]): void {
    const mining = this._mining;
    if (!PREPARING.includes(mining.phase) || !coversPlayers(seats)) return;
    // Judged by seat number: two players who swap seats have both left theirs. A seat that was
    // empty before can't be left, so a newcomer resets nothing.
    const hasLeft = (micNum: number) => {
      const before = this._mic.occupantAt(micNum);
      return (
        before &&
        !seats.some((seat) => seat.micNum === micNum && isOccupied(seat) && isSameOccupant(before, seat))
      );
    };
    if (!PLAYER_SEATS.some(hasLeft)) return;
    mining.setSelfReady(false);
    mining.clearReadyByMic();
    mining.clearSelection();
    mining.setPhase(MiningPhase.Idle);
  }

  private _applySelfSeat(seats: MicSeatInfo[]): void {
    const { selfUid: encId, selfMemberId: memberId } = this._mining;
    const own = seatOf(seats, { encId }) ?? seatOf(seats, { memberId });
    const micNum = own?.micNum ?? -1;
    // A list without the players' seats is a partial one, and unseats nobody.
    const isConclusive = (encId || memberId) && (own || coversPlayers(seats));
    // A list that covers the players but lacks this one sets -1. With neither own id known, the
    // seat number stays as it is.
    if (isConclusive && micNum !== this._mic.selfMicNum) this._mic.setSelfMicNum(micNum);
    this._mining.onMic = this._mic.onMic;
  }
}

/**
 * Shallow except for `brand`: a change that brings just a title keeps the entry's other
 * decorations, while a null brand replaces the old one whole.
 */
function mergeMember(entry: Fields, change: Fields): Fields {
  const merged = { ...entry, ...change };
  return isRecord(change.brand)
    ? { ...merged, brand: { ...asRecord(entry.brand), ...change.brand } }
    : merged;
}
