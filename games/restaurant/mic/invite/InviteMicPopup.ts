import { toId } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import type { PanelFit } from '#framework/ui/panelFit';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { createDemoInviteFriends, type InviteFriend } from '#games/restaurant/mic/InviteFriend';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { InviteMicListView } from './InviteMicListView';
import type { InviteMicOpenData } from './openInviteMicPopup';
import { inviterIds, sendInvitation } from './sendInvitation';

const MODES = {
  mic: {
    title: '邀请好友上麦',
    why: '密友或CP在麦上，烹饪更快',
    button: '邀请上麦',
    nobody: '暂无可邀请好友',
    needs: ['orderId'],
    refusal: '当前无进行中订单，无法邀请',
  },
  rescue: {
    title: '邀请好友帮忙',
    why: '抢救成功，双方都有奖励',
    button: '邀请帮忙',
    nobody: '暂无可邀请帮忙的好友',
    needs: ['orderId', 'eventId'],
    refusal: '抢救事件已失效（需真实 order_id + event_id）',
  },
} as const;

/** Lets a cook invite friends onto the mic, or to their pot's rescue. */
export class InviteMicPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.inviteMicPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit: PanelFit = { width: 0.9, height: 0.78, max: 1.1, lift: 0.02 };

  private _data: InviteMicOpenData = {};

  private get _mode() {
    return MODES[this._data.mode ?? 'mic'];
  }

  private get _list(): InviteMicListView {
    return componentIn(this.node, 'List', InviteMicListView);
  }

  override onOpen(data: InviteMicOpenData = {}): Promise<void> {
    this._data = data;
    write(this.node, 'Content/Header/Title', this._mode.title);
    write(this.node, 'Sub', this._mode.why);
    write(this.node, 'Nobody', this._mode.nobody);
    this._list.set({ buttonText: this._mode.button, onInvite: (friend) => this._invite(friend) });
    const given = data.friends ?? (data.useDemo ? createDemoInviteFriends() : null);
    if (given) this._show(given);
    else void this._loadFriends();
    return super.onOpen(data);
  }

  private async _loadFriends(): Promise<void> {
    const answer = await RestaurantCookApi.fetchInviteList({
      ...inviterIds(this._data),
      orderId: this._data.orderId,
    });
    if (this.isClosing) return;
    if (!answer.ok) this.showToast(answer.error || '邀请列表加载失败');
    this._show(answer.list);
  }

  private _show(friends: readonly InviteFriend[]): void {
    setShown(this.node, 'Empty', friends.length === 0);
    this._list.setData(friends);
  }

  /** The row stays invited even if the request fails. */
  private _invite(friend: InviteFriend): void {
    const data = this._data;
    if (this.isClosing) return;
    if (!data.onInvite && !this._mode.needs.every((name) => toId(data[name]))) {
      this.showToast(this._mode.refusal);
      return;
    }
    this._list.markInvited(friend.id);
    if (data.onInvite) data.onInvite(friend);
    else void sendInvitation(friend, data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    InviteMicPopup: InviteMicPopup;
  }
}
