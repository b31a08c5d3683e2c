import { fetchText, isReadable } from '#framework/bridge/fetchText';
import { onReset, program } from '#framework/core/program';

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

let properties = new Map<string, string>();
let loading: Promise<void> | undefined;

function forget(): void {
  properties = new Map();
  loading = undefined;
}
onReset(forget);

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

  /** The record that the host would send: its fields are the file's keys without "qz.". */
  static getMockUserInfo(): Record<string, string> {
    const own = [...properties].filter(([key]) => /^qz\.\w+$/.test(key));
    const record = Object.fromEntries(own.map(([key, value]) => [key.slice('qz.'.length), value]));
    return { ...record, nickname: record.nickname || 'dev-user' };
  }

  static getRefreshConfig(): DevRefreshConfig {
    const server = text('qz.base_url', program.profile.apiServers.test).replace(/\/+$/, '');
    return {
      loginUrl: text('qz.refresh.login_url', `${server}/auth/v1/login`),
      code: text('qz.refresh.code'),
      id: text('qz.refresh.id') || text('qz.uid') || text('qz.id'),
      apiKey: text('qz.api_key'),
      codeTag: text('qz.codetag'),
      channel: text('qz.channel'),
    };
  }

  static getRoomId(): number {
    return number('qz.room_id', -1);
  }

  static getJoinRoomConfig(): DevJoinRoomConfig {
    return {
      roomId: number('qz.room_id', 1187),
      nType: number('qz.join.n_type', 1),
      roomType: number('qz.join.room_type', 30001),
      comeFrom: text('qz.join.come_from', 'msg_page'),
      ensureJoin: ['true', '1'].includes(text('qz.join.ensure_join')),
    };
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
