/*
 * Creates models and keeps them in a list so that one clear reaches them all. setup makes the base
 * model by the same path, so it is cleared with the others.
 */
import { LoggerManager } from '#framework/core/LoggerManager';
import { program } from '#framework/core/program';
import { BaseModel2 } from './BaseModel2';
import type { IDataModel } from './IDataModel';

/** The older model registry, `GFM.DataMgr`. The games' models are in `DataCenter`. */
export class DataManager {
  private readonly _tModel: IDataModel[] = [];
  private _base: BaseModel2 | undefined;

  /** Undefined until `setup` has run. */
  get base(): BaseModel2 | undefined {
    return this._base;
  }

  async setup(): Promise<void> {
    this._base = this.newModel(BaseModel2);
    await this._base.setup();
    program.getInstance(LoggerManager).log('DataManager setup');
  }

  newModel<T extends IDataModel>(Model: new () => T): T {
    const model = new Model();
    // Nothing takes a model off the list, so it lives as long as the manager, and a second setup
    // would add another base model.
    this._tModel.push(model);
    return model;
  }

  clear(): void {
    for (const model of this._tModel) model.clear();
  }
}
