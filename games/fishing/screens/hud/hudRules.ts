import { escapeMarkup } from '#engine/text/markup';
import { secondsUntil } from '#framework/core/serverClock';
import type { FishingAction } from '#games/fishing/core/FishingHitLogic';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase, isMatchPlaying } from '#games/fishing/core/FishingPhase';

/** What the HUD makes of the model. */

/** What the viewer finds at the bottom of the screen. */
export type FishingSlotKind = FishingAction | 'spectate' | 'none';

/** The action whose turn it is; null between the turns. */
export function turnOf({ phase }: FishingModel): FishingAction | null {
  if (phase === FishingPhase.Cast) return 'cast';
  return phase === FishingPhase.Reel ? 'reel' : null;
}

const isHooked = ({ phase }: FishingModel) =>
  phase === FishingPhase.Reel || phase === FishingPhase.FishResult;

export const isLanded = (model: FishingModel) => isHooked(model) && model.hp <= 0;

/** A fish has bitten and still has hit points. */
export const isFighting = (model: FishingModel) => isHooked(model) && model.hp > 0;

export function slotKindOf(model: FishingModel): FishingSlotKind {
  const turn = turnOf(model);
  if (turn === 'cast' && model.canOperateCast) return turn;
  if (turn === 'reel' && model.canOperateReel && !isLanded(model)) return turn;
  return isMatchPlaying(model.phase) ? 'spectate' : 'none';
}

/** The reeler while reeling, else the caster. */
export function actorOf(model: FishingModel): { nickname: string; avatar: string } {
  const isReeling = turnOf(model) === 'reel';
  const { nickname, avatar } = isReeling ? model.reeler : model.caster;
  return { nickname: nickname.trim() || (isReeling ? '拉杆者' : '抛竿者'), avatar };
}

/** What a player is told who presses the partner's button; empty for everybody else. */
export function wrongTurnText(model: FishingModel): string {
  const turn = turnOf(model);
  if (turn === 'cast' && model.selfSeat === 2) return '目前轮到对方抛竿';
  return turn === 'reel' && model.selfSeat === 3 && !isLanded(model) ? '目前轮到对方拉竿' : '';
}

const white = (text: string) => `<color=#FFFFFF>${escapeMarkup(text)}</color>`;
const gold = (markup: string) => `<color=#FFD700>${markup}</color>`;

/** The status line: what goes on, and the seconds left. The player whose turn it is gets only the seconds. */
export function statusMarkup(model: FishingModel): string {
  const doing = slotKindOf(model) === 'spectate' ? doingMarkup(model) : '';
  const seconds = gold(`<size=24>${secondsUntil(model.phaseEndAt)}</size>`);
  const left = model.phaseEndAt > 0 ? white('剩余 ') + seconds + white(' s') : '';
  return [doing, left].filter(Boolean).join(white('  '));
}

function doingMarkup(model: FishingModel): string {
  const turn = turnOf(model);
  if (turn)
    return gold(escapeMarkup(actorOf(model).nickname)) + white(turn === 'cast' ? ' 正在抛竿' : ' 正在拉杆');
  if (model.phase === FishingPhase.WaitBite) return white('等待鱼儿上钩');
  if (model.lastResult === 'catch') return white(`钓上了${model.fishName || '一条鱼'}`);
  return model.lastResult === 'escape' ? '' : white('本轮结束');
}
