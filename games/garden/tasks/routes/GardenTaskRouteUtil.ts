import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import { sendBusinessEvent } from '#games/garden/data/calls/sendBusinessEvent';
import { BusinessEvent } from '#games/garden/messages';
import { GardenTaskService } from '#games/garden/tasks/GardenTaskService';
import { CANNOT_JUMP, GardenJumpRoute } from './GardenJumpRoute';
import { jumpVantorAction } from './jumpVantorAction';
import { jumpVantorRoute } from './jumpVantorRoute';

const ROOM_ADDRESS = 'zabuzo:///live/room/enter?room_id=';

/** Who takes a route, by how it begins; the host takes what is nobody else's. */
const ways: [start: string, name: string, jump: (route: string) => boolean | Promise<boolean>][] = [
  ['vantor_action_', 'vantor action', jumpVantorAction],
  ['vantor:///', 'vantor jump', jumpVantorRoute],
  ['', 'jump', openInHost],
];

/** Leads to where a route says: a popup of the garden, a place on its map, a live room or a page of the host. */
export class GardenTaskRouteUtil {
  /**
   * True when the player is on the way. Otherwise a toast has said why not, unless there was no route or they have turned
   * to something else.
   */
  static async jump(route: string, { taskId = 0 } = {}): Promise<boolean> {
    const target = route.trim();
    if (!target || (taskId > 0 && GardenTaskService.hasJustClaimed)) return false;
    if (target === GardenJumpRoute.LIVE_ROOM)
      return enterRoom('qz_garden_task', (room) => GardenTaskRouteUtil.buildLiveRoomEnterRoute(room, taskId));
    const [, name, jump] = ways.find(([start]) => target.startsWith(start))!;
    try {
      return await jump(target);
    } catch (error) {
      console.error(`[GardenTaskRouteUtil] ${name} route failed:`, error);
      Toast.show(CANNOT_JUMP);
      return false;
    }
  }

  // Into a live room that the server recommends for the purpose:

  static jumpRelationMentorRoom(): Promise<boolean> {
    return enterRelationRoom('mentor', 'mentor_building');
  }

  static jumpRelationFindCpRoom(): Promise<boolean> {
    return enterRelationRoom('find_cp', 'cp_building');
  }

  static jumpRelationFindFriendRoom(): Promise<boolean> {
    return enterRelationRoom('find_friend', 'friend_building');
  }

  static jumpMicRewardRoom(): Promise<boolean> {
    return enterRoom('mic_reward', GardenTaskRouteUtil.buildMicRewardRoomEnterRoute);
  }

  /** Empty without an id. */
  static buildMemberInfoRoute(memberInfoId: string): string {
    return memberInfoId && `zabuzo:///member/info?id=${encodeURIComponent(memberInfoId)}&source=qz_garden`;
  }

  static buildLiveRoomEnterRoute(roomId: number, taskId: number): string {
    return roomRoute(roomId, taskId > 0 ? `my_garden_task_${taskId}` : 'my_garden_task');
  }

  static buildRelationRoomEnterRoute(roomId: number, source: string): string {
    return `${roomRoute(roomId, source)}&enter_mic=false`;
  }

  static buildMicRewardRoomEnterRoute(roomId: number): string {
    return roomRoute(roomId, 'mic_reward_popup');
  }
}

const roomRoute = (roomId: number, source: string) =>
  `${ROOM_ADDRESS}${roomId}&come_from=${source}&enter_type=${source}`;

const enterRelationRoom = (from: string, source: string) =>
  enterRoom(from, (room) => GardenTaskRouteUtil.buildRelationRoomEnterRoute(room, source));

async function enterRoom(from: string, routeTo: (roomId: number) => string): Promise<boolean> {
  const isStillThere = App.instance.uiManager.watchFront();
  const roomId = await GardenTaskService.fetchRecRoomId({ from });
  if (!isStillThere()) return false;
  if (roomId) return openInHost(routeTo(roomId));
  Toast.show('当前没有合适的房间');
  return false;
}

function openInHost(route: string): boolean {
  sendBusinessEvent(BusinessEvent.qz_garden_jump_route, { jump_route: route });
  return true;
}
