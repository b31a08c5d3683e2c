import { fetchText, isReadable } from '#framework/bridge/fetchText';
import { GFMFormData } from '#framework/bridge/GFMFormData';
import { hostRequest } from '#framework/bridge/hostRequest';
import { MockAuthRefresh } from '#framework/bridge/MockAuthRefresh';
import { EWebGameEvent, EWebGameEventBack } from '#framework/bridge/messages';
import { type Fields, isRecord, textOf, toText } from '#framework/core/helpers/record';
import { singleFlight } from '#framework/core/helpers/singleFlight';
import { LoggerManager } from '#framework/core/LoggerManager';
import { program } from '#framework/core/program';

/** The client's own result codes, next to the servers' codes and HTTP statuses. */
export const HTTP_RESULT = { OK: 0, TIMEOUT: -9999, ERROR: -10000, NOCONNECT: -10001 } as const;

export const HTTP_POST_CONTENT_TYPE = { JSON: 0, FORMDATA: 1, URLENCODED: 2 } as const;
export type HttpPostContentType = (typeof HTTP_POST_CONTENT_TYPE)[keyof typeof HTTP_POST_CONTENT_TYPE];

/** How a request ends that got no JSON answer; `code` is the HTTP status where there is one. */
export interface HttpFailure {
  code: number;
  error: string;
}

type HeaderFields = Record<string, string>;

const REFRESH_TIMEOUT = 8000;

const logger = () => program.getInstance(LoggerManager);

const encode: Record<HttpPostContentType, (fields: Fields) => [type: string, body: BodyInit]> = {
  [HTTP_POST_CONTENT_TYPE.JSON]: (fields) => ['application/json;charset=utf-8', JSON.stringify(fields)],
  [HTTP_POST_CONTENT_TYPE.FORMDATA]: (fields) => {
    const form = new GFMFormData();
    for (const [name, value] of Object.entries(fields)) form.append(name, value);
    return [GFMFormData.contentType, form.arrayBuffer];
  },
  [HTTP_POST_CONTENT_TYPE.URLENCODED]: (fields) => ['application/x-www-form-urlencoded', keyObject(fields)],
};

/** The fields as "name=value&…". Nothing is escaped here: callers do that where it is needed. */
export function keyObject(fields: Fields): string {
  return Object.entries(fields)
    .map(([name, value]) => `${name}=${value}`)
    .join('&');
}

/**
 * The one road to the servers. `get` and `post` never fail: they give the server's JSON answer, unread, or an
 * `HttpFailure`. When a server refuses the token, one refresh serves all requests that wait for it.
 */
export class HttpUtil {
  timeout = 30_000;
  /** How often one request is sent at most. */
  maxRetryCount = 3;
  /** Sent with every request. */
  headers: HeaderFields = {};

  private readonly _unanswered = new Set<Promise<unknown>>();

  /** Gets a new token for the shared headers; false when there is none. Never fails. */
  readonly refreshAuth = singleFlight(async (): Promise<boolean> => {
    try {
      return await (MockAuthRefresh.shouldUse()
        ? this._refreshAuthByMockLogin()
        : this._refreshAuthByNative());
    } catch {
      return false;
    }
  });

  async setup(): Promise<void> {
    logger().log('HttpUtil setup');
  }

  addHeader(name: string, value: string): void {
    if (this.headers[name]) logger().warn(`Header ${name} already exists, overwriting value.`);
    this.headers[name] = value;
  }

  removeHeader(name: string): void {
    delete this.headers[name];
  }

  clearHeaders(): void {
    this.headers = {};
  }

  async get(address: string, query?: Fields | null): Promise<unknown> {
    const full = query ? `${address}?${keyObject(query)}` : address;
    logger().log(`get url: ${full}`);
    return this._sendRequest(full, { method: 'GET', headers: { ...this.headers } });
  }

  async post(
    address: string,
    fields: Fields,
    encoding: HttpPostContentType = HTTP_POST_CONTENT_TYPE.FORMDATA,
  ): Promise<unknown> {
    try {
      const [type, body] = encode[encoding]?.(fields) ?? [];
      const headers = { ...(type && { 'Content-Type': type }), ...this.headers };
      return await this._sendRequest(address, { method: 'POST', headers, body });
    } catch (error) {
      return { code: HTTP_RESULT.ERROR, error: String(error) } satisfies HttpFailure;
    }
  }

  /** Settles when all requests that are under way now have ended. */
  async whenAnswered(): Promise<void> {
    await Promise.all(this._unanswered);
  }

  private _sendRequest(address: string, init: RequestInit & { headers: HeaderFields }): Promise<unknown> {
    const answer = this._sendWithToken(address, init);
    this._unanswered.add(answer);
    return answer.finally(() => this._unanswered.delete(answer));
  }

  private async _sendWithToken(
    address: string,
    init: RequestInit & { headers: HeaderFields },
  ): Promise<unknown> {
    for (let sent = 1; ; sent += 1) {
      const { status, result } = await this._sendOnce(address, init);
      if (status !== 401 || sent >= this.maxRetryCount) return result;
      // The answer may be to an older token than the one that another request's refresh has brought meanwhile.
      const isRenewed = init.headers.Authorization !== this.headers.Authorization;
      if (!isRenewed && !(await this.refreshAuth())) return result;
      init.headers.Authorization = this.headers.Authorization ?? '';
    }
  }

  private async _sendOnce(address: string, init: RequestInit): Promise<{ status: number; result: unknown }> {
    const reply = await fetchText(address, init, this.timeout);
    const { outcome, status, text } = reply;
    if (outcome === 'timeout') {
      return {
        status,
        result: { code: HTTP_RESULT.TIMEOUT, error: 'Request timeout' } satisfies HttpFailure,
      };
    }
    if (isReadable(reply)) {
      try {
        return { status, result: JSON.parse(text) };
      } catch {
        // Not JSON: the failure below quotes the text.
      }
    }
    const code = status || (outcome === 'failed' ? HTTP_RESULT.NOCONNECT : HTTP_RESULT.ERROR);
    const error = `Request error  status:${status}  responseText:${text}`;
    return { status, result: { code, error } satisfies HttpFailure };
  }

  private async _refreshAuthByNative(): Promise<boolean> {
    console.log('[HttpUtil] sending DaDuzaru_AuthRefresh to native...');
    const answer = await hostRequest({
      event: EWebGameEvent.DADUZARU_AUTH_REFRESH,
      answer: EWebGameEventBack.DADUZARU_AUTH_REFRESH_BACK,
      timeoutMs: REFRESH_TIMEOUT,
    });
    if (answer === undefined) {
      logger().warn(`[HttpUtil] refreshAuth timeout after ${REFRESH_TIMEOUT}ms`);
      return false;
    }
    const token = isRecord(answer) ? textOf(answer, 'access_token', 'auth') : toText(answer);
    const success = isRecord(answer) && 'success' in answer ? Boolean(answer.success) : token !== '';
    if (!success || !token) {
      console.warn('[HttpUtil] refreshAuth got invalid token, success=', success);
      return false;
    }
    this.headers.Authorization = token;
    console.log('[HttpUtil] refreshAuth success, token updated');
    return true;
  }

  private async _refreshAuthByMockLogin(): Promise<boolean> {
    const token = await MockAuthRefresh.refresh(this.headers, REFRESH_TIMEOUT);
    if (!token) {
      console.warn('[HttpUtil] mock auth login response has no token');
      return false;
    }
    this.headers.Authorization = token;
    console.log('[HttpUtil] mock auth login success, token updated');
    return true;
  }
}
