import type { Fields } from '#framework/core/helpers/record';
import type { Person } from './people';

/** What route functions and game rules may use of the server. */
export interface World {
  /** Newcomers find something under way in their games. Tests do without, and begin from nothing. */
  readonly headStart: boolean;
  /** Where it was last reached. Only addresses inside encoded data need it; all others are completed on their way out. */
  readonly origin: string;
  /** Milliseconds since the epoch. */
  now(): number;
  /** Acts once, so many milliseconds from now, unless the returned function is called first. */
  after(ms: number, act: () => void): () => void;
  /** Acts again and again, until the returned function is called or the server ends. */
  every(ms: number, act: () => void): () => void;
  /** At least 0, below 1; the same row of numbers for the same seed. */
  random(): number;
  /** The state that `create` makes for this id, made when first asked for. */
  stateOf<State>(create: (id: string, world: World) => State, id: string): State;
  /** Gives a member a new token. */
  signIn(person: Person): string;
  /** The next answer of a route ("POST /path") will be this refusal, and nothing will have happened. */
  refuseNext(route: string, code: number, message?: string): void;
  /** Sends a push to a member's open windows, or only to those of one game. */
  push(person: Person, record: Fields, game?: string): void;
  hasWindow(person: Person, game: string): boolean;
  /** For so long a member's pushes wait. Then they come all at once, as from a real host; on a `lossy` line, never. */
  breakLine(person: Person, ms: number, lossy: boolean): void;
  isCutOff(person: Person): boolean;
  /** Runs a route ("POST /path") for a member whom the server plays. A refusal is thrown. */
  ask(person: Person, route: string, fields: Fields): unknown;
}

export interface Request {
  /** Who asks. */
  person: Person;
  query: Fields;
  body: Fields;
  world: World;
}

/** Answers with the data of the reply, or ends in `fail`. */
export type Route = (request: Request) => unknown;

/** What an `X.routes.ts` file exports. Keys are "METHOD /path". */
export interface RoutesFile {
  routes?: Record<string, Route>;
  /** Those that need no signed-in member; they get no `person`. */
  openRoutes?: Record<string, (request: Omit<Request, 'person'>) => unknown>;
}

/** The routes of all files. Two of one name are an error, since one would silently hide the other. */
export function joinRoutes(files: Record<string, RoutesFile>): Required<RoutesFile> {
  const homes = new Map<string, string>();
  const all = { routes: {}, openRoutes: {} };
  for (const [file, { routes = {}, openRoutes = {} }] of Object.entries(files)) {
    for (const name of [...Object.keys(routes), ...Object.keys(openRoutes)]) {
      if (homes.has(name)) throw new Error(`"${name}" is a route in both ${homes.get(name)} and ${file}`);
      homes.set(name, file);
    }
    Object.assign(all.routes, routes);
    Object.assign(all.openRoutes, openRoutes);
  }
  return all;
}

/** A refusal that the client is told of. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    message: string,
    readonly data?: Fields,
  ) {
    super(message);
  }
}

export function fail(code: number, message: string, data?: Fields): never {
  throw new Refusal(code, message, data);
}

/** Routes whose functions take the state of the member who asks first. */
export function routesOn<State>(
  stateOf: (request: Request) => State,
  table: Record<string, (state: State, request: Request) => unknown>,
): Record<string, Route> {
  return Object.fromEntries(
    Object.entries(table).map(([name, route]) => [name, (request) => route(stateOf(request), request)]),
  );
}
