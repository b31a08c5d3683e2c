import {
  asRecord,
  type Fields,
  firstOf,
  ifPresent,
  isRecord,
  numberOf,
  optionalNumber,
  toId,
  toNumber,
  toWireId,
} from '#framework/core/helpers/record';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import { mapInviteListItem } from '#games/restaurant/mic/InviteFriend';
import { RestaurantAPI } from './RestaurantAPI';
import {
  actingMember,
  call,
  type ForFamily,
  type ForMember,
  givenId,
  type Id,
  memberOf,
  outcomeOnly,
  type Reply,
  realId,
  resultOf,
  withList,
} from './restaurantCall';

/** `addSeasoning` is refused so when the pot has its seasoning already. */
export const SEASONING_ALREADY_ADDED = 5550;

interface ForOrder extends ForMember {
  orderId: Id;
}

interface Invitation {
  memberId: Id;
  targetId: Id;
  orderId: Id;
  familyId: Id;
}

/** For these the server may say "ok" in its data, whatever its code. */
const lenientPost = { send: 'json', success: 'codeOrData' } as const;

const orderFields = (order: ForOrder) => ({
  member_id: actingMember(order),
  order_id: toWireId(order.orderId),
});

const invitationFields = (invitation: Invitation & { eventId?: Id }) => ({
  member_id: toWireId(invitation.memberId),
  target_id: toWireId(invitation.targetId),
  order_id: toWireId(invitation.orderId),
  event_id: toWireId(invitation.eventId),
  family_id: toWireId(invitation.familyId),
});

/** The order's new total; undefined where the server doesn't tell it. */
const totalOf = (data: Fields) => optionalNumber(data, 'current_amount', 'currentAmount');

