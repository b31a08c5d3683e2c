import { GFM } from '#framework/core/GFM';
import type { Fields } from '#framework/core/helpers/record';
import { EWebGameEvent } from '#games/garden/messages';

/** Tells the host app of something in the garden, or asks it to open a page. No answer comes. */
export function sendBusinessEvent(event: string, fields: Fields): void {
  GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.DaDuzaru_Business_Event, { event, ...fields });
}
