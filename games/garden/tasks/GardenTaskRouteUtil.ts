import { sendBusinessEvent } from '#games/garden/data/sendBusinessEvent';

/** Leads to where a task or a tap wants to go. Only the host's own pages can be reached yet. */
export class GardenTaskRouteUtil {
  static async jump(route: string, _options?: { taskId?: number }): Promise<void> {
    sendBusinessEvent('qz_garden_jump_route', { jump_route: route });
  }

  /** Empty without an id. */
  static buildMemberInfoRoute(memberInfoId: string): string {
    return memberInfoId && `zabuzo:///member/info?id=${encodeURIComponent(memberInfoId)}&source=qz_garden`;
  }
}
