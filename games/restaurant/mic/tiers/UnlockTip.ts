import { colorRun } from '#framework/core/helpers/richText';

export interface UnlockTipContent {
  kind: string;
  title: string;
  bodyRich: string;
}

export interface MicUnlockTier {
  maxOrders: number;
  gameMic: number;
  /** The stoves of each kind, in words. */
  mix: string;
  hang: number;
}

export const MIC_UNLOCK_TIERS: readonly MicUnlockTier[] = [
  { maxOrders: 200, gameMic: 8, mix: '炸3/煎2/煮1/蒸1/烤1', hang: 8 },
  { maxOrders: 800, gameMic: 10, mix: '炸3/煎3/煮2/蒸1/烤1', hang: 8 },
  { maxOrders: 1000, gameMic: 13, mix: '炸3/煎3/煮3/蒸2/烤2', hang: 8 },
  { maxOrders: 2000, gameMic: 16, mix: '炸4/煎3/煮3/蒸3/烤3', hang: 8 },
];

const brown = (text: string) => colorRun(text, '#915418');
const pink = (figure: number) => `<color=#FF488A><b>${figure}</b></color>`;

/** Plain lines as the markup of a tip's body. */
export const tipBody = (text: string): string => text.split('\n').map(brown).join('\n');

/** "vip_order" tells of the rich guests' orders, every other kind of the seats. */
export function getUnlockTip(kind: string): UnlockTipContent {
  if (kind === 'vip_order') {
    const bodyRich =
      brown('家族每日每新增消费 ') +
      pink(20) +
      brown(' 万银币，则解锁 ') +
      pink(5) +
      brown(' 个富豪神秘订单，订单越多，家族营业额更高。同时富豪神秘订单的订单价值更高！');
    return { kind, title: '如何解锁富豪神秘订单？', bodyRich };
  }
  const rows = MIC_UNLOCK_TIERS.map(
    ({ maxOrders, gameMic, mix, hang }) => `完成≤${maxOrders}单 → 游戏麦${gameMic}（${mix}）+ 闲聊${hang}`,
  );
  const bodyRich = brown('游戏麦按家族累计完成订单解锁，未解锁显示「未解锁」。\n') + tipBody(rows.join('\n'));
  return { kind, title: '如何解锁更多麦位？', bodyRich };
}
