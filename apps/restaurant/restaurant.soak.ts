import { cookOf } from '#apps/host/server/restaurant/Cook';
import { BUG, COUPON, ENDINGS } from '#apps/host/server/restaurant/catalogue';
import { isCooking, liveBug, secondsLeft } from '#apps/host/server/restaurant/Order';
import { claimedOrders, ordersIn } from '#apps/host/server/restaurant/Restaurant';
import { ratingReport } from '#apps/host/server/restaurant/rating';
import { ALREADY_SEASONED, NO_FREE_STOVE } from '#apps/host/server/restaurant/refuse';
import type { Wish } from '#apps/host/server/restaurant/wishes';
import { familyOf } from '#apps/host/server/room/families';
import { sitterOn } from '#apps/host/server/room/Room';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { inSight, readInSight } from '#apps/host/testing/inSight';
import { tell } from '#apps/host/testing/soak/acts';
import type { Pairs, SoakGame } from '#apps/host/testing/soak/SoakGame';
import type { Fields } from '#framework/core/helpers/record';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import { dataCenter } from '#games/restaurant/models';
import { RatingEntryView } from '#games/restaurant/rivals/rating/RatingEntryView';
import { kitchenOf, orderOn, revenueOn, skipWelcome, wakeEverybody } from './inTheKitchen';
import { profile } from './profile';

/** After this the others rest, or they would cook on through every long wait. */
const LIVELY_MS = 120_000;
/** Every other order on the board takes this long, so that a calm also finds pots that cook. */
const SLOW_ORDER_SECONDS = 1500;
const LONGEST_CALM_SECONDS = 600;
const TROUBLE_EVERY_MS = 6000;

type Trouble = [Wish, Fields?];
const who = 'relative';
const OF_OTHERS: Trouble[] = [
  ['cook', { who }],
  ['event', { who, kind: 'rescue' }],
  ['bug', { who }],
  ['finish', { who }],
  ['invite'],
  ['invite', { rescue: true }],
];
const OF_OWN_POT: Trouble[] = [
  ...['flip', 'oil', 'fire_down', 'rescue'].map((kind): Trouble => ['event', { kind }]),
  ...ENDINGS.map((ending): Trouble => ['finish', { ending }]),
  ['bug'],
  ['run_out'],
];

/** What befalls the room while a round is played, by its start. The rules alone are too slow for sixty steps. */
const TROUBLES: Record<string, Trouble[]> = {
  newcomer: [['red_packet'], ['cook', { who }]],
  cooking: [...OF_OWN_POT, ['fish'], ['cook'], ['cook']],
  helping: [...OF_OTHERS, ['stoves', { count: 13 }], ['stoves', { count: 16 }]],
  guest: [...OF_OTHERS.slice(0, 3), ['cook', { who }]],
  inCrisis: [['crisis'], ['review'], ['run_out'], ['stock', { count: 0 }], ['fish']],
};

/** A wish that doesn't fit the moment is refused, which does no harm. */
const tryWish = ({ host }: BootedGame, ...[name, body]: Trouble) =>
  host.room.call(`/stand-in/restaurant/${name}`, body);

function roomOfStart({ player }: BootedGame, start: string): number {
  const home = familyOf(player).id;
  const other = home === ROOM_IDS.restaurant ? ROOM_IDS.rivalRestaurant : ROOM_IDS.restaurant;
  return start === 'guest' ? other : home;
}

/** The random player also hides the game and hears that the room was left, and a join may have been lost. */
async function comeBack(booted: BootedGame, roomId = booted.host.room.id): Promise<void> {
  const { host, game } = booted;
  const isThere = host.room.me && host.room.id === roomId && dataCenter().restaurant.roomId === roomId;
  if (!isThere) await host.room.enter(roomId);
  tell(booted, / shown$/);
  await game.play(2);
}

const stirred = new WeakMap<BootedGame, () => void>();

function quieten(booted: BootedGame): void {
  stirred.get(booted)?.();
  for (const id of [ROOM_IDS.restaurant, ROOM_IDS.rivalRestaurant]) {
    const kitchen = kitchenOf(booted, id);
    kitchen.areEventsOn = kitchen.room.areCompanionsAwake = false;
  }
}

