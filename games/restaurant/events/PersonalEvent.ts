import { toNumber } from '#framework/core/helpers/record';
import { secondsUntil } from '#framework/core/serverClock';
import { expiryMs } from '#games/restaurant/core/expiryMs';

/** What a pot may ask of its cook. */
export type PersonalEventType = 'flip' | 'oil' | 'fire_down';

export interface PersonalEventState {
  type: PersonalEventType;
  remainSec: number;
  /** The order's current amount, of which the bonus is a percentage. */
  orderAmount: number;
  bonusPercent: number;
  /** Only the pot's own cook may act. */
  selfOnly: boolean;
  /** The viewer helps another cook. */
  assist?: boolean;
  /** The viewer asked for help and can only wait for it. */
  waitOnly?: boolean;
  eventId: string | number;
  /** The server's own words. */
  tips?: string;
}

/** How long a personal event lasts when the server gives no expiry time. */
export const PERSONAL_EVENT_TTL_SEC = 15;

const EVENTS = {
  flip: { title: '翻面', demoBonus: 2, hints: ['锅该翻面了！', '快点翻面～', '翻一下更香'] },
  oil: { title: '加油', demoBonus: 3, hints: ['加点油！', '油快干了', '冒烟了快加油'] },
  fire_down: { title: '关小火', demoBonus: 3, hints: ['火太大了！', '快关小火', '收火保味道'] },
};

const SERVER_NAMES = new Map<unknown, PersonalEventType>([
  [1, 'flip'],
  ['flip', 'flip'],
  [2, 'oil'],
  ['oil', 'oil'],
  ['fuel', 'oil'],
  [3, 'fire_down'],
  ['fire_down', 'fire_down'],
  ['fire', 'fire_down'],
]);

export function personalEventTypeFromServer(value: unknown): PersonalEventType | null {
  return SERVER_NAMES.get(value) ?? SERVER_NAMES.get(toNumber(value)) ?? null;
}

export function personalEventTypeToServer(type: PersonalEventType): number {
  return type === 'flip' ? 1 : type === 'oil' ? 2 : 3;
}

export function personalEventTitle(type: PersonalEventType): string {
  return EVENTS[type].title;
}

export function personalEventActionLabel(type: PersonalEventType, assist = false): string {
  return (assist ? '帮TA' : '点击') + EVENTS[type].title;
}

export function pickPersonalEventHint(type: PersonalEventType, seed = 0): string {
  const { hints } = EVENTS[type];
  return hints[Math.abs(seed) % hints.length]!;
}

/** The one rounding rule for all rewards of cook-time events. */
export function calcBonusAmount(amount: number, percent: number): number {
  return Math.max(0, Math.round((amount * percent) / 100));
}

export function remainSecFromExpireAt(expireAt: unknown, fallbackSec = PERSONAL_EVENT_TTL_SEC): number {
  const end = expiryMs(expireAt);
  return end === undefined ? fallbackSec : secondsUntil(end);
}

export function createDemoPersonalEvent(type: PersonalEventType, orderAmount = 1200): PersonalEventState {
  return {
    type,
    remainSec: PERSONAL_EVENT_TTL_SEC,
    orderAmount,
    bonusPercent: EVENTS[type].demoBonus,
    selfOnly: true,
    eventId: `demo-${type}-${Date.now()}`,
  };
}
