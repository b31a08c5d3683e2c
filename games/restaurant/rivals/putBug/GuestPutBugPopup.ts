import { toCount, toText } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { RestaurantPvpApi } from '#games/restaurant/api/RestaurantPvpApi';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { bugPutText } from '#games/restaurant/rivals/deeds';
import { aimedAtFamily, GUEST_FIT, writeOnOneLine } from '#games/restaurant/rivals/look';
import {
  type BuyPreview,
  openRevengeStockPopup,
  stockAfterBuyPreview,
} from '#games/restaurant/rivals/stock/openRevengeStockPopup';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { createDemoGuestPutBugTargets, mapPutBugTargetDto, type PutBugTarget } from './GuestPutBug';
import { GuestPutBugListView } from './GuestPutBugListView';
import type { GuestPutBugOpenOptions } from './openGuestPutBugPopup';
import { putBugOnTarget } from './putBugOnTarget';

/** Lists who cooks in another family's restaurant, and puts a bug on the one that the guest picks. */
export class GuestPutBugPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.guestPutBugPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit = GUEST_FIT;

  private _familyId = '';
  private _clanName = '';
  private _bugStock = 0;
  private _isPutting = false;

  private get _list(): GuestPutBugListView {
    return componentIn(this.node, 'List', GuestPutBugListView);
  }

  override onOpen(options: GuestPutBugOpenOptions = {}): Promise<void> {
    const { targets = [], useDemo } = options;
    this._familyId = toText(options.targetFamilyId) || resolveOrderSessionIds().familyId;
    this._clanName = toText(options.clanName);
    this._bugStock = toCount(options.bugStock);
    this._showTitle();
    this._list.setPutHandler((target) => (useDemo ? this._pretendToPut(target) : this._put(target)));
    if (targets.length > 0) this._showTargets(targets);
    else if (useDemo) this._showTargets(createDemoGuestPutBugTargets());
    else void this._loadTargets();
    return super.onOpen(options);
  }

  override onClose(): Promise<void> {
    this._list.setPutHandler(null);
    return super.onClose();
  }

  private _showTitle(): void {
    writeOnOneLine(this.node, 'TitleRt', aimedAtFamily(this._clanName || '对方', '放虫'), 32, 600);
  }

  private _showTargets(targets: readonly PutBugTarget[]): void {
    setShown(this.node, 'Empty', targets.length === 0);
    this._list.setData(targets);
  }

  private async _loadTargets(): Promise<void> {
    if (!this._familyId) {
      this.showToast('家族信息无效');
      return this._showTargets([]);
    }
    const { memberId } = resolveOrderSessionIds();
    const answer = await RestaurantPvpApi.fetchPutBugTargets({ memberId, targetFamilyId: this._familyId });
    if (!this.isValid) return;
    if (!answer.ok) this.showToast(answer.error || '列表加载失败');
    this._familyId = answer.familyId ?? this._familyId;
    this._clanName ||= answer.familyName ?? '';
    this._showTitle();
    this._showTargets(answer.list.flatMap((row) => mapPutBugTargetDto(row) ?? []));
  }

  private async _put({ id, orderId, nick }: PutBugTarget): Promise<void> {
    if (this._isPutting) return;
    this._isPutting = true;
    const result = await putBugOnTarget({
      targetMemberId: id,
      targetFamilyId: this._familyId,
      orderId,
      nick,
      bugStock: this._bugStock,
      onStockChange: (stock) => {
        this._bugStock = stock;
      },
    });
    this._isPutting = false;
    if (result.ok && this.isValid) this._list.markPutDone(id, result.rewardAmount);
  }

  private async _pretendToPut(target: PutBugTarget): Promise<void> {
    if (this._bugStock === 0) {
      const onBuy = (preview: BuyPreview) => {
        this._bugStock = stockAfterBuyPreview(preview);
        return this._pretendToPut(target);
      };
      await openRevengeStockPopup({ kind: 'bug', useDemo: true, onBuy });
      return;
    }
    this._bugStock--;
    this._list.markPutDone(target.id);
    this.showToast(bugPutText(target.nick));
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GuestPutBugPopup: GuestPutBugPopup;
  }
}
