import type { Fields } from '#framework/core/helpers/record';
import type { Dialect, HostRoom } from './room/HostRoom';
import type { Sheets } from './sheets/Sheets';

export interface HostMessage {
  type: string;
  data?: unknown;
}

/** What an answer may need to know or do. */
export interface HostFacts {
  /** How fast the device claims to be. */
  tier: 'low' | 'mid' | 'high';
  /** Whose garden the game opens with next; "" is the player's own. */
  target: string;
  readonly sheets: Sheets;
  readonly room: HostRoom;
  /** Opens the game anew. */
  restart(): void;
  userInfo(): Promise<Fields>;
  /** Signs in again and gives the new token. */
  refreshToken(): Promise<string>;
  get(path: string): Promise<unknown>;
  post(path: string, body: Fields): Promise<unknown>;
  /** Posts, and gives the whole answer. A request that is lost has the code -1. */
  ask(path: string, body: Fields): Promise<{ code: number; error: string; data: unknown }>;
  /** Tells the game something, asked or unasked. */
  tell(message: HostMessage): void;
}

type Answer = HostMessage | HostMessage[] | undefined;

/** Gives the host's answer to a message, if it has one. */
export type Reply = (data: Fields, host: HostFacts) => Answer | Promise<Answer>;

export type Action = (host: HostFacts) => unknown;

/** Something to set while playing: its choices by name. */
export type Switch = Record<string, Action>;

/**
 * What an `X.messages.ts` file exports. Messages are named by their type; a business event by the type, a slash
 * and its `event`. The file of the game's name and "shared" serve a game.
 */
export interface MessagesFile {
  replies?: Record<string, Reply>;
  /** What the host can tell the game unasked, by the name on its button. */
  notices?: Record<string, HostMessage>;
  switches?: Record<string, Switch>;
  /** Switches that make something go wrong; the page folds them away. */
  faults?: Record<string, Switch>;
  /** What can be brought about, by a group's heading and the name on the button. Together they make a sentence. */
  actions?: Record<string, Record<string, Action>>;
  /** Only the games that are played in a voice room have one. */
  dialect?: Dialect;
}

export const takeNote: Reply = () => undefined;

/** Messages that the host only takes note of. */
export const noted = (...types: string[]): Record<string, Reply> =>
  Object.fromEntries(types.map((type) => [type, takeNote]));

/** A push of the server as the host relays it. */
export const relayed = (push: Fields): HostMessage => ({ type: 'WebSocketMessageTrans', data: push });

/** A business event of the host. */
export const gameEvent = (event: string, more: Fields = {}): HostMessage => ({
  type: 'GC_Event',
  data: { event, ...more },
});

/** Makes events without data, whose names begin with a game's prefix. */
export const eventsOf =
  (prefix: string) =>
  (...names: string[]): HostMessage[] =>
    names.map((name) => gameEvent(prefix + name));
