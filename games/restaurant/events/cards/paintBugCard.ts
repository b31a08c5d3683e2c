import type { Node } from '#engine/scene/Node';
import { nodeIn } from '#framework/ui/nodeIn';
import { showFace } from '#framework/ui/pictures/showFace';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import {
  type BugCatchState,
  bugCatchCanTap,
  bugHelperBottomText,
  bugHelperSubHintRich,
  bugHelperSuccessText,
  bugVictimLine1,
  bugVictimLine2Before,
  bugVictimSubHintRich,
} from '#games/restaurant/events/BugCatchEvent';
import { bugFeastLossPercent } from '#games/restaurant/orders/OrderSettle';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

/** By the number of catches. */
const NEWS = ['没人来帮忙抓虫', '已有1人帮你抓虫', '已有2人帮你抓虫', '虫子全部抓光啦'];

export function paintBugCard(card: Node, bug: BugCatchState): void {
  const { phase, attackerAvatarUrl, attackerNickname, victimAvatarUrl, catchCount } = bug;
  const isVictim = bug.role === 'victim';
  const victimName = bug.victimName?.trim() || 'TA';
  setShown(card, 'VictimPanel', phase === 'tip');
  setShown(card, 'RevengeBtn', isVictim);
  setShown(card, 'BottomHint', phase === 'tip' && !isVictim && !bug.selfCaught);
  setShown(card, 'BugTap', bugCatchCanTap(bug));
  setShown(card, 'SuccessPanel', phase === 'success');
  setShown(card, 'VictimResultFlash', phase === 'victim_result');

  showFace(nodeIn(card, 'VictimPanel/Banner/Avatar'), attackerAvatarUrl, attackerNickname || '某人');
  write(card, 'Line1', bugVictimLine1(bug));
  write(card, 'Before', isVictim ? bugVictimLine2Before() : `在@${victimName}锅里`);
  writeMarkup(card, 'VictimPanel/SubHint/Label', isVictim ? bugVictimSubHintRich() : bugHelperSubHintRich());
  write(card, 'BottomHint/Label', bugHelperBottomText());

  if (phase === 'success') {
    showFace(nodeIn(card, 'SuccessPanel/Avatar'), victimAvatarUrl || attackerAvatarUrl, victimName);
    write(card, 'SuccessPanel/Label', bugHelperSuccessText(bug));
  }
  if (phase === 'victim_result') {
    const loss = bugFeastLossPercent(catchCount);
    void showPicture(nodeIn(card, 'Mood'), '', RestaurantUiPaths.cookPersonal.bugVictimResult + catchCount);
    write(card, 'News', NEWS[catchCount] ?? '');
    write(card, 'Loss', loss > 0 ? `订单营业额-${loss}%` : '订单无损失');
  }
}
