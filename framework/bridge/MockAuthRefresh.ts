import { fetchText, isReadable } from '#framework/bridge/fetchText';
import { hostPresent } from '#framework/bridge/hostPresent';
import { type DevRefreshConfig, LocalDevConfig } from '#framework/bridge/LocalDevConfig';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord, recordOf, textOf } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';

type HeaderFields = Record<string, string>;

/** Gets a new token by the developer's own login, where no host can give one. */
export class MockAuthRefresh {
  static shouldUse(): boolean {
    return !hostPresent();
  }

  /** The token; "" on any failure. It isn't fetched through `HttpUtil`, whose own token refresh waits for this one. */
  static async refresh(current: HeaderFields | null, timeoutMs: number): Promise<string> {
    await LocalDevConfig.load();
    const config = LocalDevConfig.getRefreshConfig();
    const body = JSON.stringify({ code: config.code, id: config.id, scene: '' });
    const headers = MockAuthRefresh.buildHeaders(current, config);
    const reply = await fetchText(config.loginUrl, { method: 'POST', headers, body }, timeoutMs);
    if (reply.outcome === 'timeout') {
      console.warn('[MockAuthRefresh] login timeout after', timeoutMs, 'ms');
    } else if (!isReadable(reply)) {
      console.warn('[MockAuthRefresh] login failed, status=', reply.status);
    } else {
      try {
        return MockAuthRefresh.extractAuthToken(JSON.parse(reply.text));
      } catch (error) {
        console.warn('[MockAuthRefresh] login parse failed:', maskCredentials(error));
      }
    }
    return '';
  }

  static buildHeaders(current: HeaderFields | null, config: DevRefreshConfig): HeaderFields {
    return {
      'Content-Type': 'application/json; charset=utf-8',
      apikey: config.apiKey,
      codetag: config.codeTag,
      channel: config.channel,
      Authorization: textOf(current, 'Authorization', 'authorization'),
      MEMBERID: textOf(current, 'MEMBERID', 'memberid') || config.id,
    };
  }

  static extractAuthToken(answer: unknown): string {
    const data = recordOf(answer, 'data');
    if (program.profile.loginTokenFirst === 'data') {
      const names = ['token', 'access_token', 'authorization', 'auth'];
      return textOf(data, ...names) || textOf(answer, ...names);
    }
    const names = ['access_token', 'authorization', 'auth', 'token'];
    return textOf(asRecord(answer), ...names) || textOf(data, ...names);
  }
}
