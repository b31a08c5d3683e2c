import { ApiConfig } from '#framework/bridge/ApiConfig';
import { HTTP_POST_CONTENT_TYPE } from '#framework/bridge/HttpUtil';
import { GFM } from '#framework/core/GFM';
import { type Fields, numberOf } from '#framework/core/helpers/record';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { GardenService } from '#games/garden/data/services/GardenService';
import type { GardenPath } from './DaDuzaruAPI';

/** The server's own refusals begin here; below are HTTP statuses and the client's codes for a broken connection. */
const FIRST_REFUSAL = 1000;

/** Sends an action, and sees to it that the garden is loaded anew where the answers can't tell how it is now. */
export async function gardenPost(path: GardenPath<'json'>, body: Fields): Promise<unknown> {
  const { home } = GardenService;
  const isOvertaken = home.watch();
  const answer = await GFM.HttpUtil.post(ApiConfig.buildUrl(path), body, HTTP_POST_CONTENT_TYPE.JSON);
  const code = numberOf(answer, 'code', -1);
  // The server may have done it all the same.
  const isLost = code !== 0 && code < FIRST_REFUSAL;
  // What this answer says of a balance or a plot may be older than what came meanwhile.
  if (isLost || isOvertaken()) GardenInfoRefreshService.noteDoubt();
  home.noteNews();
  if (!isLost) GardenInfoRefreshService.refreshIfInDoubt();
  return answer;
}
