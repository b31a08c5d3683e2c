/*
 * Answers lookups by id, or by id and level, from maps that nothing here fills, so these lookups
 * give undefined. The mill's settings are the exception: they have values, but only once `loadAll`
 * has run.
 */
import type { Fields } from '#framework/core/helpers/record';

const MILL = { matureProtectTime: 300, maxStealPercent: 0.3, perPersonStealPercent: 0.05, maxStealTimes: 6 };

const table = () => new Map<number | string, Fields>();

/** The configuration of the garden's earlier strategy game. Its tables have no source, so they stay empty. */
export class ConfigManager {
  private readonly _heroes = table();
  private readonly _buildings = table();
  private readonly _soldiers = table();
  private readonly _skills = table();
  private readonly _equipments = table();
  private readonly _expeditions = table();
  private readonly _items = table();
  private _mill: typeof MILL | undefined;

  async loadAll(): Promise<void> {
    // A copy, so that a caller who changes the settings leaves the constant as it is. Loading
    // again brings the initial values back.
    this._mill = { ...MILL };
  }

  getHeroConfig(id: number): Fields | undefined {
    return this._heroes.get(id);
  }

  /**
   * The level is part of the key, as text: level 3 of building 12 is "12_3". Skills do the same,
   * while the other tables use the bare number.
   */
  getBuildingConfig(buildId: number, level: number): Fields | undefined {
    return this._buildings.get(`${buildId}_${level}`);
  }

  getSoldierConfig(id: number): Fields | undefined {
    return this._soldiers.get(id);
  }

  getSkillConfig(skillId: number, level: number): Fields | undefined {
    return this._skills.get(`${skillId}_${level}`);
  }

  getEquipConfig(id: number): Fields | undefined {
    return this._equipments.get(id);
  }

  getExpeditionConfig(id: number): Fields | undefined {
    return this._expeditions.get(id);
  }

  getItemConfig(id: number): Fields | undefined {
    return this._items.get(id);
  }

  getMillConfig(): typeof MILL | undefined {
    return this._mill;
  }
}
