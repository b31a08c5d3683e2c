/** A deep copy of plain data: lists, records and simple values. Older web views have no built-in one. */
export function deepCopy<T>(value: T): T {
  if (Array.isArray(value)) return value.map(deepCopy) as T;
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, deepCopy(field)])) as T;
}
