import { toText } from '#framework/core/helpers/record';

/** A route as the host's navigation takes it: a web address, or a path from the app's root; "" for none. */
export function normalizeRoute(route: unknown): string {
  const text = toText(route);
  if (!text || /^(?:https?:\/\/|\/)/i.test(text)) return text;
  return `/${text.replace(/^(?:app|zabuzo):\/\/+/, '')}`;
}
