import { fetchText, isReadable } from '#framework/bridge/fetchText';
import { type Fields, toFlag } from '#framework/core/helpers/record';
import { eachProgram, program } from '#framework/core/program';

const ADDRESSES = ['local/local.properties.txt', '/local/local.properties.txt'];
const TIMEOUT = 1000;

/** What the developer login sends. */
export interface DevRefreshConfig {
  loginUrl: string;
  code: string;
  id: string;
  apiKey: string;
  codeTag: string;
  channel: string;
}

/** What the developer's own way into a room sends. */
export interface DevJoinRoomConfig {
  roomId: number;
  nType: number;
  roomType: number;
  comeFrom: string;
  ensureJoin: boolean;
}

let properties: Map<string, string>;
let loading: Promise<void> | undefined;

function forget(): void {
  properties = new Map();
  loading = undefined;
}
eachProgram(forget);

function text(key: string, fallback = ''): string {
  return properties.get(key) || fallback;
}

function number(key: string, fallback: number): number {
  const value = Number(properties.get(key) ?? Number.NaN);
  return Number.isFinite(value) ? value : fallback;
}

/**
 * The developer's properties file, which stands in for the host when a game runs in a plain browser (see
 * `local/local.properties.template.txt`). Without the file every reader gives its default.
 */
export class LocalDevConfig {
  /** Reads the file once, for all callers. */
  static load(force = false): Promise<void> {
    if (force) forget();
    loading ??= read();
    return loading;
  }

  /** Lines of "key=value" or "key: value"; "#", "!" and "//" begin a comment. A later line wins. */
  static parseProperties(file: string): Map<string, string> {
    const found = new Map<string, string>();
    for (const line of file.split('\n').map((part) => part.trim())) {
      const separator = line.search(/[=:]/);
      if (separator <= 0 || /^(?:#|!|\/\/)/.test(line)) continue;
      found.set(line.slice(0, separator).trim(), line.slice(separator + 1).trim());
    }
    return found;
  }

  static hasProperties(): boolean {
    return properties.size > 0;
  }

  /** The record that the host would send: its fields are the file's keys without "qz.", over `defaults`. */
  static getMockUserInfo(defaults: Fields = {}): Fields {
    const own = [...properties]
      .filter(([key, value]) => value && /^qz\.\w+$/.test(key))
      .map(([key, value]) => [key.slice('qz.'.length), value]);
    // A developer's run stays on the test servers, whichever the build is for.
    const base_url = LocalDevConfig.testBaseUrl();
    return { nickname: 'dev-user', base_url, ...defaults, ...Object.fromEntries(own) };
  }

  /** The file wins over `given`. */
  static getRefreshConfig(given: Partial<DevRefreshConfig> = {}): DevRefreshConfig {
    const server = LocalDevConfig.testBaseUrl().replace(/\/+$/, '');
    return {
      loginUrl: text('qz.refresh.login_url', given.loginUrl) || `${server}/auth/v1/login`,
      code: text('qz.refresh.code', given.code),
      id: text('qz.refresh.id', given.id) || text('qz.uid') || text('qz.id'),
      apiKey: text('qz.api_key', given.apiKey),
      codeTag: text('qz.codetag', given.codeTag),
      channel: text('qz.channel', given.channel),
    };
  }

  static getRoomId(fallback = -1): number {
    return number('qz.room_id', fallback);
  }

  /** The file wins over `given`. */
  static getJoinRoomConfig(given: Partial<DevJoinRoomConfig> = {}): DevJoinRoomConfig {
    return {
      roomId: number('qz.room_id', given.roomId ?? 1187),
      nType: number('qz.join.n_type', given.nType ?? 1),
      roomType: number('qz.join.room_type', given.roomType ?? 30001),
      comeFrom: text('qz.join.come_from', given.comeFrom) || 'msg_page',
      ensureJoin: toFlag(text('qz.join.ensure_join') || given.ensureJoin),
    };
  }

  static testBaseUrl(): string {
    return text('qz.base_url', program.profile.apiServers.test);
  }

  static prodBaseUrl(): string {
    return program.profile.apiServers.production;
  }
}

async function read(): Promise<void> {
  for (const address of ADDRESSES) {
    const reply = await fetchText(address, {}, TIMEOUT);
    // Some development servers answer an unknown address with their start page.
    if (!isReadable(reply) || reply.text.trimStart().startsWith('<')) continue;
    properties = LocalDevConfig.parseProperties(reply.text);
    console.log('[LocalDevConfig] local properties loaded:', address);
    return;
  }
  console.warn('[LocalDevConfig] local properties not found, use fallback config.');
}
