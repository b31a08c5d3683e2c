import { toCount } from '#framework/core/helpers/record';

export type SettleOutcome =
  | 'normal'
  /** The seasoning made a premium recipe: the order sells again at a multiple of its amount. */
  | 'premium_recipe'
  /** Guests queue for more: delivering extra fish brings extra revenue. */
  | 'burst_queue'
  /** Dark cuisine: the guest ended in hospital and the order is free. */
  | 'hospital';

export type SettleRarity = 'normal' | 'premium' | 'immortal';
export type SettleTone = 'good' | 'bad' | 'neutral';
export type SettleEventIcon = 'recipe' | 'hospital' | 'bug' | 'cleared' | 'timeout' | 'rating';

/** One thing that happened to the order. */
export interface SettleDetailRow {
  label: string;
  /** The badge at the right; "" for none. */
  value: string;
  tone: SettleTone;
  sub?: string;
  icon: SettleEventIcon;
}

export interface SettleCallbacks {
  /** Run by the settle button; false keeps the popup open. */
  onCta?: () => unknown;
  onClose?: () => void;
}

export interface SettlePopupData extends SettleCallbacks {
  outcome: SettleOutcome;
  finalAmount: number;
  rarity: SettleRarity;
  /** Lit hearts, of three. */
  heartCount?: number;
  details: SettleDetailRow[];
  ctaText: string;
}

export function isRecipeSettleOutcome(outcome: SettleOutcome): boolean {
  return outcome !== 'normal';
}

export function settleCtaText(
  outcome: SettleOutcome,
  { multiplier = 3, fishQty = 10 }: { multiplier?: number; fishQty?: number } = {},
): string {
  switch (outcome) {
    case 'premium_recipe':
      return `立即交付（x${Math.max(1, toCount(multiplier))}）`;
    case 'burst_queue':
      return `立即交付（+${Math.max(1, toCount(fishQty))}条鱼）`;
    case 'hospital':
      return '含泪收下';
    default:
      return '开心收下';
  }
}

/** What bugs cost an order, in percent of its amount, when 0 to 3 of them were caught. */
export function bugFeastLossPercent(bugsCaught: number): number {
  return 30 - 10 * bugsCaught;
}
