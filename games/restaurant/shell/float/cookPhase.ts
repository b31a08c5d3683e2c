export type FloatCookPhase = 'join' | 'visitJoin' | 'switchSeat' | 'chatting' | 'cooking' | 'noOrder';

/** Where the viewer is, as far as it decides what the cook button is for. */
export interface CookContext {
  isOwnFamily: boolean;
  onMic: boolean;
  /** On a stove of the kind that the order needs. */
  onCookSeat: boolean;
  hasOrder: boolean;
}

/** What the badge over the cook button shows. */
export interface CookingMeta {
  revenue: number;
  /** Shown as it is while paused. */
  remainSec: number;
  /** When the countdown ends; without it, `remainSec` from now. */
  remainEndAtMs?: number;
  paused?: boolean;
  /** The order waits for fish, which is a pause too. */
  stockEmpty?: boolean;
}

export type FloatCookContext = Partial<CookContext & CookingMeta>;

/** Never "noOrder", which only the developer's panel asks for. */
export function resolveCookBtnPhase(context: FloatCookContext): FloatCookPhase {
  if (context.isOwnFamily === false) return context.onMic ? 'chatting' : 'visitJoin';
  if (!context.onMic) return 'join';
  return context.onCookSeat && context.hasOrder ? 'cooking' : 'switchSeat';
}
