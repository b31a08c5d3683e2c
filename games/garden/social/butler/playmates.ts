import { asRecord, listOf, numberOf, textOf, toText } from '#framework/core/helpers/record';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenSilentGet } from '#games/garden/data/calls/GardenApiWrap';
import { sendBusinessEvent } from '#games/garden/data/calls/sendBusinessEvent';
import { BusinessEvent } from '#games/garden/messages';
import { PLAYMATE_RECOMMEND_SCENE_HOST_PREVIEW } from '#games/garden/social/visiting/PlaymateRecommendTypes';
import type { PlaymateRecommendItem } from './ButlerTypes';

/** Members who would make good playmates. Null on failure, of which the player is told nothing. */
export async function loadPlaymateRecommend(
  scene = PLAYMATE_RECOMMEND_SCENE_HOST_PREVIEW,
): Promise<PlaymateRecommendItem[] | null> {
  const label = '[ButlerService] loadPlaymateRecommend failed:';
  const data = await gardenSilentGet(DaDuzaruAPI.MATCH_PLAYMATE_RECOMMEND, label, { scene });
  return data ? listOf(data, 'members').map(toPlaymate) : null;
}

/** Has the host send the request; false without an id. The host answers only when the request has gone out. */
export function requestAddPlaymate(playmateId: string, avatar = ''): boolean {
  const id = toText(playmateId);
  if (id) sendBusinessEvent(BusinessEvent.qz_garden_add_playmate, { id, avatar });
  else console.warn('[ButlerService] requestAddPlaymate: empty id, skip native bridge');
  return id !== '';
}

function toPlaymate(member: unknown): PlaymateRecommendItem {
  const { is_live, is_online } = asRecord(member);
  const memberId = numberOf(member, 'member_id');
  let id = textOf(member, 'id');
  if (!id && memberId !== 0) {
    id = String(memberId);
    console.warn(`[ButlerService] playmate recommend missing id, fallback member_id=${id}`);
  }
  return {
    id,
    memberId,
    nickname: textOf(member, 'nickname'),
    avatarUrl: textOf(member, 'avatar_url'),
    isLive: Boolean(is_live),
    isOnline: Boolean(is_online),
    sex: numberOf(member, 'sex'),
    identity: textOf(member, 'identity'),
    gardenLevel: numberOf(member, 'garden_level'),
    applied: false,
  };
}
