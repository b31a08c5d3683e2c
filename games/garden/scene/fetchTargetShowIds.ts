import { hostPresent } from '#framework/bridge/hostPresent';
import { hostRequest } from '#framework/bridge/hostRequest';
import { textOf, toText } from '#framework/core/helpers/record';
import { EWebGameEvent, EWebGameEventBack } from '#games/garden/messages';

const TIMEOUT_MS = 3000;

/** Both empty: the player's own garden. */
export interface TargetShowIds {
  encryptedUserId: string;
  memberId: string;
}

/** Asks the host whose garden to open with. */
export async function fetchTargetShowIds(): Promise<TargetShowIds> {
  if (!hostPresent()) {
    console.log('[DaDuzaruScene] 浏览器调试模式，跳过获取客态目标用户，直接主态');
    return { encryptedUserId: '', memberId: '' };
  }
  const answer = await hostRequest({
    event: EWebGameEvent.GET_TARGET_SHOW_ENCRYPTED_USER_ID,
    data: {},
    answer: EWebGameEventBack.GET_TARGET_SHOW_ENCRYPTED_USER_ID_BACK,
    timeoutMs: TIMEOUT_MS,
  });
  if (answer === undefined) {
    console.warn(
      '[DaDuzaruScene] GC_GetTargetShowEncryptedUserIdBack 超时，按主态兜底，timeoutMs:',
      TIMEOUT_MS,
    );
  }
  return {
    encryptedUserId: toText(answer) || textOf(answer, 'encrypted_user_id', 'encryptedUserId'),
    memberId: textOf(answer, 'member_id', 'memberId'),
  };
}
