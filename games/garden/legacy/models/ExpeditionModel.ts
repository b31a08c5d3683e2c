/*
 * Tracks the campaign's stages by id and the stage that the player has reached. The server's
 * payload fills the map; `clearStage` then records a win locally, keeps the best result and opens
 * the following stage. Reading goes through `getAllStages`, whose order by id the search for the
 * highest cleared stage relies on.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf } from '#framework/core/helpers/record';
import { mapOf } from './readers';

/**
 * The numbers are those that a payload carries in `status`.
 */
export enum ExpeditionStageStatus {
  Locked = 0,
  Unlocked = 1,
  Cleared = 2,
}

export interface ExpeditionStage {
  stageId: number;
  status: ExpeditionStageStatus;
  stars: number;
  /** 0 before the first win. */
  bestTime: number;
  challengeCount: number;
}

/** The stages of the campaign. */
export class ExpeditionModel extends BaseModel<{
  'expedition:updated': [];
  'expedition:cleared': [{ stageId: number; stars: number }];
}> {
  private _stages = new Map<number, ExpeditionStage>();
  private _currentStageId = 1;

  get currentStageId(): number {
    return this._currentStageId;
  }

  getAllStages(): ExpeditionStage[] {
    return [...this._stages.values()].sort((a, b) => a.stageId - b.stageId);
  }

  /** Also true of a stage that the server hasn't named. */
  isStageUnlocked(stageId: number): boolean {
    return this._stages.get(stageId)?.status !== ExpeditionStageStatus.Locked;
  }

  getMaxClearedStage(): number {
    const cleared = this.getAllStages().filter(({ status }) => status === ExpeditionStageStatus.Cleared);
    return cleared.at(-1)?.stageId ?? 0;
  }

  updateFromServer(payload: Fields): void {
    this._stages =
      mapOf(payload.stages, 'stageId', (record) => ({
        stageId: numberOf(record, 'stageId'),
        status: numberOf(record, 'status'),
        stars: numberOf(record, 'stars'),
        bestTime: numberOf(record, 'bestTime'),
        challengeCount: numberOf(record, 'challengeCount'),
      })) ?? this._stages;
    this._currentStageId = numberOf(payload, 'currentStageId', 1);
    this.notify('expedition:updated');
  }

  clearStage(stageId: number, stars: number, time: number): void {
    const stage = this._stages.get(stageId);
    if (!stage) return;
    stage.status = ExpeditionStageStatus.Cleared;
    stage.stars = Math.max(stage.stars, stars);
    // A `bestTime` of 0 means no win yet, so `||` puts this run's time in its place; a plain
    // minimum would stay 0 for good. A first win in 40 gives 40, and a later one in 60 keeps 40.
    stage.bestTime = Math.min(stage.bestTime || time, time);
    stage.challengeCount += 1;
    const next = this._stages.get(stageId + 1);
    // Only a locked stage is raised, so replaying a stage doesn't turn a cleared successor back
    // into an unlocked one.
    if (next?.status === ExpeditionStageStatus.Locked) next.status = ExpeditionStageStatus.Unlocked;
    // Replays don't move the player back: with 5 as the current stage, clearing 3 leaves 5 and
    // clearing 5 gives 6.
    if (stageId >= this._currentStageId) this._currentStageId = stageId + 1;
    this.notify('expedition:cleared', { stageId, stars });
  }
}
