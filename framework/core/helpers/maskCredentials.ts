import { isRecord } from './record';

const NAMES = 'access_token|auth|authorization|Authorization|token|apikey|api_key|uid|self_uid';
const CREDENTIAL = new RegExp(`^(?:${NAMES})$`);
const ANYWHERE = new RegExp(NAMES);
const EMPTY = '(empty)';
const IN_ADDRESS = new RegExp(`((?:^|[?&\\s])(?:${NAMES})=)(?!\\(empty\\))[^&#\\s]+`, 'g');
/**
 * For JSON text that is cut off or followed by other text. Its quotes are escaped if it is a text within JSON text
 * itself, up to five deep: looking for ever more backslashes would take minutes in a text that is full of them.
 */
const IN_BROKEN_JSON = new RegExp(
  `((\\\\{0,31})"(?:${NAMES})\\2"\\s*:\\s*)(?:\\2"(?:(?!\\2")(?:\\2\\\\(?:\\2["\\\\]|[^])|[^]))*(?:\\2")?|[^\\s,}\\]]+)`,
  'g',
);
/** What is nested deeper isn't read by anyone, and could exhaust the stack. */
const DEEPEST = 100;

/** "***" for anything that is set, so that a log still tells whether it was, however often it is masked. */
export function maskValue(value: unknown): string {
  return value === undefined || value === null || value === '' || value === EMPTY ? EMPTY : '***';
}

/**
 * A copy for the log without credentials, be they in nested records, in JSON text or in an address. Of an instance of
 * a class it has only the class's name.
 */
export function maskCredentials(value: unknown, parents: unknown[] = []): unknown {
  if (typeof value === 'string') return maskText(value);
  if (parents.includes(value)) return '(circular)';
  if (parents.length > DEEPEST) return '(too deep)';
  const inner = (item: unknown) => maskCredentials(item, [...parents, value]);
  if (value instanceof Error) return maskError(value, inner);
  if (Array.isArray(value)) return value.map(inner);
  if (!isRecord(value) || ArrayBuffer.isView(value) || value instanceof Date) return value;
  if (isLiveObject(value)) return `(${value.constructor.name})`;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [
      name,
      CREDENTIAL.test(name) ? maskValue(field) : inner(field),
    ]),
  );
}

/** A node, a texture or the like. It leads to the whole game, which is too much to copy for a line. */
export function isLiveObject(value: unknown): boolean {
  if (typeof value !== 'object' || value === null || value instanceof Error || Array.isArray(value))
    return false;
  // Not by the class itself: the host's records may come from another window.
  return (value.constructor?.name ?? 'Object') !== 'Object';
}

function maskText(text: string): string {
  if (!ANYWHERE.test(text)) return text;
  const start = text.search(/[{[]/);
  if (start >= 0) {
    try {
      const masked = JSON.stringify(maskCredentials(JSON.parse(text.slice(start))));
      return text.slice(0, start).replace(IN_ADDRESS, '$1***') + masked;
    } catch {
      // Not valid JSON.
    }
  }
  return text.replace(IN_ADDRESS, '$1***').replace(IN_BROKEN_JSON, '$1"***"');
}

/** The console also prints an error's stack, which repeats the message, and its cause and fields. */
function maskError(error: Error, inner: (item: unknown) => unknown): unknown {
  // A JSON parser's message quotes what it read.
  if (error instanceof SyntaxError) return error.name;
  const message = maskText(String(error.message));
  const fields = { ...error, ...('cause' in error && { cause: error.cause }) };
  if (message === error.message && Object.keys(fields).length === 0) return error;
  const stack = error.stack?.replace(error.message, () => message);
  return Object.assign(new Error(message), inner(fields), { name: error.name, message, stack });
}
