/*
 * Waits for the host's request to put a bug on a member, reads the target from it under camel-case
 * or snake-case names, and hands that to `putBugOnTarget` without waiting for the outcome.
 */
import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { textOf, toId } from '#framework/core/helpers/record';
import { EWebGameEventBack } from '#games/restaurant/messages';
import { putBugOnTarget } from '#games/restaurant/rivals/putBug/putBugOnTarget';
import { hostPayload } from './hostPayload';

/** A rival's profile page belongs to the host, which leaves it to the game to put the bug. */
export function bindPutBug(): void {
  GFM.EventMgr.on(EWebGameEventBack.QZ_RESTAURANT_PUT_BUG, (message) => {
    console.warn('[profile-putbug] bridge recv raw=', maskCredentials(message));
    const payload = hostPayload(message);
    const target = {
      targetMemberId: toId(textOf(payload, 'targetMemberId', 'target_member_id')),
      targetFamilyId: textOf(payload, 'targetFamilyId', 'target_family_id') || undefined,
      orderId: toId(textOf(payload, 'orderId', 'order_id')) || undefined,
      nick: textOf(payload, 'nickname', 'nick') || undefined,
    };
    // An unreadable message and a member id of "0" both send nothing to the server. A missing
    // family or order id doesn't stop the request, as both are optional and go on as undefined.
    if (!target.targetMemberId) {
      console.warn('[profile-putbug] bridge abort: empty target', maskCredentials(payload));
      return;
    }
    console.warn('[profile-putbug] bridge → putBugOnTarget', target);
    void putBugOnTarget(target).then((result) => console.log('[profile-putbug] putBugOnTarget done', result));
  });
}
