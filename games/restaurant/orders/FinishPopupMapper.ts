import { isRecord, listOf, numberOf, textOf, toCount, toNumber } from '#framework/core/helpers/record';
import {
  type SettleCallbacks,
  type SettleDetailRow,
  type SettleOutcome,
  type SettlePopupData,
  type SettleRarity,
  settleCtaText,
} from '#games/restaurant/orders/OrderSettle';

/** What the server says about a finished order. Any field may be missing, and numbers may come as text. */
export interface FinishPopupPayload {
  final_amount?: number | string;
  /** 1 to 3. */
  grade?: number | string;
  /** 0 none, 1 burst queue, 2 dark cuisine, 3 premium recipe. */
  seasoning_result?: number | string;
  /** The extra fish that a burst queue asks for. */
  burst_fish?: { qty?: number | string };
  /** The extra fish can still be delivered. */
  burst_pending?: boolean | number;
  event_items?: FinishEventItem[];
}

export interface FinishEventItem {
  type?: string;
  title?: string;
  badge_text?: string;
  description?: string;
}

const OUTCOMES: readonly SettleOutcome[] = ['normal', 'burst_queue', 'hospital', 'premium_recipe'];
const RARITIES: readonly SettleRarity[] = ['normal', 'normal', 'premium', 'immortal'];

const EVENT_LOOKS = new Map<string, Pick<SettleDetailRow, 'icon' | 'tone'>>([
  ['premium', { icon: 'recipe', tone: 'good' }],
  ['burst', { icon: 'recipe', tone: 'good' }],
  ['dark', { icon: 'hospital', tone: 'bad' }],
  ['bug_penalty', { icon: 'bug', tone: 'bad' }],
  ['bug_cleared', { icon: 'cleared', tone: 'good' }],
  ['mute_discount', { icon: 'timeout', tone: 'bad' }],
  ['crisis_discount', { icon: 'rating', tone: 'bad' }],
  ['none', { icon: 'cleared', tone: 'good' }],
]);

/** Undefined when the push carried no finish record: then there is nothing to settle. */
export function mapFinishPopupToSettleData(
  payload: FinishPopupPayload | null | undefined,
  { onCta, onClose }: SettleCallbacks = {},
): SettlePopupData | undefined {
  if (!isRecord(payload)) return undefined;
  const outcome = OUTCOMES[toNumber(payload.seasoning_result)] ?? 'normal';
  const rarity = RARITIES[toNumber(payload.grade)] ?? 'normal';
  return {
    outcome,
    finalAmount: toCount(payload.final_amount),
    rarity,
    heartCount: outcome === 'premium_recipe' || rarity === 'immortal' ? 3 : rarity === 'premium' ? 2 : 1,
    details: listOf(payload, 'event_items').flatMap(detailRow),
    ctaText: settleCtaText(outcome, { fishQty: numberOf(payload.burst_fish, 'qty') || undefined }),
    onCta,
    onClose,
  };
}

function detailRow(item: unknown): SettleDetailRow[] {
  const label = textOf(item, 'title');
  if (!label) return [];
  return [
    {
      label,
      value: textOf(item, 'badge_text'),
      sub: textOf(item, 'description') || undefined,
      ...(EVENT_LOOKS.get(textOf(item, 'type')) ?? { icon: 'recipe', tone: 'neutral' }),
    },
  ];
}
