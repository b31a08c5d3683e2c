import { recordOf, textOf, toId } from '#framework/core/helpers/record';
import { roomIdOf } from '#games/restaurant/core/roomIdOf';
import { type RedPacketSync, RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { MIC_EVENT, MIC_SPEAK_EVENT } from '#games/restaurant/mic/MicModel';
import { bindMicStripSeatClick } from '#games/restaurant/mic/MicSeatActions';
import { buildMicStripSeats } from '#games/restaurant/mic/strip/MicStripSeats';
import { dataCenter } from '#games/restaurant/models';
import { COOK_EVENT_TIP_CHANGED } from '#games/restaurant/session/cooking/CookEventModel';
import { isPersonalTip } from '#games/restaurant/session/cooking/CookEventTip';
import type { ShellViews } from './RestaurantShellBuilder';
import type { ShellContext } from './ShellContext';

const TOP_BAR_ACTIONS = {
  familyInfo: RestaurantBridge.openFamilyInfo,
  familyHome: RestaurantBridge.openFamilyHome,
  share: RestaurantBridge.openShare,
  more: RestaurantBridge.openTopMenu,
};

/** Shows the room on the top bar, the audience's badge, the mic strip and the red packet. Their taps go to the host. */
export class RoomMirror {
  private readonly _views: ShellViews;

  constructor({ owner, views }: ShellContext) {
    this._views = views;
    const { mic, cookEvent } = dataCenter();
    views.topBar.setActionHandler((action) => TOP_BAR_ACTIONS[action]());
    views.onlineAudience.setActionHandler(RestaurantBridge.openMemberList);
    bindMicStripSeatClick(views.micStrip);
    owner.listen(mic, MIC_EVENT, () => this.showSeats());
    owner.listen(mic, MIC_SPEAK_EVENT, () => views.micStrip.applySpeaking(mic.seats));
    owner.listen(cookEvent, COOK_EVENT_TIP_CHANGED, (change) => {
      // Only a rescue or a bug moves its cook forward in the strip.
      const isPersonal = change && 'type' in change && isPersonalTip(change);
      if (!isPersonal) this.showSeats();
    });
    views.redPacketEntry.setActionHandler(RestaurantBridge.openRedPacket);
    const showRedPacket = (sync: RedPacketSync) => views.redPacketEntry.applySync(sync);
    RestaurantBridge.onRedPacketSync(showRedPacket);
    owner.atEnd(() => RestaurantBridge.offRedPacketSync(showRedPacket));
  }

  /** Outside a room, the last one stays. */
  showRoom(): void {
    const { roomSnapshot: room, roomId, selfUid, selfMemberId } = dataCenter().restaurant;
    if (!room) return;
    const { topBar, onlineAudience } = this._views;
    const ext = recordOf(room, 'ext');
    const id = toId(room.pretty_id) || roomIdOf(room) || String(roomId);
    const leads = (own: string, field: string) => own !== '' && own === textOf(ext.leader, field);
    topBar.setFamilyInfo(textOf(room, 'title_theme'), id === '-1' ? '' : id);
    void topBar.setFamilyLevel(recordOf(ext, 'family_grade').grade);
    topBar.setEditVisible(leads(selfUid, 'id') || leads(selfMemberId, 'member_id'));
    onlineAudience.applyFromMemberList(room.member_list);
  }

  showSeats(): void {
    this._views.micStrip.setSeats(buildMicStripSeats({ seats: dataCenter().mic.seats }));
  }
}
