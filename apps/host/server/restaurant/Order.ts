import type { Person } from '#apps/host/server/people';
import type { Seat } from '#apps/host/server/room/Room';
import type { Fields } from '#framework/core/helpers/record';
import type { PersonalEventType } from '#games/restaurant/events/PersonalEvent';
import type { CookType, Plate, RareFish, Seasoning, TableFish } from './catalogue';

export const MAX_PUT_BACKS = 2;

/** Something that a pot needs done: by its cook, or in a rescue by anybody else. */
export interface PotEvent {
  id: number;
  type: PersonalEventType;
  isRescue: boolean;
  since: number;
  expireAt: number;
}

export interface Bug {
  id: number;
  attacker: Person;
  victim: Person;
  catchers: Person[];
  state: 'active' | 'done' | 'expired';
  since: number;
  expireAt: number;
  /** The card in the chat's history, which is kept up to date. */
  card: Fields;
}

/** A friend on the mic, who shortens the order. */
export interface Helper {
  person: Person;
  relation: 'cp' | 'friend';
  seconds: number;
}

export interface Order {
  id: number;
  cookType: CookType;
  fish: TableFish;
  count: number;
  seconds: number;
  isMystery: boolean;
  baseAmount: number;
  /** The base amount with all that was added; losses come off only when it is settled. */
  amount: number;
  /** When it came onto the board, or came back. */
  offeredAt: number;
  putBacks: number;

  cook?: Person;
  /** The stove that it cooks on. Without one, a claimed order is paused. */
  stove?: Seat;
  cookedMs: number;
  /** Fish that have gone into the pot. */
  fishIn: number;
  isOutOfFish: boolean;
  helpers: Helper[];
  invited: Set<Person>;

  plate?: Plate;
  seasoning?: Seasoning;
  rareFish: RareFish[];
  event?: PotEvent;
  /** The `cookedMs` at which the next event is due. */
  nextEventMs: number;
  /** An order gets one at most, and keeps it for the settlement. */
  bug?: Bug;
  wasMuted: boolean;
  /** Who answered its calls for help. */
  rescuers: Person[];
  /** How much each has added to the amount. */
  gains: { plate: number; rareFish: number; help: number };
}

export type ClaimedOrder = Order & { cook: Person };

export const isClaimed = (order?: Order): order is ClaimedOrder => order?.cook !== undefined;

export const isCooking = (order: Order) => order.stove !== undefined && !order.isOutOfFish;

export const liveBug = ({ bug }: Order) => (bug?.state === 'active' ? bug : undefined);

export const savedSeconds = (order: Order) => order.helpers.reduce((sum, { seconds }) => sum + seconds, 0);

/** How long it cooks in all, with the help that it has now. */
export const spanMs = (order: Order) => (order.seconds - savedSeconds(order)) * 1000;

/** Never 0, which tells the client that the fish ran out. */
export const secondsLeft = (order: Order) => Math.max(1, Math.ceil((spanMs(order) - order.cookedMs) / 1000));

export const countOf = (order: Order, fish: RareFish) => order.rareFish.filter((one) => one === fish).length;
