/*
 * Holds the identifiers as plain fields, with defaults that setup replaces from the page's query.
 * They aren't part of the record that IDataModel stores under the name "base".
 */
import { program } from '#framework/core/program';
import { IDataModel } from './IDataModel';

/** The identifiers of application, game, member and round, which go with error reports. */
export class BaseModel2 extends IDataModel {
  appId = '100020';
  gameId = '100020';
  /** Empty when nobody is logged in. */
  userId = '123456789';
  uid = '';
  gameRoundId = '';
  params: unknown = null;

  constructor() {
    super('base');
  }

  async setup(): Promise<void> {
    this.parseUrlParams();
  }

  parseUrlParams(): void {
    try {
      const query = new URLSearchParams(globalThis.location?.search);
      // With || an empty parameter counts as missing: "?gameId=7&appId=" changes gameId and keeps
      // appId. Without a location the query is empty and both stay as they are.
      this.gameId = query.get('gameId') || this.gameId;
      this.appId = query.get('appId') || this.appId;
      console.log(
        `[BaseModel] URL 参数解析完成: gameId=${this.gameId}, appId=${this.appId}, env=${query.get('env')}, DEBUG=${program.DEBUG}`,
      );
    } catch (error) {
      console.warn('[BaseModel] URL 参数解析失败:', error);
    }
  }

  override clear(): void {
    this.appId = '';
    this.gameId = '';
    this.userId = '';
    this.params = null;
  }
}
