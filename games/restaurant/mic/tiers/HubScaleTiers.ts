import { escapeMarkup } from '#engine/text/markup';

/** The seats that a family has once it has finished so many orders. Only for the texts: the server opens them. */
export interface ScaleTier {
  orderGe: number;
  /** Counts only above 0. */
  orderLt?: number;
  /** All stoves: the sum of the five kinds. */
  gameMics: number;
  fry: number;
  pan: number;
  boil: number;
  steam: number;
  grill: number;
  chat: number;
}

export const defaultScaleTiers = (): ScaleTier[] => [
  { orderGe: 0, orderLt: 200, gameMics: 8, fry: 3, pan: 2, boil: 1, steam: 1, grill: 1, chat: 8 },
  { orderGe: 800, gameMics: 10, fry: 3, pan: 3, boil: 2, steam: 1, grill: 1, chat: 8 },
  { orderGe: 1000, gameMics: 13, fry: 3, pan: 3, boil: 3, steam: 2, grill: 2, chat: 8 },
  { orderGe: 2000, gameMics: 16, fry: 4, pan: 3, boil: 3, steam: 3, grill: 3, chat: 8 },
];

export function scaleTierTitle({ orderGe, orderLt = 0, gameMics, chat }: ScaleTier): string {
  const orders = orderLt > 0 ? `<${orderLt}` : `≥ ${orderGe}`;
  return `家族完成 ${orders} 个订单（解锁${gameMics}+${chat}=${gameMics + chat}麦）`;
}

export function scaleTierDesc({ fry, pan, boil, steam, grill, chat }: ScaleTier): string {
  return `${fry}炸麦，${pan}煎麦，${boil}煮麦，${steam}蒸麦，${grill}烤麦，${chat}闲聊麦`;
}

/** The title as markup, with its figures in pink. */
export function scaleTierTitleRich(tier: ScaleTier): string {
  const pieces = scaleTierTitle(tier)
    .split(/(<\d+|≥\s*\d+|解锁\d+\+\d+=\d+麦)/)
    .map(escapeMarkup)
    .map((piece, i) => (i % 2 ? `<color=#FF488A><b>${piece}</b></color>` : piece));
  return `<color=#4A270B><b>${pieces.join('')}</b></color>`;
}
