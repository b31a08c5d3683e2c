import { cookOf } from '#apps/host/server/restaurant/Cook';
import { BUG, COUPON, ENDINGS } from '#apps/host/server/restaurant/catalogue';
import { isCooking, liveBug, secondsLeft } from '#apps/host/server/restaurant/Order';
import { claimedOrders, orderOf, ordersIn, restaurantIn } from '#apps/host/server/restaurant/Restaurant';
import { ratingReport } from '#apps/host/server/restaurant/rating';
import { ALREADY_SEASONED, NO_FREE_STOVE } from '#apps/host/server/restaurant/refuse';
import type { Wish } from '#apps/host/server/restaurant/wishes';
import { familyOf } from '#apps/host/server/room/families';
import { roomsInUse, sitterOn } from '#apps/host/server/room/Room';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { inSight, readInSight } from '#apps/host/testing/inSight';
import { tell } from '#apps/host/testing/soak/acts';
import type { Pairs, SoakGame } from '#apps/host/testing/soak/SoakGame';
import { pointOf, reach } from '#apps/host/testing/soak/spots';
import { App } from '#framework/core/App';
import type { Fields } from '#framework/core/helpers/record';
import { pageStorage } from '#framework/core/pageStorage';
import { LayoutMode, SheetContentTab } from '#framework/room/layout/LayoutMode';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import { dataCenter } from '#games/restaurant/models';
import { FishToolbarView } from '#games/restaurant/orders/fish/FishToolbarView';
import {
  cookOn,
  GUIDE_DONE_KEY,
  kitchenOf,
  orderOn,
  revenueOn,
  skipWelcome,
  wakeEverybody,
} from './inTheKitchen';
import { profile } from './profile';

/** After this the others rest, or they would cook on through every long wait. */
const LIVELY_MS = 120_000;
/** Every other order on the board takes this long, so that a calm also finds pots that cook. */
const SLOW_ORDER_SECONDS = 1500;
const LONGEST_CALM_SECONDS = 600;
const TROUBLE_EVERY_MS = 6000;
/** More than the tallest and the widest window have room for. */
const MOST = { chatRows: 40, stripCells: 14 };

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
  atTheBench: [['cook'], ['stock', { count: 99 }]],
  helping: [...OF_OTHERS, ['stoves', { count: 13 }], ['stoves', { count: 16 }]],
  guest: [...OF_OTHERS.slice(0, 3), ['cook', { who }]],
  inCrisis: [['crisis'], ['review'], ['run_out'], ['stock', { count: 0 }], ['fish']],
};

/** The starts at the player's own station. */
const COOKS = ['cooking', 'atTheBench'];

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

/** Random taps seldom find a station in time, so the host opens it as its links do: the player's own, or one in need. */
function leadToPot(booted: BootedGame, start: string): void {
  const pots = claimedOrders(kitchenOf(booted)).filter(isCooking);
  const inNeed = pots.find((pot) => pot.cook !== booted.player && (liveBug(pot) || pot.event?.isRescue));
  if (start === 'atTheBench') openOverlay(booted);
  if (App.instance.uiManager.getStackDepth() > 1) return;
  if (COOKS.includes(start) && pots.some(({ cook }) => cook === booted.player))
    tell(booted, /^Open the station$/);
  if (start === 'helping' && inNeed) {
    const data = { action: 'cook_station_if_cooking', targetMemberId: inNeed.cook.member_id };
    booted.host.tell({ type: 'qz_restaurant_hub_action', data });
  }
}

/** Among all that the station offers, the way to a plate, a seasoning or a rare fish is found too seldom. */
function openOverlay({ game, server }: BootedGame): void {
  const tool = inSight(['Plates', 'Seasoning', 'RareFish'][Math.floor(server.random() * 3)]!);
  const spot = tool && reach(tool);
  const at = spot && pointOf(spot);
  if (!at || game.input.touchCount > 0) return;
  game.input.press(0, at.x, at.y);
  game.input.release(0, at.x, at.y);
}

const stopsOf = new WeakMap<BootedGame, (() => void)[]>();

