import { hostPage } from '#framework/bridge/hostPage';
import { EWebGameState } from '#framework/bridge/messages';
import { DEFAULT_PROFILE, type GameProfile, type Reporter } from '#framework/core/GameProfile';

/**
 * What a running game program shares. `GFM` hands out its managers; they themselves can't import `GFM`, so
 * they find each other here.
 */
class Program {
  readonly profile: GameProfile;
  /** Test servers instead of those for players. */
  readonly TEST: boolean;
  /** Shows the framework's debug lines. */
  DEBUG = false;
  /** As last told to the host. */
  gameState: EWebGameState = EWebGameState.NONE;
  /** Replaceable, so that tests and the stand-in server need no socket. */
  fetch: GameProfile['fetch'];
  /** Shows the player a short message; the screens put the real one here when they start. */
  showToast: (text: string) => void = () => {};
  readonly #instances = new Map<new () => unknown, unknown>();
  #reporter: Reporter | undefined;

  constructor(settings: Partial<GameProfile>) {
    this.profile = { ...DEFAULT_PROFILE, ...settings };
    this.TEST = Boolean(hostPage.__nativeConfig__?.isTest ?? this.profile.WEB_USE_TEST);
    this.fetch = this.profile.fetch;
  }

  /** The deployment's own server, for when the host names none. */
  get apiServer(): string {
    return this.profile.apiServers[this.TEST ? 'test' : 'production'];
  }

  get reporter(): Reporter {
    const { createReporter, reportName } = this.profile;
    this.#reporter ??= createReporter?.() ?? { reportName, reportError() {} };
    return this.#reporter;
  }

  /** The program's one instance of a class, created when it is first asked for. */
  getInstance<T>(Class: new () => T): T {
    if (!this.#instances.has(Class)) this.#instances.set(Class, new Class());
    return this.#instances.get(Class) as T;
  }
}

export let program = new Program({});

interface ModuleState {
  begin(): void;
  end?(): void;
}

const moduleStates: ModuleState[] = [];

/**
 * Keeps a module's state for the whole program. `begin` sets it, now and whenever another program starts, so that a test
 * can start a game twice; `end` stops what still runs for the program before.
 */
export function eachProgram(begin: () => void, end?: () => void): void {
  moduleStates.push({ begin, end });
  begin();
}

export function startProgram(settings: Partial<GameProfile> = {}): void {
  for (const { end } of moduleStates) end?.();
  program = new Program(settings);
  for (const { begin } of moduleStates) begin();
}
