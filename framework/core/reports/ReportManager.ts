/*
 * Posts texts to the log server as forms and remembers what it sent, so that repeats cost no
 * request. The public methods differ in the field and type they pass to `_send`, which checks,
 * masks, deduplicates and posts. Page errors come in through a global listener and go to whichever
 * reporter the program holds at that moment.
 */
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { HttpUtil } from '#framework/bridge/HttpUtil';
import type { Reporter } from '#framework/core/GameProfile';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord } from '#framework/core/helpers/record';
import { LoggerManager } from '#framework/core/LoggerManager';
import { DataManager } from '#framework/core/legacy/data/DataManager';
import { program } from '#framework/core/program';

const PATH = '/v1/game_center/front_log';

export const ReportLogType = { INFO: 1, ERROR: 2, DEBUG: 3 } as const;
export type ReportLogType = (typeof ReportLogType)[keyof typeof ReportLogType];

/** Sends errors and notes to the server's log, each text once. Never fails its caller. */
export class ReportManager implements Reporter {
  readonly reportName = program.profile.reportName;
  /**
   * Holds the JSON of each entry: user id, field and masked text. The report name and type aren't
   * part of it, so the same text under another name isn't sent again.
   */
  private readonly _sent = new Set<string>();

  reportError(text: string, name = this.reportName, type: ReportLogType = ReportLogType.ERROR): void {
    // The promise is dropped on purpose of the signature: callers get no result and can't wait for
    // the post.
    void this._send('error_info', text, name, type);
  }

  reportInfo(text: string, name = this.reportName, type: ReportLogType = ReportLogType.INFO): void {
    void this._send('log_info', text, name, type);
  }

  private async _send(
    field: 'error_info' | 'log_info',
    text: string,
    name: string,
    type: ReportLogType,
  ): Promise<void> {
    if (program.DEBUG) return;
    const logger = program.getInstance(LoggerManager);
    // No game sets the base model up. The member is named by the headers that go with every request.
    const { userId = '', appId = '' } = program.getInstance(DataManager).base ?? {};
    if (!userId) logger.warn('用户ID为空');
    if (!appId) logger.warn('AppId为空');
    if (!name) {
      logger.warn('reportName为空');
      return;
    }
    // Masking precedes the comparison, so two texts that differ just in a masked credential count
    // as one.
    const info = JSON.stringify({ user_id: userId, [field]: maskCredentials(text) });
    if (this._sent.has(info)) return;
    // Added before the post is awaited, so that an identical report arriving meanwhile is stopped.
    // A refused one stays in the set and isn't tried again.
    this._sent.add(info);
    const server = program.apiServer || ApiConfig.baseUrl;
    const answer = await program.getInstance(HttpUtil).post(server + PATH, {
      app_id: appId,
      game_type: name,
      log_type: type,
      [field]: info,
    });
    const { ret_code, code } = asRecord(answer);
    // `ret_code` wins when both are there. An answer with neither number is treated as refused.
    if ((ret_code ?? code) !== 0) console.error('上报失败  code = ', code);
  }
}

/** For the page's errors that nobody caught. */
export function reportUncaught({ message, filename, lineno, colno }: ErrorEvent): void {
  const text = `Error: ${message} at ${filename}:${lineno}:${colno}`;
  // The console gets a masked text here, while the reporter is given the raw one and masks it in
  // `_send`.
  console.error(maskCredentials(text));
  program.reporter.reportError(text);
}

// The optional call lets the module load where there is no global `addEventListener`.
globalThis.addEventListener?.('error', reportUncaught);
