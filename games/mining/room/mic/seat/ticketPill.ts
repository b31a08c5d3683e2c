import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { dataCenter } from '#games/mining/models';
import { isPlayerSeat } from '#games/mining/room/mic/seatNumbers';

/** Shows the own entry tickets on an empty seat, to those who could still take it. */
export function showTicketPill(pill: Node, isSeatFree: boolean, selfMicNum: number): void {
  pill.active = isSeatFree && isOnlooker(selfMicNum);
  if (!pill.active) return;
  const count = dataCenter().mining.selfTicketCount;
  const text = count < 0 ? '入场券待查询' : `入场券 ${count} 张`;
  const label = componentIn(pill, 'TicketLabel', Label);
  if (label.text === text) return;
  label.text = text;
  pill.width = 64 + Math.max(82, label.node.width);
  const left = 14 - pill.width / 2;
  pill.child('TicketIcon')?.setPosition(left + 16, 0);
  label.node.x = left + 36 + label.node.width / 2;
}

/** Neither leader, host nor player. The own seat number may lag behind the seats, so those are asked too. */
function isOnlooker(selfMicNum: number): boolean {
  const { mic, mining } = dataCenter();
  if (mining.canChangeRoomType) return false;
  if ([selfMicNum, mic.selfMicNum].some((micNum) => micNum >= 1 && micNum <= 3)) return false;
  return ![mining.selfUid, mining.selfMemberId].some((id) => isPlayerSeat(mic.seatOf(id)?.micNum ?? 0));
}
