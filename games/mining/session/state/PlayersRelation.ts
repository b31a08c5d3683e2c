import { latest } from '#framework/core/helpers/latest';
import { MiningRelationApi, pairKey } from '#games/mining/api/MiningRelationApi';
import type { MicModel } from '#games/mining/room/mic/MicModel';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import type { MiningModel } from '#games/mining/session/model/MiningModel';

/** Keeps the mic model's relation that of the two who sit on the players' seats now. */
export class PlayersRelation {
  private readonly _mining: MiningModel;
  private readonly _mic: MicModel;
  private readonly _newRequest = latest();
  private _relationKey = '';
  /** Stands for the refresh that is waiting to run. */
  private _queuedRefresh: object | null = null;

  constructor(mining: MiningModel, mic: MicModel) {
    this._mining = mining;
    this._mic = mic;
  }

  /** After a change of seats. Asks the server unless the relation is known and still the same pair's. */
  sync(isForced = false): void {
    const [oneId, otherId] = PLAYER_SEATS.map((micNum) => this._mic.occupantAt(micNum)?.encId);
    if (!oneId || !otherId) {
      this._forgetPair();
      this._mic.setRelation(null);
      return;
    }
    const key = pairKey([oneId, otherId]);
    if (this._relationKey && this._relationKey !== key) this._mic.setRelation(null);
    this._relationKey = key;
    if (!isForced && this._mic.relation.type !== 'none') return;
    const isLatest = this._newRequest();
    void MiningRelationApi.resolvePair({ roomId: this._mining.roomId, oneId, otherId }).then((relation) => {
      if (isLatest()) this._mic.setRelation(relation);
    });
  }

  /** Asks anew, past the cache. One change is often told in several ways at once, so this is debounced. */
  refresh(): void {
    if (this._queuedRefresh) return;
    const refresh = {};
    this._queuedRefresh = refresh;
    queueMicrotask(() => {
      if (this._queuedRefresh !== refresh) return;
      this._queuedRefresh = null;
      MiningRelationApi.reset();
      this.sync(true);
      this._mic.refreshRelations();
    });
  }

  reset(): void {
    this._forgetPair();
    this._queuedRefresh = null;
    MiningRelationApi.reset();
  }

  private _forgetPair(): void {
    this._newRequest();
    this._relationKey = '';
  }
}
