import { BaseModel } from '#framework/core/BaseModel';
import { ConfigManager } from '#framework/core/legacy/ConfigManager';

/** Configuration tables of its own; the start loads only those of `App`. */
export class ConfigModel extends BaseModel<{ 'config:loaded': [] }> {
  readonly manager = new ConfigManager();

  async loadAll(): Promise<void> {
    await this.manager.loadAll();
    this.notify('config:loaded');
  }
}
