/*
 * Reports to the host's analytics that the resource-task popup was shown; `element_id` goes along
 * only when an id was given.
 */
import { GFM } from '#framework/core/GFM';

/** What the garden reports to the host's analytics. */
export class GardenDataStatics {
  static trackResourceTaskPopupExposure(resourceType: string, resourceId: number | string = ''): void {
    GFM.NativeWebBridge.sendQzGardenDataStatics('garden_popup', {
      title: 'resource_task_popup',
      element_type: resourceType,
      ...(resourceId !== '' && { element_id: resourceId }),
    });
  }
}
