import type { Node } from '#engine/scene/Node';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import type { GardenStealerRecord } from '#games/garden/social/visiting/GardenStealTypes';
import { writeTexts } from '#games/garden/ui/words';
import { GardenMemberListPopup } from './GardenMemberListPopup';
import { timeAgo } from './timeAgo';

/** The mailbox: who plucked what from the owner's garden, and the way into theirs. */
export class GardenVisitorRecordPopup extends GardenMemberListPopup {
  override prefabPath = 'prefab/daduzaru/popup/friends/GardenVisitorRecordPopup';

  /** Given `items` are shown without asking the server. */
  override async onOpen(data?: { items?: GardenStealerRecord[] }): Promise<void> {
    writeTexts(this.node, { TitleLabel: 'daduzaru_visitor_record_title' });
    this.refresh([]);
    await super.onOpen(data);
    const records = data?.items ?? (await GardenStealService.fetchStealerList());
    if (this.isValid) this.refresh(records ?? []);
  }

  refresh(records: readonly GardenStealerRecord[]): void {
    setShown(this.node, 'EmptyLabel', records.length === 0);
    this._list.show = (row, index) => this._drawRecord(row, records[index]!);
    this._list.fill(records.length);
    void this._list.scrollToIndex(0);
  }

  private _drawRecord(row: Node, record: GardenStealerRecord): void {
    // Where there is nothing to pluck, this may be the player's own deed, or the flowers may ripen any moment.
    const { pluckedHosts } = dataCenter().gardenSceneMode;
    this._drawMember(row, record, record.canSteal || !pluckedHosts.includes(record.hostUserId));
    write(row, 'DescLabel', record.summaryText);
    write(row, 'TimeLabel', timeAgo(record.stolenAt, Math.floor(Date.now() / 1000)));
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenVisitorRecordPopup: GardenVisitorRecordPopup;
  }
}
