import { asRecord, type Fields } from '#framework/core/helpers/record';

/** Reads a request's body by its content type: JSON, URL-encoded or multipart form. */
export function readBody(contentType: string, text: string): Fields {
  if (text === '') return {};
  if (contentType.includes('json')) return asRecord(JSON.parse(text));
  if (!contentType.includes('multipart')) return Object.fromEntries(new URLSearchParams(text));
  const boundary = /boundary=([^;]+)/.exec(contentType)?.[1] ?? '';
  const parts = text.split(`--${boundary}`).slice(1, -1);
  return Object.fromEntries(
    parts.map((part, i) => {
      const name = /name="([^"]*)"/.exec(part)?.[1] ?? '';
      const value = part.slice(part.indexOf('\r\n\r\n') + 4, -2);
      // The games end their forms with one line break too many, which lands in the last value.
      return [name, i === parts.length - 1 ? value.replace(/\r\n$/, '') : value];
    }),
  );
}
