/** Seconds that a request takes to the server, and its answer back. */
export interface Journey {
  there?: number | 'lost';
  back?: number | 'lost';
}

export const OFFLINE: Journey = { there: 'lost' };

/** Stands between a booted game and its servers until the game ends, and delays or loses what passes. */
export class Network {
  /** What becomes of a request that nothing is planned for. */
  usually: (path: string) => Journey = () => ({});
  /** The paths that the game has asked for, in turn. */
  readonly sent: string[] = [];
  private readonly planned: { pathEnd: string; journey: Journey }[] = [];

  constructor() {
    const { fetch } = globalThis;
    globalThis.fetch = async (address, init) => {
      const { there, back } = this.journeyOf(new URL(String(address)).pathname);
      await travel(there);
      const answer = await fetch(address, init);
      await travel(back);
      return answer;
    };
  }

  /** What becomes of the next requests whose path ends so, one after the other. */
  plan(pathEnd: string, ...journeys: Journey[]): void {
    for (const journey of journeys) this.planned.push({ pathEnd, journey });
  }

  timesSent(pathEnd: string): number {
    return this.sent.filter((path) => path.endsWith(pathEnd)).length;
  }

  private journeyOf(path: string): Journey {
    this.sent.push(path);
    const at = this.planned.findIndex(({ pathEnd }) => path.endsWith(pathEnd));
    return at < 0 ? this.usually(path) : this.planned.splice(at, 1)[0]!.journey;
  }
}

async function travel(seconds: number | 'lost' = 0): Promise<void> {
  if (seconds === 'lost') throw new TypeError('Failed to fetch');
  if (seconds > 0) await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
}
