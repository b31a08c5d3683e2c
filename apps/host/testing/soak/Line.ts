import { relayed } from '#apps/host/bridge/messages';
import type { BootedGame } from '#apps/host/testing/bootGame';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { isRecord } from '#framework/core/helpers/record';
import { spoil } from './damage';
import { type Findings, trace } from './Findings';
import type { Mishap, Step } from './script';
import type { Cargo, Weather } from './Weather';

const isGone = (leg: Mishap['there'] = 0) => leg === 'lost' || leg > 10;

async function travel(seconds: Mishap['there'] = 0): Promise<void> {
  if (seconds === 'lost') throw new TypeError('Failed to fetch');
  if (seconds > 0) await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
}

async function thereAndBack({ there, back }: Mishap): Promise<void> {
  await travel(there);
  await travel(back);
}

/**
 * The way of all that travels to a game: the server's answers and pushes, the host's answers and the game's files. With
 * a weather it writes what befalls them into the steps; without one it replays what the steps say.
 */
export class Line {
  /** The routes of what has travelled in this step. */
  sent: string[] = [];
  /** Something went missing, which the game can only learn of by asking. */
  isInDoubt = false;
  /** The host's last word on who plays was damaged. */
  isPlayerMistaken = false;
  onPost = () => {};
  /** After each answer of the server, and before each push. */
  onServed = () => {};
  /** The game can't tell whether what comes now is old: a late push without a version, or something damaged. */
  onMuddle = () => {};
  keepsOrder?: (push: unknown) => boolean;
  /** The way of the newest push that keeps its order. */
  private _lastInOrder: Promise<unknown> = Promise.resolve();
  private _step: Step = { act: 'start' };
  private _due: Mishap[] = [];

  constructor(
    private readonly _findings: Findings,
    private readonly _weather?: Weather,
  ) {}

  begin(step: Step): void {
    this._step = step;
    this.sent = [];
    if (step.act === 'calm' || step.act === 'reopen') this._due = [];
    if (!this._weather) this._due.push(...structuredClone(step.mishaps ?? []));
  }

  /** The stand-in's `end` puts `fetch` back. */
  intercept(host: BootedGame['host']): void {
    this._interceptRequests();
    this._interceptPushes(host);
    this._interceptHostAnswers(host);
  }

  private _interceptRequests(): void {
    const { fetch } = globalThis;
    globalThis.fetch = async (address, init) => {
      const route = new URL(String(address), 'http://x').pathname.split('/').slice(-2).join('/');
      const mishap = this._mishapOf('request', route);
      const { there, back, refuse } = mishap;
      if (init?.method === 'POST') this.onPost();
      await travel(there);
      if (refuse && refuse < 1000)
        return new Response('<html><body>Bad luck</body></html>', { status: refuse });
      if (refuse) return Response.json({ code: refuse, error: 'Refused' });
      const response = await fetch(address, init);
      this.onServed();
      const answer = await response.json();
      if (answer.code === 0) this._findings.granted.add(route);
      this._damage(mishap, answer);
      await travel(back);
      return Response.json(answer, { status: response.status });
    };
  }

  private _interceptPushes(host: BootedGame['host']): void {
    const push = host.push.bind(host);
    host.push = (data) => {
      this.onServed();
      const sentAt = performance.now();
      const mishap = this._mishapOf('push', 'push');
      const message = { data: structuredClone(data) };
      this._damage(mishap, message);
      let way = thereAndBack(mishap);
      if (this.keepsOrder?.(data)) {
        const own = way;
        way = Promise.allSettled([this._lastInOrder, own]).then(() => {
          if (performance.now() > sentAt) this.onMuddle();
          return own;
        });
        this._lastInOrder = way;
      }
      way.then(
        // The stand-in host reads only records; anything else goes straight to the game.
        () => (isRecord(message.data) ? push(message.data) : host.tell(relayed(message.data))),
        () => {},
      );
    };
  }

  private _interceptHostAnswers(host: BootedGame['host']): void {
    const answer = host.answer.bind(host);
    host.answer = (original) => {
      const message = structuredClone(original);
      const mishap = this._mishapOf('hostAnswer', message.type);
      this._damage(mishap, message);
      const tell = () => {
        if (message.type === 'GC_GetUserInfoBack') this.isPlayerMistaken = Boolean(mishap.spoil);
        answer(message);
        if (mishap.twice) answer(message);
      };
      thereAndBack(mishap).then(tell, () => {});
    };
  }

  /** Brings the game's own files. One that was cut off on its way can be read, but not understood. */
  get loader(): AssetLoader {
    const { image, text, bytes } = nodeLoader;
    const torn = new Set<string>();
    return {
      copy: async (address) => {
        const mishap = this._mishapOf('file', address.split('/').at(-1)!);
        // What is missing may be told.
        if (mishap.there || mishap.cut) this._findings.excuse(/^\[Assets\] No |could not be loaded/);
        await thereAndBack(mishap);
        if (mishap.cut) torn.add(address);
        return { address, free: () => torn.delete(address) };
      },
      image: async (address) => {
        if (torn.has(address)) throw new Error('The source image cannot be decoded.');
        return image(address);
      },
      text: async (address) => {
        const whole = await text(address);
        return torn.has(address) ? whole.slice(0, whole.length / 2) : whole;
      },
      bytes: async (address) => {
        const whole = await bytes!(address);
        return torn.has(address) ? whole.slice(0, whole.byteLength / 2) : whole;
      },
    };
  }

  private _mishapOf(cargo: Cargo, route: string): Mishap {
    const mishap = this._weather ? this._invent(cargo, route, this._weather) : this._takeDue(route);
    this.sent.push(route);
    if (cargo !== 'file' && (isGone(mishap.there) || isGone(mishap.back) || mishap.refuse))
      this.isInDoubt = true;
    trace(() => `    ${JSON.stringify(mishap)}`);
    return mishap;
  }

  private _invent(cargo: Cargo, route: string, weather: Weather): Mishap {
    const skip = this.sent.filter((other) => other === route).length;
    const invented = weather.mishapFor(cargo);
    const mishap = { route, ...(skip > 0 && { skip }), ...invented };
    if (Object.values(invented).some(Boolean)) {
      this._step.mishaps ??= [];
      this._step.mishaps.push(mishap);
    }
    return mishap;
  }

  private _takeDue(route: string): Mishap {
    const waiting = this._due.filter((other) => other.route === route);
    const mishap = waiting.find(({ skip }) => !skip) ?? { route };
    this._due = this._due.filter((other) => other !== mishap);
    for (const other of waiting) if (other.skip) other.skip -= 1;
    return mishap;
  }

  private _damage(mishap: Mishap, answer: { data?: unknown }): void {
    const damage = mishap.spoil === 'somewhere' ? this._weather?.damageFor(answer) : mishap.spoil;
    if (!damage) return;
    mishap.spoil = damage;
    spoil(answer, damage);
    this.isInDoubt = true;
    this.onMuddle();
  }
}
