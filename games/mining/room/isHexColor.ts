/** Whether a value from a server or the host is a colour of the form "#rrggbb". */
export function isHexColor(value: unknown): value is string {
  return typeof value === 'string' && /^#[0-9a-f]{6}$/i.test(value);
}
