/*
 * Turns a room state into ready flags and picks on the mining model. Small readers each search one
 * shape of the state, a list of players, a map keyed by seat or numbered fields, and give back
 * pairs of seat and value. The two exported functions join those pairs in order of rising weight
 * and write the merged result, so the order of the spreads decides which source wins.
 */
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  toCount,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import type { MicModel } from '#games/mining/room/mic/MicModel';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { firstList, firstRecord, inside, memberIdOf, seatNoOf } from './memberFields';

/** A room state tells who is ready and what they picked in several ways; of these, the later ones win. */

type BySeat = [seat: number, value: unknown][];

const playerLists = (state: Fields) => inside(state, 'players', 'data', 'state', 'room_state');
const isReady = (value: unknown) => value === true || toNumber(value) > 0;

/**
 * The names are aliases for one field. A player's own seat number comes first; if it is 0, the mic
 * model looks the member up, and a member it can't find gets seat 0.
 */
function ofPlayers(state: Fields, mic: MicModel, ...names: string[]): BySeat {
  return firstList(...playerLists(state)).map((player) => {
    const seat = mic.seatOf(memberIdOf(player)) ?? mic.seatOf(toText(firstOf(player, 'id', 'uid', 'enc_id')));
    return [seatNoOf(player) || (seat?.micNum ?? 0), firstOf(player, ...names)];
  });
}

function ofMap(state: Fields, name: string): BySeat {
  const map = asRecord(firstRecord(...inside(state, name, 'data', 'state')));
  return Object.entries(map).map(([seat, value]) => [toCount(seat), value]);
}

/**
 * A record counts as not given, and the search doesn't go on to the next candidate.
 */
function single(state: Fields, name: string): unknown {
  const value = inside(state, name, 'data').find((candidate) => candidate !== undefined);
  return isRecord(value) ? undefined : value;
}

const isGiven = ([, value]: BySeat[number]) => value !== undefined;

/** From fields such as "ready2" and "ready3". */
const ofNumbered = (state: Fields, name: string): BySeat =>
  PLAYER_SEATS.map((seat): BySeat[number] => [seat, single(state, name + seat)]).filter(isGiven);

export function applyReadyFlags(state: Fields, mining: MiningModel, mic: MicModel): void {
  const selfReady = single(state, 'self_ready');
  const own: BySeat = selfReady === undefined ? [] : [[mic.selfMicNum, selfReady]];
  // For duplicate seats the last pair stays: a player row [2, false] and then ready_by_seat {"2":
  // 1} make seat 2 ready. Seat 0 stands for no known seat and is dropped.
  const flags = [
    ...ofPlayers(state, mic, 'ready', 'is_ready', 'ready_state'),
    ...ofMap(state, 'ready_by_seat'),
    ...ofNumbered(state, 'ready'),
    ...own,
  ].filter(([seat]) => seat > 0);
  // This comes before the early return, because a member without a seat can still have a
  // self_ready that has to reach the model.
  if (selfReady !== undefined) mining.setSelfReady(isReady(selfReady));
  // An empty list of players says that nobody is ready; no list says nothing.
  if (flags.length === 0 && !playerLists(state).some(Array.isArray)) return;
  const bySeat = Object.fromEntries(flags.map(([seat, value]) => [seat, isReady(value)]));
  mining.setReadyByMic(bySeat);
  // Without self_ready the member's flag follows from their seat; a seat that isn't a player's, or
  // that no source mentions, gives false.
  if (selfReady === undefined)
    mining.setSelfReady(PLAYER_SEATS.includes(mic.selfMicNum) && bySeat[mic.selfMicNum] === true);
}

/** A seat that the state doesn't mention keeps its pick. */
export function applyChoices(state: Fields, mining: MiningModel, mic: MicModel): void {
  // Rows without a pick are left out, or they would overwrite one. With choice_by_seat {"2": 3}
  // and choice2 "none", the text is no number, so seat 2 keeps 3.
  const choices = new Map([
    ...ofPlayers(state, mic, 'choice', 'mode', 'selected_mode').filter(isGiven),
    ...ofMap(state, 'choice_by_seat'),
    ...ofNumbered(state, 'choice').filter(([, value]) => Number.isFinite(toNumber(value, Number.NaN))),
  ]);
  for (const [seat, choice] of choices) mining.setMicChoice(seat, toNumber(choice));
}
