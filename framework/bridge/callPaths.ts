/** How a call goes to the servers: a GET with a query, or a POST with a JSON or URL-encoded body. */
export type CallKind = 'query' | 'json' | 'form';

/** A path whose type says how it is called. A plain text fits every kind. */
export type CallPath<Kind extends CallKind> = string & { readonly kind?: Kind };

/** Part of a game's table of calls: paths that the compiler lets nobody call in another way. */
export function calledBy<Kind extends CallKind, const Paths extends Record<string, string>>(
  _kind: Kind,
  paths: Paths,
) {
  return paths as { readonly [Name in keyof Paths]: Paths[Name] & CallPath<Kind> };
}
