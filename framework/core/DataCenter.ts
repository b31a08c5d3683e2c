import type { Fields } from '#framework/core/record';

/** A game's models by the keys under which they are found. */
export type ModelTable = Record<string, new () => object>;

/** The data center as one game knows it: `App.instance.dataCenter as DataCenterOf<typeof models>`. */
export type DataCenterOf<Models extends ModelTable> = DataCenter & {
  readonly [Key in keyof Models]: InstanceType<Models[Key]>;
};

/** Holds the game's models, one of each, as fields named by their keys. */
export class DataCenter {
  constructor(models: ModelTable) {
    for (const [key, Model] of Object.entries(models)) Object.assign(this, { [key]: new Model() });
  }

  /** Tells the model under this key who plays, if that is known. */
  init(userModel: string, userData: Fields): void {
    if (Object.keys(userData).length === 0) return;
    const models = this as unknown as Record<string, { updateFromServer(record: Fields): void } | undefined>;
    models[userModel]?.updateFromServer({ user: userData });
  }
}
