import { NOTICE_PUSH } from '#apps/host/server/noticePush';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { payloadForLog } from '#framework/bridge/payloadForLog';
import { asRecord, type Fields, isRecord, numberOf, recordOf, textOf } from '#framework/core/helpers/record';
import {
  type Action,
  type HostFacts,
  type HostMessage,
  type MessagesFile,
  type Reply,
  relayed,
  type Switch,
  takeNote,
} from './messages';
import { HostRoom } from './room/HostRoom';
import { Sheets } from './sheets/Sheets';

const files = import.meta.glob<MessagesFile>('./*.messages.ts', { eager: true });

/** Later than any game waits for an answer. */
const LATE_MS = 15_000;
const KEPT_TRAFFIC = 1000;

/** How the host answers one kind of message, in place of once and at once. */
export type Manner = 'late' | 'never' | 'twice';

export interface Traffic {
  at: number;
  from: 'game' | 'host';
  /** On which of the three a game sent it. */
  channel?: string;
  type: string;
  /** With tokens and ids hidden. */
  data: unknown;
  /** The game sent something that no messages file knows. */
  unknown?: boolean;
}

export interface HostOptions {
  game: string;
  /** Where the servers are. */
  baseUrl: string;
  /** The member who plays: the id and code of the developer login. */
  login: { id: string; code: string };
  fetch: (url: string, init?: RequestInit) => Promise<Response>;
}

/** Stands in for the host app: takes a game's messages, answers them, and relays the server's pushes. */
export class HostStandIn implements HostFacts {
  tier: HostFacts['tier'] = 'high';
  target = '';
  readonly manners: Record<string, Manner | undefined> = {};
  readonly traffic: Traffic[] = [];
  onTraffic: (entry: Traffic) => void = () => {};
  /** Hands a message to the game; set when a game's page is there. */
  send: (message: HostMessage) => void = () => {};
  /** Set by the page that shows the game. */
  restart: () => void = () => {};

  readonly sheets = new Sheets();
  readonly room: HostRoom;
  readonly notices: Record<string, HostMessage>;
  readonly switches: Record<string, Switch>;
  readonly faults: Record<string, Switch>;
  readonly actions: Record<string, Record<string, Action>>;
  private readonly replies: Record<string, Reply>;
  private session?: Promise<Fields>;

  constructor(private readonly options: HostOptions) {
    const own = ['shared', options.game].flatMap((name) => files[`./${name}.messages.ts`] ?? []);
    this.replies = Object.assign({}, ...own.map((file) => file.replies));
    this.notices = Object.assign({}, ...own.map((file) => file.notices));
    this.switches = Object.assign({}, ...own.map((file) => file.switches));
    this.faults = Object.assign({}, ...own.map((file) => file.faults));
    this.actions = Object.assign({}, ...own.map((file) => file.actions));
    this.room = new HostRoom(this, own.at(-1)?.dialect ?? { roomId: ROOM_IDS.restaurant }, options.login.id);
  }

  /** The kinds of message that get an answer. */
  get answered(): string[] {
    return Object.keys(this.replies).filter((type) => this.replies[type] !== takeNote);
  }

  /** Takes what the game posts on one of the three channels. */
  async receive(channel: string, text: string): Promise<void> {
    const message = asRecord(JSON.parse(text));
    const type = textOf(message, 'type');
    const data = recordOf(message, 'data');
    const reply = this.replies[`${type}/${textOf(data, 'event')}`] ?? this.replies[type];
    this.note({ from: 'game', channel, type, data: message.data, unknown: !reply });

    const requestId = message.requestId ?? data.requestId;
    const withId = (answer: HostMessage) =>
      requestId !== undefined && isRecord(answer.data)
        ? { ...answer, data: { ...answer.data, requestId } }
        : answer;
    const answers = [(await reply?.(data, this)) ?? []].flat().map(withId);
    const answerAll = () => {
      for (const answer of answers) this.answer(answer);
    };
    const manner = this.manners[type];
    if (manner === 'never') return;
    if (manner === 'late') setTimeout(answerAll, LATE_MS);
    else answerAll();
    if (manner === 'twice') answerAll();
  }

  /** Tells the game what it has asked for. */
  answer(message: HostMessage): void {
    this.tell(message);
  }

  tell(message: HostMessage): void {
    this.note({ from: 'host', type: message.type, data: message.data });
    this.send(message);
  }

  /** Relays a push of the server. */
  push(record: Fields): void {
    const isNotice = record.msgType === NOTICE_PUSH;
    const message = isNotice ? this.notices[textOf(record, 'name')] : this.room.hear(record, relayed(record));
    if (message) this.tell(message);
  }

  async userInfo(): Promise<Fields> {
    this.session ??= this.signIn();
    return { ...(await this.session), base_url: this.options.baseUrl };
  }

  async refreshToken(): Promise<string> {
    this.session = this.signIn();
    return textOf(await this.session, 'access_token');
  }

  async get(path: string): Promise<unknown> {
    return (await this.request(path)).data;
  }

  async post(path: string, body: Fields): Promise<unknown> {
    return (await this.ask(path, body)).data;
  }

  async ask(path: string, body: Fields): ReturnType<HostFacts['ask']> {
    const send = () =>
      this.request(path, { method: 'POST', body: JSON.stringify(body) }).catch(
        (): Fields => ({ error: '网络不给力' }),
      );
    let answer = await send();
    if (answer.code === 401) answer = await this.refreshToken().then(send);
    return { code: numberOf(answer, 'code', -1), error: textOf(answer, 'error'), data: answer.data };
  }

  private async signIn(): Promise<Fields> {
    const response = await this.options.fetch(`${this.options.baseUrl}/auth/v1/login`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ ...this.options.login, scene: '' }),
    });
    return recordOf(recordOf(await response.json(), 'data'), 'user');
  }

  private async request(path: string, init: RequestInit = {}): Promise<Fields> {
    const user = await this.userInfo();
    const response = await this.options.fetch(this.options.baseUrl + path, {
      ...init,
      headers: {
        'Content-Type': 'application/json',
        Authorization: textOf(user, 'access_token'),
        MEMBERID: textOf(user, 'uid'),
      },
    });
    return asRecord(await response.json());
  }

  private note(entry: Omit<Traffic, 'at'>): void {
    const data = payloadForLog(entry.type, entry.data);
    // Some kinds come many times a second and would hide all others.
    if (data === undefined && entry.data !== undefined) return;
    const noted = { at: Date.now(), ...entry, data };
    this.traffic.push(noted);
    if (this.traffic.length > KEPT_TRAFFIC) this.traffic.shift();
    this.onTraffic(noted);
  }
}
