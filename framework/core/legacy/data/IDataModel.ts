import { type Fields, isRecord } from '#framework/core/helpers/record';
import { LoggerManager } from '#framework/core/LoggerManager';
import { pageStorage } from '#framework/core/pageStorage';
import { program } from '#framework/core/program';

/** The older kind of model: one record, kept on the device as JSON under a key without the game's prefix. */
export class IDataModel {
  private _dLocalData: Fields = {};

  constructor(readonly modelName = 'default') {
    this.LoadStorage();
  }

  /** A missing or unreadable record is replaced by an empty one. */
  LoadStorage(): void {
    this._dLocalData = {};
    try {
      const stored: unknown = JSON.parse(pageStorage().getItem(this._key) ?? 'null');
      if (isRecord(stored)) {
        this._dLocalData = stored;
        return;
      }
    } catch {
      program.getInstance(LoggerManager).warn('读取异常 初始化');
    }
    this.Save();
  }

  Get(field: string, fallback: unknown = null): unknown {
    return this._dLocalData[field] ?? fallback;
  }

  /** Says whether the value changed; over a falsy value it always does. Doesn't save. */
  Set(field: string, value: unknown): boolean {
    const current = this._dLocalData[field];
    // biome-ignore lint/suspicious/noDoubleEquals: a number and its decimal text count as equal
    if (current && current == value) return false;
    this._dLocalData[field] = value;
    return true;
  }

  Save(): void {
    try {
      pageStorage().setItem(this._key, JSON.stringify(this._dLocalData));
    } catch {
      // With a full storage, the model lasts for this run only.
    }
  }

  /** For subclasses: forgets what belongs to the session. */
  clear(): void {}

  private get _key(): string {
    return `model_${this.modelName}`;
  }
}
