import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf } from '#framework/core/helpers/record';
import { mapOf } from './readers';

export enum BuildingId {
  Castle = 1,
  Mill = 2,
  Barracks = 3,
  ExpeditionCamp = 4,
  RelationTree = 5,
  WatchTower = 6,
  Arena = 7,
}

export enum BuildingState {
  Empty = 0,
  Normal = 1,
  Upgrading = 2,
  Locked = 3,
}

export interface Building {
  buildId: number;
  level: number;
  state: BuildingState;
  upgradeEndTime: number;
}

/** The buildings of the castle town. */
export class BuildingModel extends BaseModel<{
  'building:updated': [{ buildId: number }?];
  'castle:levelUp': [{ level: number }];
  'building:upgradeStart': [{ buildId: number; endTime: number }];
  'building:upgradeComplete': [{ buildId: number; level: number }];
}> {
  private _buildings = new Map<number, Building>();

  get castleLevel(): number {
    return this.getLevel(BuildingId.Castle);
  }

  get millLevel(): number {
    return this.getLevel(BuildingId.Mill);
  }

  get barracksLevel(): number {
    return this.getLevel(BuildingId.Barracks);
  }

  getBuilding(buildId: number): Building | undefined {
    return this._buildings.get(buildId);
  }

  getLevel(buildId: number): number {
    return this.getBuilding(buildId)?.level ?? 0;
  }

  updateFromServer({ buildings }: Fields): void {
    this._buildings =
      mapOf(buildings, 'buildId', (record) => ({
        ...record,
        buildId: numberOf(record, 'buildId'),
        level: numberOf(record, 'level'),
        state: numberOf(record, 'state'),
        upgradeEndTime: numberOf(record, 'upgradeEndTime'),
      })) ?? this._buildings;
    this.notify('building:updated');
  }

  /** Each level of the castle opens the building with the next id. */
  isUnlocked(buildId: number): boolean {
    return buildId in BuildingId && this.castleLevel >= buildId - BuildingId.Castle;
  }

  canUpgrade(buildId: number): { ok: boolean; reason?: string } {
    const building = this.getBuilding(buildId);
    if (!building) return { ok: false, reason: 'building_not_exist' };
    return building.state === BuildingState.Upgrading
      ? { ok: false, reason: 'already_upgrading' }
      : { ok: true };
  }

  updateBuilding(building: Building): void {
    const { buildId, level } = building;
    this._buildings.set(buildId, building);
    this.notify('building:updated', { buildId });
    if (buildId === BuildingId.Castle) this.notify('castle:levelUp', { level });
  }

  startUpgrade(buildId: number, endTime: number): void {
    const building = this.getBuilding(buildId);
    if (!building) return;
    this._buildings.set(buildId, { ...building, state: BuildingState.Upgrading, upgradeEndTime: endTime });
    this.notify('building:upgradeStart', { buildId, endTime });
  }

  completeUpgrade(buildId: number): void {
    const building = this.getBuilding(buildId);
    if (!building) return;
    const level = building.level + 1;
    this._buildings.set(buildId, { ...building, level, state: BuildingState.Normal, upgradeEndTime: 0 });
    this.notify('building:upgradeComplete', { buildId, level });
  }
}
