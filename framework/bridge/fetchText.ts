import { program } from '#framework/core/program';

export interface TextReply {
  /** "failed" when the transfer broke off, with or without a status. */
  outcome: 'answered' | 'failed' | 'timeout';
  /** 0 when none arrived. */
  status: number;
  text: string;
}

/** Sends one request and reads its whole answer. Never fails, and always ends within the time limit. */
export async function fetchText(address: string, init: RequestInit, timeoutMs: number): Promise<TextReply> {
  const abort = new AbortController();
  const reply: TextReply = { outcome: 'failed', status: 0, text: '' };
  const transfer = async (): Promise<TextReply> => {
    try {
      const response = await program.fetch(address, { ...init, signal: abort.signal });
      reply.status = response.status;
      return { outcome: 'answered', status: response.status, text: await response.text() };
    } catch {
      return reply;
    }
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<TextReply>((resolve) => {
    timer = setTimeout(() => {
      resolve({ outcome: 'timeout', status: 0, text: '' });
      abort.abort();
    }, timeoutMs);
  });
  const first = await Promise.race([transfer(), limit]);
  clearTimeout(timer);
  return first;
}

/** Whether a status counts as an answer worth reading. */
export function isReadable({ outcome, status }: TextReply): boolean {
  return outcome === 'answered' && status >= 200 && status < 400;
}
