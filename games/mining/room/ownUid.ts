import { ApiConfig } from '#framework/bridge/ApiConfig';
import { dataCenter } from '#games/mining/models';

/** The own encrypted id as the room names it; before the join, as the sign-in does. */
export function ownUid(): string {
  return (dataCenter().mining.selfUid || ApiConfig.uid).trim();
}
