import type { Component } from '#engine/scene/Component';
import { GFM } from '#framework/core/GFM';
import { textOf } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import { DADUZARU_ADD_PLAYMATE_RESULT_INTERNAL } from '#games/garden/hostEvents';
import { t } from '#games/garden/ui/words';
import { ButlerService } from './butler/ButlerService';
import type { PlaymateRecommendItem } from './butler/ButlerTypes';

/** The recommended playmates that a popup lists, and which of them the owner has asked. */
export class PlaymateOffers {
  items: PlaymateRecommendItem[] = [];

  /** What the analytics call the popup. */
  private readonly _popupTitle: string;

  constructor(popupTitle: string) {
    this._popupTitle = popupTitle;
  }

  /** A failure gives an empty list. */
  async load(scene?: string): Promise<void> {
    this.items = (await ButlerService.loadPlaymateRecommend(scene)) ?? [];
  }

  /** The item stays as it is until the host says that the request has gone out. */
  ask(index: number): void {
    const item = this.items[index];
    if (!item || item.applied) return;
    GardenDataStatics.trackCommonPopupClick(this._popupTitle, 'add_friend', item.memberId);
    if (!ButlerService.requestAddPlaymate(item.id, item.avatarUrl))
      Toast.show(t('daduzaru_butler_unlock_guide_add_fail'));
  }

  /** Marks items as the host answers, for as long as the popup lives. */
  followHost(popup: Component, onApplied: (index: number) => void): void {
    popup.listen(GFM.EventMgr, DADUZARU_ADD_PLAYMATE_RESULT_INTERNAL, (result: unknown) => {
      const id = textOf(result, 'id');
      const item = id ? this.items.find((candidate) => candidate.id === id) : undefined;
      if (!item || item.applied) return;
      item.applied = true;
      onApplied(this.items.indexOf(item));
    });
  }
}
