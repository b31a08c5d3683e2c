/*
 * Lets a cook invite others, either to a seat or to a rescue on the cook's pot. Both ways end in
 * `send`, which notes the guest on the order and then splits: for a guest played by the server it
 * plans an acceptance, for anyone else it pushes a message to their host. The notes in
 * `order.invited` come back in the invite list.
 */
import { findPerson, type Person, people } from '#apps/host/server/people';
import { tryAs, unlessRefused } from '#apps/host/server/room/companions';
import { findMember } from '#apps/host/server/room/Room';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { INVITATION_PUSH } from './hostPushes';
import type { ClaimedOrder } from './Order';
import { orderOf, type Restaurant } from './Restaurant';
import { refuse } from './refuse';
import { bringIn, helpOut, isPlayedByServer } from './relatives';
import { relationBetween } from './stoves';

/** A companion accepts after this time, even one who is resting. */
const ACCEPT_MS = 3000;

export function inviteList(restaurant: Restaurant, person: Person): Fields {
  const { room, family } = restaurant;
  // Relatives from the other family count as friends too, so the list is wider than the own
  // family.
  const friends = people.filter(
    (other) => other !== person && (family.roles.has(other) || relationBetween(person, other)),
  );
  const list = friends.map((friend) => ({
    member_id: friend.member_id,
    nickname: friend.nickname,
    avatar_url: friend.avatar,
    relation: relationBetween(person, friend) ?? 'partner',
    online: findMember(room, friend) !== undefined,
    invited: orderOf(restaurant, person)?.invited.has(friend) ?? false,
  }));
  return { list };
}

/** Has a person's host announce an invitation. */
export function deliverInvitation({ world, room }: Restaurant, from: Person, to: Person, isRescue: boolean) {
  const push = {
    msgType: INVITATION_PUSH,
    belong_room_id: room.plan.id,
    member_id: from.member_id,
    isRescue,
  };
  world.push(to, push, room.plan.game);
}

function send(restaurant: Restaurant, order: ClaimedOrder, targetId: unknown, rescueId?: number): Fields {
  const { room, world } = restaurant;
  const guest = findPerson(targetId);
  if (!guest || guest === order.cook) refuse('找不到这位好友');
  order.invited.add(guest);
  // Runs three seconds later, so it checks everything again: the guest may no longer be played by
  // the server, may have a seat already, or the rescue may be over. The event's id is compared
  // because another event could be on the pot by then.
  const accept = () => {
    if (!isPlayedByServer(restaurant, guest)) return;
    bringIn(restaurant, guest);
    if (!findMember(room, guest)?.seat)
      tryAs(room, guest, '/v1/room_intimate/mic_apply', { mic_cook_type: MicCookType.Hang });
    if (rescueId && order.event?.id === rescueId) unlessRefused(() => helpOut(restaurant, guest, order));
  };
  if (isPlayedByServer(restaurant, guest)) world.after(ACCEPT_MS, accept);
  else deliverInvitation(restaurant, order.cook, guest, rescueId !== undefined);
  return { ok: true };
}

export const inviteToMic = (restaurant: Restaurant, order: ClaimedOrder, body: Fields) =>
  send(restaurant, order, body.target_id);

export function inviteToRescue(restaurant: Restaurant, order: ClaimedOrder, body: Fields): Fields {
  const { event } = order;
  // An id that isn't the current event's is refused, so a card left over from an earlier rescue
  // can't invite anybody to the present one.
  if (!event?.isRescue || event.id !== toNumber(body.event_id)) refuse('求助已结束');
  return send(restaurant, order, body.target_id, event.id);
}