export const soak: SoakGame = {
  profile,
  refusals: [5500, NO_FREE_STOVE, ALREADY_SEASONED],
  starts: {
    newcomer() {},
    cooking: skipWelcome,
    helping: skipWelcome,
    guest: skipWelcome,
    inCrisis(standIn) {
      skipWelcome(standIn);
      for (const { id } of [BUG, COUPON]) cookOf(standIn.server, standIn.player).bag.set(id, 2);
    },
  },
  async stir(booted, start) {
    const { server, game } = booted;
    await game.play(1);
    await comeBack(booted, roomOfStart(booted, start));
    for (const order of ordersIn(kitchenOf(booted)))
      if (!order.cook && order.id % 2 === 0) order.seconds = SLOW_ORDER_SECONDS;
    wakeEverybody(booted);
    const troubles = TROUBLES[start]!;
    const trouble = () => void tryWish(booted, ...troubles[Math.floor(server.random() * troubles.length)]!);
    const stops = [server.every(TROUBLE_EVERY_MS, trouble), server.after(LIVELY_MS, () => quieten(booted))];
    stirred.set(booted, () => stops.map((stop) => stop()));
    if (start === 'cooking' && !orderOn(booted)) await tryWish(booted, 'cook');
    if (start === 'cooking') tell(booted, /^Open the station$/);
  },
  goals: [
    'orders/claim',
    'orders/put_back',
    'orders/delete',
    'cooking/event',
    'cooking/plate',
    'cooking/seasoning',
    'cooking/fish',
    'cooking/rescue',
    'cooking/invite',
    'cooking/recipe_sell',
    'cooking/burst_deliver',
    'pvp/put_bug',
    'pvp/catch_bug',
    'pvp/bad_review',
    'pvp/revenge_options',
    'pvp/clear_crisis',
    'v1/goods_exchange',
  ],
  situation: () => {
    const { layout, restaurant } = dataCenter();
    return [restaurant.roomId, layout.layoutMode, layout.contentTab, readInSight('BtnCook')[0]].join();
  },
  fillsUp: /ChatPanel\/List\/Content/,
  // The room's pushes bear no version.
  keepsOrder: () => true,
  async rest(booted) {
    quieten(booted);
    // What is still on its way belongs to the visit that may have ended.
    await booted.game.play(40);
    await comeBack(booted);
    // Else its settlement could open in the middle of the checks.
    for (const order of claimedOrders(kitchenOf(booted)))
      if (isCooking(order) && secondsLeft(order) < LONGEST_CALM_SECONDS)
        await tryWish(booted, 'finish', { who: order.cook.member_id });
  },
  async compare(booted) {
    const kitchen = kitchenOf(booted);
    const { mic, cookSeatRoom, cookEvent } = dataCenter();
    const { seats } = kitchen.room;
    const pots = claimedOrders(kitchen).filter(({ stove }) => stove);
    return {
      ...compareFloat(booted),
      'screen: plaque': [PlaqueRevenueView.instance?.revenue, revenueOn(booted)],
      'screen: stars': [
        inSight('RatingEntry')?.getComponent(RatingEntryView)?.getScore(),
        ratingReport(kitchen, booted.player).star,
      ].map((stars, _, [shown]) => shown === undefined || stars) as Pairs[string],
      'model: seats': [
        seats.map(({ number }) => mic.seats.find(({ micNum, uid }) => micNum === number && uid)?.name ?? ''),
        seats.map((seat) => sitterOn(kitchen.room, seat)?.person.nickname ?? ''),
      ],
      'model: pots': [
        cookSeatRoom.seats.flatMap(({ micNum, orderId }) => (orderId ? `${micNum} ${orderId}` : [])).sort(),
        pots.map(({ stove, id }) => `${stove?.number} ${id}`).sort(),
      ],
      'model: tips': [
        cookEvent.tips.map(({ eventId }) => Number(eventId)).sort(),
        pots.flatMap((order) => (liveBug(order) ?? order.event)?.id ?? []).sort(),
      ],
    };
  },
};

function compareFloat(booted: BootedGame): Pairs {
  const order = orderOn(booted);
  const [caption, amount, time = ''] = readInSight('BtnCook');
  if (!order?.stove) return { 'screen: float says that it cooks': [caption === '烹饪中', false] };
  const [minutes = 0, seconds = 0] = time.split(':').map(Number);
  // Both round up, at different moments.
  const isOnTime = Math.abs(60 * minutes + seconds - secondsLeft(order)) <= 2;
  return {
    'screen: float amount': [amount, `${order.amount}元`],
    'screen: float clock': [
      isOnTime ? 'on time' : time,
      order.isOutOfFish ? '暂停中' : isOnTime ? 'on time' : secondsLeft(order),
    ],
  };
}
