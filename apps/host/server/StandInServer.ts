import type { Fields } from '#framework/core/helpers/record';
import { readBody } from './formBody';
import { findPerson, type Person } from './people';
import { seededRandom } from './random';
import { joinRoutes, Refusal, type RoutesFile, type World } from './routes';
import { Timers } from './Timers';

const { routes, openRoutes } = joinRoutes(import.meta.glob<RoutesFile>('./**/*.routes.ts', { eager: true }));
const firstFolder = (path: string) => path.split('/')[1] ?? '';
const folders = new Set(
  [...Object.keys(routes), ...Object.keys(openRoutes)].map((name) => firstFolder(name.split(' ')[1] ?? '')),
);

export interface Reply {
  status: number;
  json: Fields;
}

/** Stands in for the games' servers. All state is in memory; `handle` answers at once. */
export class StandInServer implements World {
  headStart: boolean;
  origin = 'http://stand-in';
  /** May be replaced, as may `edit`, which has the last word on all that goes out. */
  now: () => number;
  edit: (record: Fields) => Fields = (record) => record;
  readonly random: () => number;
  private readonly states = new Map<unknown, Map<string, unknown>>();
  private readonly tokens = new Map<string, Person>();
  private readonly listeners = new Map<(push: Fields) => void, { person: Person; game?: string }>();
  private readonly planned = new Map<string, Refusal>();
  /** Whose line is broken, with the pushes that wait for it. */
  private readonly brokenLines = new Map<Person, (() => void)[]>();
  private readonly timers = new Timers();

  constructor({ now = () => Date.now(), seed = 1, headStart = false } = {}) {
    this.headStart = headStart;
    this.now = now;
    this.random = seededRandom(seed);
  }

  /** Whether a path belongs to this server. */
  static serves(path: string): boolean {
    return folders.has(firstFolder(path));
  }

  handle(method: string, url: string, headers: Record<string, string>, body = ''): Reply {
    const { pathname, searchParams, origin } = new URL(url, this.origin);
    this.origin = origin;
    const name = `${method} ${pathname}`;
    const header = (wanted: string) =>
      Object.entries(headers).find(([given]) => given.toLowerCase() === wanted)?.[1] ?? '';
    const person = this.tokens.get(header('authorization'));
    const route = routes[name] ?? openRoutes[name];

    if (!route) return refusal(404, `The stand-in has no ${name}`);
    if (name in routes && person?.uid !== header('memberid')) return refusal(401, 'Please sign in again');
    try {
      const planned = this.planned.get(name);
      this.planned.delete(name);
      if (planned) throw planned;
      const data = route({
        person: person as Person,
        query: Object.fromEntries(searchParams),
        body: readBody(header('content-type'), body),
        world: this,
      });
      return { status: 200, json: this.outward({ code: 0, data: data ?? null }) };
    } catch (error) {
      if (error instanceof Refusal)
        return {
          status: 200,
          json: this.outward({ code: error.code, error: error.message, data: error.data }),
        };
      console.error(`${name} failed:`, error);
      return refusal(500, String(error));
    }
  }

  /** Like the global fetch, without a network. */
  readonly fetch = async (input: string | URL | Request, init?: RequestInit): Promise<Response> => {
    const request = new Request(input instanceof Request ? input : new URL(input, this.origin), init);
    const headers = Object.fromEntries(request.headers);
    const { status, json } = this.handle(request.method, request.url, headers, await request.text());
    return Response.json(json, { status });
  };

  after(ms: number, act: () => void): () => void {
    return this.timers.after(ms, act);
  }

  every(ms: number, act: () => void): () => void {
    return this.timers.every(ms, act);
  }

  /** Ends all that the server does by itself. */
  close(): void {
    this.timers.close();
  }

  /** Gives a member a new token. Older ones stay good. */
  signIn(person: Person): string {
    const token = Array.from({ length: 4 }, () => this.random().toString(36).slice(2)).join('');
    this.tokens.set(token, person);
    return token;
  }

  /** Makes every token given so far worthless. */
  expireTokens(): void {
    this.tokens.clear();
  }

  /** The next answer of a route ("POST /path") will be this refusal, and nothing will have happened. */
  refuseNext(route: string, code: number, message = '', data?: Fields): void {
    this.planned.set(route, new Refusal(code, message, data));
  }

  /** Hears the pushes to a member, as a window of this game or of all, until the returned function is called. */
  listen(id: string, listener: (push: Fields) => void, game?: string): () => void {
    const person = findPerson(id);
    if (person) this.listeners.set(listener, { person, game });
    return () => this.listeners.delete(listener);
  }

  push(person: Person, record: Fields, game?: string): void {
    const waiting = this.brokenLines.get(person);
    for (const listener of this.windowsOf(person, game)) {
      const sent = this.outward(record);
      if (waiting) waiting.push(() => listener(sent));
      else listener(sent);
    }
  }

  breakLine(person: Person, ms: number, lossy: boolean): void {
    if (this.isCutOff(person)) return;
    const waiting: (() => void)[] = [];
    this.brokenLines.set(person, waiting);
    this.after(ms, () => {
      this.brokenLines.delete(person);
      if (!lossy) for (const deliver of waiting) deliver();
    });
  }

  isCutOff(person: Person): boolean {
    return this.brokenLines.has(person);
  }

  hasWindow(person: Person, game: string): boolean {
    return this.windowsOf(person, game).length > 0;
  }

  ask(person: Person, route: string, fields: Fields): unknown {
    const run = routes[route];
    if (!run) throw new Error(`The stand-in has no ${route}`);
    return run({ person, query: fields, body: fields, world: this });
  }

  stateOf<State>(create: (id: string, world: World) => State, id: string): State {
    const made = this.states.get(create) ?? new Map<string, unknown>();
    this.states.set(create, made);
    if (!made.has(id)) made.set(id, create(id, this));
    return made.get(id) as State;
  }

  private windowsOf(person: Person, game?: string) {
    return [...this.listeners]
      .filter(([, of]) => of.person === person && (!game || !of.game || of.game === game))
      .map(([listener]) => listener);
  }

  /** A copy that shares nothing with the server's state, with whole addresses for its pictures. */
  private outward(record: Fields): Fields {
    return this.edit(
      JSON.parse(
        JSON.stringify(record, (_, value) =>
          typeof value === 'string' && value.startsWith('/pictures/') ? this.origin + value : value,
        ),
      ),
    );
  }
}

const refusal = (status: number, error: string): Reply => ({ status, json: { code: status, error } });
