/** Seconds between a failed attempt and the next. */
const PAUSES = [0.5, 1.5, 4];
/** Seconds for one attempt: a phone's line can stall without ever failing. */
const TIME_LIMIT = 20;

type Download<T> = (signal: AbortSignal, goesOn: () => void) => Promise<T>;

/** Runs an attempt, and again after a pause when it fails. Fails as its last attempt does. */
export async function retried<T>(attempt: () => Promise<T>): Promise<T> {
  for (const seconds of PAUSES) {
    try {
      return await attempt();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
    }
  }
  return attempt();
}

/**
 * Runs after a pause, and again after ever longer ones until it succeeds: for what nothing can begin without, which may
 * yet be gone for good.
 */
export async function untilDone<T>(attempt: () => Promise<T>, seconds = 5): Promise<T> {
  await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
  return attempt().catch(() => untilDone(attempt, Math.min(seconds * 2, 60)));
}

/**
 * Runs a download once. When it takes too long it fails, and the signal tells it to let go of its connection. One that
 * says that it goes on has the time limit for its next part.
 */
export function withTimeLimit<T>(download: Download<T>, seconds = TIME_LIMIT): Promise<T> {
  const ended = new AbortController();
  return new Promise((resolve, reject) => {
    const giveUp = () => {
      reject(new Error(`No answer within ${seconds} seconds`));
      ended.abort();
    };
    let timer = setTimeout(giveUp, seconds * 1000);
    const goesOn = () => {
      clearTimeout(timer);
      timer = setTimeout(giveUp, seconds * 1000);
    };
    download(ended.signal, goesOn)
      .then(resolve, reject)
      .finally(() => clearTimeout(timer));
  });
}
