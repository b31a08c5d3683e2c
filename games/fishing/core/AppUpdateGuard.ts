import { ApiConfig } from '#framework/bridge/ApiConfig';
import { GFM } from '#framework/core/GFM';
import { BusinessEvent, EWebGameEvent } from '#games/fishing/messages';

/** Sends a host that is too old for the game to its own update page. No start-up path calls it at present. */
export class AppUpdateGuard {
  /** The newest build that must be updated. */
  static readonly MAX_CODE_TAG = 'varno-3.0.940';
  static readonly UPDATE_CHECK_ROUTE = '/app/update/check';

  static needsUpgrade(): boolean {
    return ApiConfig.isCodeTagAtMost(AppUpdateGuard.MAX_CODE_TAG);
  }

  static check(): void {
    const { codetag } = ApiConfig;
    const { MAX_CODE_TAG, UPDATE_CHECK_ROUTE } = AppUpdateGuard;
    if (!codetag) {
      console.warn('[AppUpdateGuard] 跳过：codetag 为空');
    } else if (!AppUpdateGuard.needsUpgrade()) {
      console.log(`[AppUpdateGuard] 跳过：codetag=${codetag} > ${MAX_CODE_TAG}`);
    } else {
      console.log(`[AppUpdateGuard] codetag=${codetag} <= ${MAX_CODE_TAG} → ${UPDATE_CHECK_ROUTE}`);
      GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.DaDuzaru_Business_Event, {
        event: BusinessEvent.qz_garden_jump_route,
        jump_route: UPDATE_CHECK_ROUTE,
      });
    }
  }
}