/** Everything that happens to an order while it cooks, and at its end. */
export const RestaurantCookApi = {
  fetchRoomSeats: call({
    send: 'query',
    path: RestaurantAPI.COOK_ROOM_SEATS,
    tag: 'room_seats',
    fields: (room: ForMember & { roomId?: Id } = {}) => ({
      member_id: memberOf(room),
      room_id: givenId(room.roomId),
      family_id: givenId(room.roomId),
    }),
    read: (reply, [room]) => {
      // A record or a bare list, which some servers wrap twice.
      const data: unknown = reply.data.data ?? firstOf(reply.answer, 'data') ?? {};
      const result = resultOf(reply, { data });
      if (!result.ok) console.warn('[RestaurantCookApi] fetchRoomSeats fail', result.error, room);
      return result;
    },
  }),

  /** The panel of what `targetId` cooks, else of an order, else of the member's own. */
  fetchPanel: call({
    send: 'query',
    path: RestaurantAPI.COOK_PANEL,
    tag: 'panel',
    fields: (panel: ForMember & { targetId?: Id; orderId?: Id } = {}) => ({
      member_id: memberOf(panel),
      target_id: realId(panel.targetId),
      order_id: toId(panel.targetId) ? undefined : realId(panel.orderId),
    }),
    read: (reply) => resultOf<{ data: CookPanel }>(reply, { data: reply.data }),
  }),

  fetchInviteList: call({
    send: 'query',
    path: RestaurantAPI.COOK_INVITE_LIST,
    tag: 'invite_list',
    fields: (order: ForFamily & { orderId?: Id } = {}) => ({
      member_id: memberOf(order),
      order_id: realId(order.orderId),
      family_id: givenId(order.familyId),
    }),
    read: (reply) =>
      withList(
        reply,
        inviteRowsOf(reply).flatMap((row) => mapInviteListItem(row) ?? []),
      ),
  }),

  invite: call({
    ...lenientPost,
    path: RestaurantAPI.COOK_INVITE,
    tag: 'invite',
    fields: (invitation: Invitation) => invitationFields({ ...invitation, eventId: undefined }),
    read: outcomeOnly,
  }),

  rescueInvite: call({
    ...lenientPost,
    path: RestaurantAPI.COOK_RESCUE_INVITE,
    tag: 'rescue_invite',
    fields: (invitation: Invitation & { eventId: Id }) => invitationFields(invitation),
    read: outcomeOnly,
  }),

  burstDeliver: call({
    ...lenientPost,
    path: RestaurantAPI.COOK_BURST_DELIVER,
    tag: 'burst_deliver',
    fields: orderFields,
    read: (reply) => resultOf(reply, { extraAmount: numberOf(reply.data, 'extra_amount') }),
  }),

  recipeSell: call({
    ...lenientPost,
    path: RestaurantAPI.COOK_RECIPE_SELL,
    tag: 'recipe_sell',
    fields: orderFields,
    read: (reply) =>
      resultOf(reply, {
        extraAmount: numberOf(reply.data, 'extra_amount'),
        multiplier: numberOf(reply.data, 'multiplier', 3),
      }),
  }),

  /** Answers the server's event. Without one, the cook acts unasked, and `eventType` says how. */
  completeEvent: call({
    send: 'json',
    path: RestaurantAPI.COOK_EVENT,
    tag: 'event',
    fields: (event: ForOrder & { eventId?: Id; eventType?: Id }) => {
      const isAsked = toNumber(event.eventId) !== 0;
      return {
        ...orderFields(event),
        event_id: isAsked ? toWireId(event.eventId) : 0,
        event_type: isAsked ? undefined : ifPresent(event.eventType, toNumber),
      };
    },
    read: (reply) =>
      resultOf(reply, { currentAmount: totalOf(reply.data), delta: numberOf(reply.data, 'delta') }),
  }),

  addPlate: call({
    ...lenientPost,
    path: RestaurantAPI.COOK_PLATE,
    tag: 'plate',
    fields: (plate: ForOrder & { plateId: Id }) => ({
      ...orderFields(plate),
      plate_id: toWireId(plate.plateId),
    }),
    read: (reply) => {
      const gain = numberOf(reply.data, [
        'delta',
        'bonus_amount',
        'bonusAmount',
        'process_delta',
        'processDelta',
      ]);
      return resultOf(reply, { currentAmount: totalOf(reply.data), delta: Math.max(0, gain) });
    },
  }),

  addSeasoning: call({
    ...lenientPost,
    path: RestaurantAPI.COOK_SEASONING,
    tag: 'seasoning',
    fields: (seasoning: ForOrder & { seasoningId: Id }) => ({
      ...orderFields(seasoning),
      seasoning_id: toWireId(seasoning.seasoningId),
    }),
    read: outcomeOnly,
  }),

  addFish: call({
    send: 'json',
    path: RestaurantAPI.COOK_FISH,
    tag: 'fish',
    fields: (fish: ForOrder & { items: readonly { fish_id: Id; qty: number }[] }) => ({
      ...orderFields(fish),
      items: fish.items,
    }),
    read: (reply) => {
      const supply = firstOf(reply.data, 'fish_supply', 'fishSupply');
      const fishSupply: CookPanel['fish_supply'] = ifPresent(supply, asRecord);
      return resultOf(reply, {
        currentAmount: totalOf(reply.data),
        delta: numberOf(reply.data, 'delta'),
        fishSupply,
      });
    },
  }),

  completeRescue: call({
    send: 'json',
    path: RestaurantAPI.COOK_RESCUE,
    tag: 'rescue',
    fields: (rescue: ForOrder & { eventId: Id }) => ({
      ...orderFields(rescue),
      event_id: toWireId(rescue.eventId),
    }),
    read: (reply) =>
      resultOf(reply, {
        bonusAmount: numberOf(reply.data, ['bonus_amount', 'bonusAmount']),
        currentAmount: totalOf(reply.data),
      }),
  }),
};

function inviteRowsOf({ answer, data }: Reply): Fields[] {
  const rows = firstOf(data, 'list', 'friends', 'items', 'members', 'invite_list') ?? firstOf(answer, 'data');
  return Array.isArray(rows) ? rows.filter(isRecord) : [];
}
