import { toCount } from '#framework/core/helpers/record';
import { colorRun } from '#framework/core/helpers/richText';
import { calcBonusAmount } from '#games/restaurant/events/PersonalEvent';
import { bugFeastLossPercent } from '#games/restaurant/orders/OrderSettle';

/** The victim cooks the pot that a rival family put a bug into; everyone else can catch it. */
export type BugCatchRole = 'victim' | 'helper';

export interface BugCatchState {
  role: BugCatchRole;
  phase: 'tip' | 'success' | 'victim_result';
  /** 0 to `BUG_CATCH_MAX`. */
  catchCount: number;
  remainSec: number;
  /** The victim's order. */
  orderAmount: number;
  /** What a helper gains, in percent of the order's amount. */
  rewardPercent: number;
  victimName?: string;
  victimAvatarUrl?: string;
  attackerFamilyName?: string;
  attackerNickname?: string;
  attackerAvatarUrl?: string;
  attackerMemberId?: string;
  attackerFamilyId?: string;
  /** The viewer has caught this bug already. */
  selfCaught: boolean;
  eventId?: string | number;
}

/** How a bug ended for the victim's order. */
export interface BugCatchEnd {
  catchCount: number;
  lossPercent: number;
  lossAmount: number;
  eventId?: string | number;
}

/** How long a bug stays when the server gives no expiry time. */
export const BUG_CATCH_TTL_SEC = 120;
export const BUG_CATCH_REWARD_PERCENT = 3;
/** Catches that clear a bug. */
export const BUG_CATCH_MAX = 3;

export function bugCatchCanTap({ role, phase, selfCaught, catchCount, remainSec }: BugCatchState): boolean {
  return role === 'helper' && phase === 'tip' && !selfCaught && catchCount < BUG_CATCH_MAX && remainSec > 0;
}

export function nextCatchCount(count: number): number {
  return Math.min(BUG_CATCH_MAX, toCount(count));
}

export function buildBugCatchEnd({ catchCount, orderAmount, eventId }: BugCatchState): BugCatchEnd {
  const lossPercent = bugFeastLossPercent(catchCount);
  return { catchCount, lossPercent, lossAmount: calcBonusAmount(orderAmount, lossPercent), eventId };
}

export function bugCatchRewardAmount(orderAmount: number, percent = BUG_CATCH_REWARD_PERCENT): number {
  return calcBonusAmount(orderAmount, percent);
}

const CALL_FOR_HELP = colorRun('（3分钟内3人驱虫豁免损失）', '#ffdd29');

export function bugVictimLine1({ attackerFamilyName, attackerNickname }: BugCatchState): string {
  return `「${(attackerFamilyName || '某家族').trim()}」${(attackerNickname || '某人').trim()} 使坏`;
}

export function bugVictimLine2Before(): string {
  return '在你锅里';
}

export function bugVictimSubHintRich(): string {
  return colorRun('正在召集家族成员为你驱虫', '#ffffff') + CALL_FOR_HELP;
}

export function bugHelperLine2Rich(state: BugCatchState): string {
  return (
    colorRun('在', '#ffffff') + colorRun(`@${victimNameOf(state)}`, '#00ffb2') + colorRun('锅里', '#ffffff')
  );
}

export function bugHelperSubHintRich(): string {
  return colorRun('点击虫子帮忙抓虫', '#ffffff') + CALL_FOR_HELP;
}

export function bugHelperBottomText(): string {
  return '点击虫子抓虫';
}

export function bugHelperSuccessText(state: BugCatchState): string {
  return `成功帮${victimNameOf(state)}抓虫，挽救了损失`;
}

function victimNameOf({ victimName }: BugCatchState): string {
  return (victimName || 'TA').trim();
}

export function createDemoBugCatch(role: BugCatchRole, orderAmount = 1200, catchCount = 0): BugCatchState {
  return {
    role,
    phase: 'tip',
    catchCount,
    remainSec: BUG_CATCH_TTL_SEC,
    orderAmount,
    rewardPercent: BUG_CATCH_REWARD_PERCENT,
    victimName: '小鱼干',
    attackerFamilyName: '隔壁厨房',
    attackerNickname: '捣蛋鬼',
    selfCaught: false,
  };
}
