import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf, recordsOf } from '#framework/core/helpers/record';
import { nowInSeconds } from './readers';

/** Rank, opponents and the day's challenges. */
export class ArenaModel extends BaseModel<{
  'arena:updated': [];
  'arena:opponentsUpdated': [{ opponents: Fields[] }];
  'arena:challenged': [{ opponentId: string; win: boolean; scoreChange: number }];
  'arena:dailyReset': [];
}> {
  private _data = read({});

  get data(): ReturnType<typeof read> {
    const { opponents, history } = this._data;
    return { ...this._data, opponents: [...opponents], history: [...history] };
  }

  get remainingFreeCount(): number {
    return Math.max(0, this._data.dailyFreeCount - this._data.dailyUsedCount);
  }

  updateFromServer(payload: Fields): void {
    this._data = read(payload);
    this.notify('arena:updated');
  }

  updateOpponents(opponents: Fields[]): void {
    this._data.opponents = [...opponents];
    this.notify('arena:opponentsUpdated', { opponents });
  }

  recordChallenge(opponentId: string, win: boolean, scoreChange: number): void {
    this._data.dailyUsedCount += 1;
    this._data.score += scoreChange;
    this._data.history.unshift({ opponentId, win, scoreChange, time: nowInSeconds() });
    this.notify('arena:challenged', { opponentId, win, scoreChange });
  }

  resetDaily(): void {
    this._data.dailyUsedCount = 0;
    this.notify('arena:dailyReset');
  }
}

function read(payload: Fields) {
  return {
    rank: numberOf(payload, 'rank'),
    score: numberOf(payload, 'score'),
    dailyFreeCount: numberOf(payload, 'dailyFreeCount', 5),
    dailyUsedCount: numberOf(payload, 'dailyUsedCount'),
    opponents: recordsOf(payload, 'opponents'),
    history: recordsOf(payload, 'history'),
  };
}
