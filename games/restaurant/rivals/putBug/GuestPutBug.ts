/** The cooks of another family, as a guest with a bug sees them. */
import {
  type Fields,
  ifPresent,
  numberOf,
  optionalNumber,
  textOf,
  toId,
  toNumber,
} from '#framework/core/helpers/record';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';

export interface PutBugTarget {
  /** The member id. */
  id: string;
  nick: string;
  avatarUrl?: string;
  micNum?: number;
  orderId?: string;
  currentAmount?: number;
  /** What the guest earns: an estimate until the bug is put. */
  rewardAmount: number;
  /** There is a bug in this pot already. */
  putDone: boolean;
  canPut: boolean;
}

/** The guest's share of the order's present amount. */
export const PUT_BUG_REWARD_RATIO = 0.03;

const atLeastZero = (value: unknown) => Math.max(0, toNumber(value));

/** A row of the server's list; null if it names nobody. */
export function mapPutBugTargetDto(row: Fields): PutBugTarget | null {
  const id = toId(row.member_id);
  if (!id) return null;
  return {
    id,
    nick: textOf(row, 'nickname') || `用户${id}`,
    avatarUrl: textOf(row, 'avatar', 'avatar_url') || undefined,
    orderId: textOf(row, 'order_id') || undefined,
    currentAmount: ifPresent(optionalNumber(row, 'current_amount'), atLeastZero),
    rewardAmount: Math.max(0, numberOf(row, 'estimate_reward')),
    putDone: row.can_put !== true,
    canPut: row.can_put === true,
  };
}

/** The targets as the room's own seats tell them, without asking the server. */
export function collectCookingPutBugTargets(): PutBugTarget[] {
  const { cookSeatRoom, restaurant } = dataCenter();
  const targets = new Map<string, PutBugTarget>();
  for (const { memberId, orderId, micNum, cookState, currentAmount } of cookSeatRoom.seats) {
    const id = toId(memberId);
    const state = cookState.toLowerCase();
    if (!id || !toId(orderId) || ['', 'idle', 'paused'].includes(state) || targets.has(id)) continue;
    const member = MicModel.findMember(restaurant.roomSnapshot, '', id);
    targets.set(id, {
      id,
      nick: textOf(member, 'nickname', 'game_nickname') || `用户${id}`,
      avatarUrl: textOf(member, 'avatar_url', 'avatar') || undefined,
      micNum,
      orderId,
      rewardAmount: Math.round(atLeastZero(currentAmount) * (PUT_BUG_REWARD_RATIO * 100)) / 100,
      putDone: state === 'bugged',
      canPut: state !== 'bugged',
    });
  }
  return [...targets.values()];
}

/** "12" or "7.50". */
export function formatPutBugReward(value: unknown): string {
  const reward = atLeastZero(value);
  return reward.toFixed(Math.abs(reward - Math.round(reward)) < 1e-6 ? 0 : 2);
}

export function putBugRewardRichText(isDone: boolean, value: unknown): string {
  return `${isDone ? '已经获得' : '放虫成功获得'} <color=#ff488a><b>${formatPutBugReward(value)}</b></color> 元`;
}

export function createDemoGuestPutBugTargets(): PutBugTarget[] {
  const rewards = { 小鱼干: 12.36, 阿柚: 8.21, 豆豆: 15.07, 晚风: 2.07, 米粒: 2.07 };
  return Object.entries(rewards).map(([nick, rewardAmount], i) => ({
    id: String(101 + i),
    nick,
    micNum: i + 1,
    rewardAmount,
    putDone: i === 0,
    canPut: i !== 0,
  }));
}
