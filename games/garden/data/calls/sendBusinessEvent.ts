import { GFM } from '#framework/core/GFM';
import type { Fields } from '#framework/core/helpers/record';
import { type BusinessEvent, EWebGameEvent } from '#games/garden/messages';

/** Tells the host app of something in the garden, or asks it to open a page. No answer comes. */
export function sendBusinessEvent(event: BusinessEvent, fields: Fields): void {
  GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.DaDuzaru_Business_Event, { event, ...fields });
}
