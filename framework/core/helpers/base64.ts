export function bytesToBase64(bytes: Uint8Array): string {
  let binary = '';
  for (const byte of bytes) binary += String.fromCharCode(byte);
  return btoa(binary);
}

/** Undefined for text that is empty or isn't base64. Blanks are skipped, and the padding may be missing. */
export function base64ToBytes(text: string): Uint8Array | undefined {
  const digits = text.replace(/\s/g, '').replace(/={1,2}$/, '');
  if (!digits || digits.includes('=')) return undefined;
  try {
    const binary = atob(digits);
    const bytes = new Uint8Array(binary.length);
    for (let i = 0; i < binary.length; i++) bytes[i] = binary.charCodeAt(i);
    return bytes;
  } catch {
    return undefined;
  }
}

/** Like `base64ToBytes`, but throws for text that is empty or isn't base64. */
export function base64ToArrayBuffer(text: string): ArrayBufferLike {
  const bytes = base64ToBytes(text);
  if (!bytes) throw new Error('The text is not base64');
  return bytes.buffer;
}
