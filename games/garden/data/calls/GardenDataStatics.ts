/*
 * Sends the garden's popup events to the host's analytics. The named methods build the fields of
 * one event each and hand them to `track`, the single place that calls the native bridge. It
 * catches what the bridge throws and only logs it, so callers need no handling of their own.
 */
import { GFM } from '#framework/core/GFM';
import type { Fields } from '#framework/core/helpers/record';

export const GARDEN_TRACK_KEY = {
  POPUP: 'garden_popup',
  COMMON_POPUP_EXPOSE: 'common_popup_expose',
  COMMON_POPUP_CLICK: 'common_popup_click',
} as const;

/** Sent only when it isn't empty. */
type OptionalId = number | string;

/** What the garden reports to the host's analytics. A report never disturbs its caller. */
export class GardenDataStatics {
  /**
   * New reports should go through here too, since a direct call to the bridge would let its errors
   * reach the caller.
   */
  static track(key: string, value: Fields = {}): void {
    try {
      GFM.NativeWebBridge.sendQzGardenDataStatics(key, value);
    } catch (error) {
      console.warn('[GardenDataStatics] failed:', key, error);
    }
  }

  static trackCommonPopupExpose(title: string, attachmentId: OptionalId = ''): void {
    GardenDataStatics.track(GARDEN_TRACK_KEY.COMMON_POPUP_EXPOSE, popupFields(title, attachmentId));
  }

  static trackCommonPopupClick(title: string, button: string, attachmentId: OptionalId = ''): void {
    GardenDataStatics.track(GARDEN_TRACK_KEY.COMMON_POPUP_CLICK, {
      ...popupFields(title, attachmentId),
      popup_button_content: button,
    });
  }

  static trackResourceTaskPopupExposure(resourceType: string, resourceId: OptionalId = ''): void {
    GardenDataStatics.track(GARDEN_TRACK_KEY.POPUP, {
      title: 'resource_task_popup',
      element_type: resourceType,
      ...(resourceId !== '' && { element_id: resourceId }),
    });
  }
}

/**
 * The title goes out under two keys. Only the empty string leaves `attachment_id` out; an id of 0
 * is still sent.
 */
function popupFields(title: string, attachmentId: OptionalId): Fields {
  return { $title: title, popup_type: title, ...(attachmentId !== '' && { attachment_id: attachmentId }) };
}