function quieten(booted: BootedGame): void {
  for (const stop of stopsOf.get(booted) ?? []) stop();
  for (const id of [ROOM_IDS.restaurant, ROOM_IDS.rivalRestaurant]) {
    const kitchen = kitchenOf(booted, id);
    kitchen.areEventsOn = kitchen.room.areCompanionsAwake = false;
  }
}

export const soak: SoakGame = {
  profile,
  refusals: [5500, NO_FREE_STOVE, ALREADY_SEASONED],
  starts: {
    // The page's storage outlasts a run.
    newcomer: () => pageStorage().removeItem(GUIDE_DONE_KEY),
    cooking: skipWelcome,
    atTheBench: skipWelcome,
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
    const trouble = async () => {
      await tryWish(booted, ...troubles[Math.floor(server.random() * troubles.length)]!);
      leadToPot(booted, start);
    };
    const stops = [server.every(TROUBLE_EVERY_MS, trouble), server.after(LIVELY_MS, () => quieten(booted))];
    stopsOf.set(booted, stops);
    if (COOKS.includes(start) && !orderOn(booted)) await tryWish(booted, 'cook');
    leadToPot(booted, start);
  },
  goals: [
    'orders/claim',
    'orders/put_back',
    'orders/delete',
    'cooking/event',
    // Seasonings go through the same overlay, but twenty seeds don't always get to one.
    'cooking/plate',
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
    'qz_restaurant/hall_rewards',
  ],
  situation: () => {
    const { layout, restaurant } = dataCenter();
    // The station is part of the main screen, and its buttons serve only the cook.
    const station = currentCookStation();
    const states = [readInSight('BtnCook')[0], station?.order.isOwn, station?.hasOrder];
    // The chip that is already chosen does nothing.
    const filter = inSight('FishToolbar')?.getComponent(FishToolbarView)?.filter;
    return [restaurant.roomId, layout.layoutMode, layout.contentTab, filter, ...states].join();
  },
  // The chat's rows and the strip's cells, whose listeners these are, come from pools.
  // The pins of the bag's search bar and sort menu listen from their first showing on.
  fillsUp:
    /ChatPanel\/List\/Content|MicStrip\/clip\/content|"(cook:event-tip|mic:release)-changed"|"resized".*FishToolbar$/,
  tidy({ game }) {
    currentCookStation()?.closeSelf();
    const { layout } = dataCenter();
    layout.setContentTab(SheetContentTab.Family);
    layout.setLayoutMode(LayoutMode.Mini);
    return game.play(1);
  },
  mayDiffer: [
    // A new game takes the speaker to be on.
    /BtnSpeaker/,
    // `rest` takes the packet away without a word to the game.
    /RedPacketEntry/,
    // `rest` finishes orders, and only a push tells that their stoves get free.
    /MicReleaseBubble/,
    // Counted on entering the room.
    /BtnOrder\/Label/,
    // What was said since the chat was last open.
    /MsgCountBadge/,
    // Here, whoever leaves the mic becomes the last of the audience.
    /OnlineAudienceEntry.*Avatar/,
  ],
  // The room's pushes bear no version.
  keepsOrder: () => true,
  async rest(booted) {
    quieten(booted);
    // The ring's reports would pass for a button's answer.
    cookOn(booted).packetSince = undefined;
    // What is still on its way belongs to the visit that may have ended.
    await booted.game.play(40);
    await comeBack(booted);
    // Else its settlement could open in the middle of the checks.
    for (const order of claimedOrders(kitchenOf(booted)))
      if (isCooking(order) && secondsLeft(order) < LONGEST_CALM_SECONDS)
        await tryWish(booted, 'finish', { who: order.cook.member_id });
  },
  timelines({ server }) {
    const { restaurant, cookSeatRoom } = dataCenter();
    const room = [...roomsInUse(server).values()].find(({ plan }) => plan.id === restaurant.roomId);
    if (!room) return {};
    // `kitchenOf` would let the pots cook on.
    const orders = claimedOrders(restaurantIn(room));
    // A refresh of the session empties the model: then even the free stoves are missing.
    const isEmptied = cookSeatRoom.seats.length === 0;
    const pairs: Pairs = {};
    for (const seat of room.seats) {
      if (!seat.cookType) continue;
      const shown = isEmptied ? undefined : cookSeatRoom.getByMic(seat.number)?.orderId || 'none';
      const cook = sitterOn(room, seat)?.person;
      const order = cook && orders.find((one) => one.cook === cook);
      pairs[`stove ${seat.number} of ${room.plan.id}`] = [shown, `${order?.id ?? 'none'}`];
    }
    return pairs;
  },
  async compare(booted) {
    const kitchen = kitchenOf(booted);
    const { mic, cookSeatRoom, cookEvent } = dataCenter();
    const { seats } = kitchen.room;
    // A stove also shows the order that waits on it because it is of another kind.
    const pots = seats.flatMap((seat) => {
      const order = seat.cookType && orderOf(kitchen, sitterOn(kitchen.room, seat)?.person);
      return order ? { seat, order } : [];
    });
    return {
      ...compareFloat(booted),
      ...countPools(),
      'screen: plaque': [PlaqueRevenueView.instance?.revenue, revenueOn(booted)],
      'screen: stars': [shell().views.ratingEntry.getScore(), ratingReport(kitchen, booted.player).star],
      'model: seats': [
        seats.map(({ number }) => mic.seats.find(({ micNum }) => micNum === number)?.uid ?? ''),
        seats.map((seat) => sitterOn(kitchen.room, seat)?.person.uid ?? ''),
      ],
      'model: pots': [
        cookSeatRoom.seats.flatMap(({ micNum, orderId }) => (orderId ? `${micNum} ${orderId}` : [])).sort(),
        pots.map(({ seat, order }) => `${seat.number} ${order.id}`).sort(),
      ],
      'model: tips': [
        cookEvent.tips.map(({ eventId }) => Number(eventId)).sort(),
        pots.flatMap(({ order }) => (liveBug(order) ?? order.event)?.id ?? []).sort(),
      ],
      ...(await compareBag(booted)),
    };
  },
};

