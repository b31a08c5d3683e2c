import {
  bugFeastLossPercent,
  type SettleCallbacks,
  type SettleDetailRow,
  type SettleOutcome,
  type SettlePopupData,
  type SettleRarity,
  settleCtaText,
} from '#games/restaurant/orders/OrderSettle';

interface DemoSettleOptions extends SettleCallbacks {
  baseAmount?: number;
  muteDiscount?: boolean;
  crisisDiscount?: boolean;
  /** 0 to 3 when the order had bugs. */
  bugCatchCount?: number;
  rarity?: SettleRarity;
  heartCount?: number;
}

/** The order in which the demo shows the outcomes. */
export const DEMO_SETTLE_CYCLE: readonly SettleOutcome[] = [
  'normal',
  'premium_recipe',
  'burst_queue',
  'hospital',
];

const RECIPE_ROWS: Record<SettleOutcome, SettleDetailRow[]> = {
  normal: [],
  premium_recipe: [row('极品配方', '订单金额x3', 'good', '神秘调料，成就传世美味！', 'recipe')],
  burst_queue: [row('有客人排队加单', '再交付10条鱼', 'good', '立即交付可解锁额外营业额', 'recipe')],
  hospital: [row('黑暗料理', '本单免单', 'bad', '这味道...客人吃完进医院了...', 'hospital')],
};

/** A made-up settlement; also what the settle popup shows when it is opened without data. */
export function createDemoSettle(outcome: SettleOutcome, options: DemoSettleOptions = {}): SettlePopupData {
  const premium = outcome === 'premium_recipe';
  const losses = lossesOf(options);
  const amount = losses.reduce(
    (left, { percent }) => Math.round((left * (100 - percent)) / 100),
    options.baseAmount ?? 1200,
  );
  return {
    outcome,
    finalAmount: outcome === 'hospital' ? 0 : amount,
    rarity: options.rarity ?? (premium ? 'premium' : 'normal'),
    heartCount: options.heartCount ?? (premium ? 3 : 1),
    details: [...RECIPE_ROWS[outcome], ...losses.map((loss) => loss.row)],
    ctaText: settleCtaText(outcome),
    onCta: options.onCta,
    onClose: options.onClose,
  };
}

function lossesOf({ muteDiscount, crisisDiscount, bugCatchCount }: DemoSettleOptions) {
  const losses: { percent: number; row: SettleDetailRow }[] = [];
  const unhappy = '客人不太满意，下次要更用心哦';
  if (muteDiscount) {
    losses.push({
      percent: 20,
      row: row('闭麦打折', '-20%', 'bad', '烹饪期间闭麦，顾客耐心下降', 'timeout'),
    });
  }
  if (crisisDiscount) {
    losses.push({ percent: 50, row: row('家族差评危机', '营业额-50%', 'bad', unhappy, 'rating') });
  }
  if (bugCatchCount !== undefined) {
    const percent = bugFeastLossPercent(bugCatchCount);
    const bugs =
      percent > 0
        ? row('虫子大吃特吃', `营业额-${percent}%`, 'bad', unhappy, 'bug')
        : row('驱虫成功', '无损', 'good', '大家齐心协力，虫虫退散！', 'cleared');
    losses.push({ percent, row: bugs });
  }
  return losses;
}

function row(
  label: string,
  value: string,
  tone: SettleDetailRow['tone'],
  sub: string,
  icon: SettleDetailRow['icon'],
): SettleDetailRow {
  return { label, value, tone, sub, icon };
}
