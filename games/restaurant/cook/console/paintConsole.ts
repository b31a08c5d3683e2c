/** The parts of the console that only show a state. */
import type { Node } from '#engine/scene/Node';
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { clamp } from '#framework/core/helpers/numbers';
import { colorRun } from '#framework/core/helpers/richText';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import {
  type CookBoostSummary,
  type CookStationOrderState,
  formatMoney,
  MAX_FRIEND_AVATARS,
} from '#games/restaurant/cook/CookStationState';
import { orderCookIconPath, orderFishIconPath } from '#games/restaurant/orders/OrderBagMapper';

/** Less than a face is wide, so that they overlap. */
const FRIEND_PITCH = 36;
const TITLE_GAP = 8;
const PILL = { minWidth: 64, padding: 20 };

export function paintDish(root: Node, { dishName, qty, fishIcon, cookType }: CookStationOrderState): void {
  write(root, 'OrderName', `${dishName} × ${qty}`);
  const dish = orderFishIconPath(fishIcon);
  void showPicture(nodeIn(root, 'Dish'), dish, dish, orderFishIconPath(''));
  void showPicture(nodeIn(root, 'Cook'), '', orderCookIconPath(cookType) ?? '');
}

export function paintOwner(root: Node, state: CookStationOrderState): void {
  const { nick, avatarUrl = '', revenueTitle, familyRevenue, familyRank } = state;
  write(root, 'Nick', nick);
  void componentIn(root, 'AvatarSelf', RoundAvatar).show(avatarUrl);
  if (revenueTitle?.trim()) write(root, 'RevTitle', revenueTitle);
  write(root, 'RevValue', familyRevenue === undefined ? '' : formatMoney(familyRevenue));
  const isKnown = familyRank !== undefined || familyRevenue !== undefined;
  write(root, 'RankValue', familyRank ? `第${familyRank}名` : isKnown ? '未上榜' : '');
}

export function paintBoosts(root: Node, boost: CookBoostSummary, isHost: boolean): void {
  const { friendOnMic, friendBoostSec, cpOnMic, cpBoostSec } = boost;
  const who = isHost ? '' : 'Ta';
  paintTitle(root, 'Friend', friendOnMic > 0 ? '密友在麦' : `${who}暂无密友在麦`);
  paintTitle(root, 'Cp', cpOnMic ? 'CP在麦加速' : `${who}暂无CP在麦加速`);
  setShown(root, 'BoostTag', friendBoostSec > 0 || cpBoostSec > 0);
  paintPill(root, 'FriendPill', friendOnMic > 0, `${friendOnMic}人耗时`, friendBoostSec);
  paintPill(root, 'CpPill', cpOnMic, '耗时', cpBoostSec);
  paintFriends(root, boost);
  void componentIn(root, 'AvatarCp', RoundAvatar).show(cpOnMic ? (boost.cpAvatarUrl ?? '') : '');
}

/** The heart and the words after it are centred together. */
function paintTitle(root: Node, who: 'Friend' | 'Cp', text: string): void {
  write(root, `${who}Title`, text);
  const [heart, title] = [nodeIn(root, `IconHeart${who}`), nodeIn(root, `${who}Title`)];
  if (!heart || !title) return;
  heart.x = -(title.width + TITLE_GAP) / 2;
  title.x = (heart.width + TITLE_GAP) / 2;
}

/** A row of faces; one empty place when no friend is there. */
function paintFriends(root: Node, { friendOnMic, friendAvatarUrls }: CookBoostSummary): void {
  const addresses = friendAvatarUrls.filter((address) => address.trim());
  const count = clamp(Math.max(friendOnMic, addresses.length), 1, MAX_FRIEND_AVATARS);
  for (let i = 0; i < MAX_FRIEND_AVATARS; i++) {
    const avatar = componentIn(root, `FriendAv${i}`, RoundAvatar);
    avatar.node.active = i < count;
    avatar.node.x = (i - (count - 1) / 2) * FRIEND_PITCH;
    if (i < count) void avatar.show(addresses[i] ?? '');
  }
}

function paintPill(root: Node, name: string, isShown: boolean, words: string, seconds: number): void {
  const pill = nodeIn(root, name);
  if (!pill) return;
  pill.active = isShown;
  const saved = colorRun(`- ${Math.max(0, Math.round(seconds))}秒`, '#0095FF');
  const text = componentIn(pill, 'Text', RichText);
  text.runs = readMarkup(`<b>${colorRun(`${words} `, '#333333')}${saved}</b>`);
  pill.width = Math.max(PILL.minWidth, text.node.width + PILL.padding);
}
