const credentials = /^(access_token|auth|authorization|token|apikey|api_key|uid|self_uid|code)$/i;

/** A copy for people to read: tokens and secret ids are hidden. */
export function masked(type: string, data: unknown): unknown {
  if (type === 'DaDuzaru_AuthRefreshBack' && typeof data === 'string') return '***';
  if (data === undefined) return undefined;
  return JSON.parse(JSON.stringify(data, (name, value) => (credentials.test(name) && value ? '***' : value)));
}
