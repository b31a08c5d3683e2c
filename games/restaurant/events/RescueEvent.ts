import {
  calcBonusAmount,
  type PersonalEventType,
  personalEventTitle,
} from '#games/restaurant/events/PersonalEvent';

/** The host is the cook who can't act and asks the others on the mic; everyone else is a guest. */
export type RescueRole = 'host' | 'guest';

export interface RescueEventState {
  /** What has to be done. */
  action: PersonalEventType;
  role: RescueRole;
  remainSec: number;
  orderAmount: number;
  bonusPercent: number;
  hostName?: string;
  /** Someone else was faster. */
  claimed: boolean;
}

export const RESCUE_TTL_SEC = 30;
/** What helper and host each gain, in percent of the order's amount. */
export const RESCUE_BONUS_PERCENT = 5;

export function rescueTitle(role: RescueRole): string {
  return role === 'host' ? '料理异常，寻求帮助' : '请求协助';
}

export function rescueHint({ action, role, hostName, claimed, bonusPercent }: RescueEventState): string {
  const title = personalEventTitle(action);
  if (role === 'host') return `无法自己操作，快寻求麦上他人「${title}」`;
  if (claimed) return '已有人抢先完成';
  return `帮 ${hostName || 'TA'}「${title}」· 双方各+${bonusPercent}%`;
}

export function rescueCtaText({ action, role, claimed }: RescueEventState): string {
  if (role === 'host') return '等待中';
  return claimed ? '已结束' : personalEventTitle(action);
}

export function rescueBonusAmount(orderAmount: number, percent = RESCUE_BONUS_PERCENT): number {
  return calcBonusAmount(orderAmount, percent);
}

export function createDemoRescueEvent(
  role: RescueRole,
  action: PersonalEventType = 'flip',
  orderAmount = 1200,
): RescueEventState {
  return {
    action,
    role,
    remainSec: RESCUE_TTL_SEC,
    orderAmount,
    bonusPercent: RESCUE_BONUS_PERCENT,
    hostName: '小鱼干',
    claimed: false,
  };
}
