import type { Node } from '#engine/scene/Node';
import { toText } from '#framework/core/helpers/record';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type { ChatSender } from '#games/restaurant/chat/ChatMessage';
import { familyPlateOf } from '#games/restaurant/chat/mapping/chatSender';
import { WealthLevelUtil } from './WealthLevelUtil';

export const BADGE_SIZE = [92, 32] as const;

/** The plate gets as wide as its picture, so that no gap opens around a short one. */
async function showTitle(plate: Node, picture: string): Promise<void> {
  const face = nodeIn(plate, 'Bg')!;
  const isShown = await setPicture(face, picture, { meanwhile: null, inside: BADGE_SIZE });
  if (isShown && plate.isValid) plate.width = face.width;
}

/** Shows those of the three plates after a name that the sender has: family role, title and wealth. */
export function showChatBadges(header: Node, sender: Partial<ChatSender> = {}): void {
  const { wealthLv = 0 } = sender;
  const [role, title] = [toText(sender.familyPlateText), toText(sender.titlePlateUrl)];
  const rolePlate = toText(sender.familyPlateBgUrl) || familyPlateOf(sender.familyManageRole);

  setShown(header, 'FamilyPlate', role !== '');
  write(header, 'FamilyPlate/Text', role);
  void setPicture(nodeIn(header, 'FamilyPlate'), rolePlate, { meanwhile: null });

  setShown(header, 'TitlePlate', title !== '');
  void showTitle(nodeIn(header, 'TitlePlate')!, title);

  setShown(header, 'LevelPlate', wealthLv > 0);
  write(header, 'LevelPlate/Text', `Lv.${wealthLv}`);
  void setPicture(nodeIn(header, 'LevelPlate'), WealthLevelUtil.spritePath(sender.wealthClass));
}
