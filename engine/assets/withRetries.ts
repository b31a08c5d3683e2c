/** Seconds between a failed attempt and the next. */
const PAUSES = [0.5, 1.5, 4];
/** Seconds for one attempt: a phone's line can stall without ever failing. */
const TIME_LIMIT = 20;

/** Runs a download, and again after a pause when it fails or takes too long. Fails as its last attempt does. */
export function withRetries<T>(download: (signal: AbortSignal) => Promise<T>): Promise<T> {
  return retried(() => withTimeLimit(download));
}

/** The same for what can't be ended, and so may take its time. */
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

/** Runs a download once. When it takes too long it fails, and the signal tells it to let go of its connection. */
export function withTimeLimit<T>(download: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const ended = new AbortController();
  return new Promise((resolve, reject) => {
    const answer = download(ended.signal);
    const timer = setTimeout(() => {
      reject(new Error(`No answer within ${TIME_LIMIT} seconds`));
      ended.abort();
    }, TIME_LIMIT * 1000);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
