import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, isRecord, toId, toNumber } from '#framework/core/helpers/record';

export enum BattleType {
  PVE = 'pve',
  PVP = 'pvp',
  Expedition = 'expedition',
  SquadMission = 'squad_mission',
  Arena = 'arena',
}

export enum BattleResult {
  Win = 'win',
  Lose = 'lose',
  Draw = 'draw',
}

/** The heroes' ids; null for an empty slot. */
export type Formation = (string | null)[];

/** The formation of heroes with their soldiers, the battle under way and those before it. */
export class BattleModel extends BaseModel<{
  'battle:updated': [];
  'formation:changed': [{ formation: Formation }];
  'soldierAssignment:changed': [{ heroId: string; count: number }];
  'soldierAssignment:auto': [{ remain: number }];
  'battle:started': [Fields];
  'battle:ended': [Fields];
}> {
  private _currentBattle: Fields | null = null;
  private _formation: Formation = [null, null, null];
  private _soldierAssignment = new Map<string, number>();
  private _battleHistory: Fields[] = [];

  get currentBattle(): Fields | null {
    return this._currentBattle;
  }

  get formation(): Formation {
    return [...this._formation];
  }

  get battleHistory(): Fields[] {
    return [...this._battleHistory];
  }

  getAssignedSoldiers(heroId: string): number {
    return this._soldierAssignment.get(heroId) ?? 0;
  }

  /** Heroes have no power yet. */
  getTotalPower(): number {
    return 0;
  }

  /** What the payload lacks is kept. */
  updateFromServer({ formation, soldierAssignment, battleHistory }: Fields): void {
    if (Array.isArray(formation)) this._formation = formation.map((heroId) => toId(heroId) || null);
    if (isRecord(soldierAssignment))
      this._soldierAssignment = new Map(
        Object.entries(soldierAssignment).map(([id, n]) => [id, toNumber(n)]),
      );
    if (Array.isArray(battleHistory)) this._battleHistory = battleHistory.filter(isRecord);
    this.notify('battle:updated');
  }

  setFormation(formation: Formation): void {
    this._formation = [...formation];
    this.notify('formation:changed', { formation });
  }

  assignSoldiers(heroId: string, count: number): void {
    this._soldierAssignment.set(heroId, count);
    this.notify('soldierAssignment:changed', { heroId, count });
  }

  /** Fills up the heroes in the formation's order, as far as the soldiers go. */
  autoAssignSoldiers(available: number, capacityByHero: Record<string, number>): void {
    let remain = available;
    this._soldierAssignment.clear();
    for (const heroId of this._formation.slice(0, 3)) {
      if (!heroId) continue;
      const count = Math.min(capacityByHero[heroId] ?? 0, remain);
      this._soldierAssignment.set(heroId, count);
      remain -= count;
    }
    this.notify('soldierAssignment:auto', { remain });
  }

  startBattle(battle: Fields & { type: BattleType }): void {
    this._currentBattle = battle;
    this.notify('battle:started', battle);
  }

  endBattle(result: BattleResult, rewards?: unknown, losses?: unknown): void {
    if (!this._currentBattle) return;
    const battle = { ...this._currentBattle, result, rewards, losses };
    this._currentBattle = battle;
    this._battleHistory.push(battle);
    this.notify('battle:ended', battle);
    // A listener may have started the next one.
    if (this._currentBattle === battle) this._currentBattle = null;
  }
}