function compareFloat(booted: BootedGame): Pairs {
  const order = orderOn(booted);
  const [caption, amount, time = ''] = readInSight('BtnCook');
  if (!order?.stove) return { 'screen: float says that it cooks': [caption === '烹饪中', false] };
  // The amount gives way to an open overlay, as does the clock.
  if (currentCookStation()?.bench.view?.activeOverlayKind) return {};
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

const shell = () => App.instance.uiManager.getUI('RestaurantShellUI')!.room!;

function countPools(): Pairs {
  const { sheet, micStrip } = shell().views;
  const rows = sheet.chatPanel.node.child('List/Content')!.children.length;
  const cells = micStrip.node.child('clip/content')!.children.length;
  return {
    'screen: chat rows beyond need': [Math.max(0, rows - MOST.chatRows), 0],
    'screen: strip cells beyond need': [Math.max(0, cells - MOST.stripCells), 0],
  };
}

/** The bag is as of its opening, so it is opened anew, with whatever filter the player has left on. */
async function compareBag(booted: BootedGame): Promise<Pairs> {
  const { layout } = dataCenter();
  const { layoutMode, contentTab } = layout;
  if (!shell().isOwnFamily) return {};
  layout.setContentTab(SheetContentTab.Family);
  const bag = new Map(cookOn(booted).bag);
  tell(booted, /^Open the fish bag$/);
  await booted.game.play(0.5);
  const shown = shell().views.sheet.fishPanel.grid.data;
  layout.setContentTab(contentTab);
  layout.setLayoutMode(layoutMode);
  await booted.game.play(0.5);
  // A pot may have taken its next fish meanwhile.
  const isRight = (id: number, stock: number) =>
    [bag, cookOn(booted).bag].some((one) => one.get(id) === stock);
  return {
    'screen: fish with a wrong stock': [shown.filter(({ id, stock }) => !isRight(Number(id), stock)), []],
  };
}
