import { EventTarget } from '#engine/scene/EventTarget';
import type { Fields } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';

/** A game's models by the keys under which they are found. */
export type ModelTable = Record<string, new () => object>;

/** The data center as one game knows it: `App.instance.dataCenter as DataCenterOf<typeof models>`. */
export type DataCenterOf<Models extends ModelTable> = DataCenter & {
  readonly [Key in keyof Models]: InstanceType<Models[Key]>;
};

interface Model {
  updateFromServer?(record: Fields): void;
  reset?(): void;
}

/** Holds the models of the game's profile, one of each, as fields named by their keys. */
export class DataCenter {
  readonly event = new EventTarget<{ 'datacenter:initialized': []; 'datacenter:reset': [] }>();
  private readonly _profile = program.profile;

  constructor() {
    this._create(Object.keys(this._profile.models));
  }

  static get instance(): DataCenter {
    return program.getInstance(DataCenter);
  }

  /** Tells the model that wants to know who plays, if that is known. `bagData` is for the model `bag`, and so on. */
  async init({ userData = {}, ...others }: Record<`${string}Data`, Fields | undefined> = {}): Promise<void> {
    if (Object.keys(userData).length > 0)
      this._model(this._profile.userModel)?.updateFromServer?.({ user: userData });
    for (const [name, data] of Object.entries(others))
      if (data) this._model(name.replace(/Data$/, ''))?.updateFromServer?.(data);
    this.event.emit('datacenter:initialized');
  }

  /** Replaces the models with fresh ones. Listeners stay with the old ones. */
  reset(): void {
    const { models, lastingModels, timedModels } = this._profile;
    for (const key of timedModels) this._model(key)?.reset?.();
    this._create(Object.keys(models).filter((key) => !lastingModels.includes(key)));
    this.event.emit('datacenter:reset');
  }

  listenModel<E extends Record<string, unknown[]>, K extends keyof E & string>(
    model: EventTarget<E>,
    event: K,
    callback: (...args: E[K]) => unknown,
    target?: object,
  ): void {
    model.on(event, callback, target);
  }

  unlistenModel<E extends Record<string, unknown[]>, K extends keyof E & string>(
    model: EventTarget<E>,
    event: K,
    callback: (...args: E[K]) => unknown,
    target?: object,
  ): void {
    model.off(event, callback, target);
  }

  private _create(keys: string[]): void {
    for (const key of keys) Reflect.set(this, key, new this._profile.models[key]!());
  }

  private _model(key: string): Model | undefined {
    return Reflect.get(this, key) as Model | undefined;
  }
}
