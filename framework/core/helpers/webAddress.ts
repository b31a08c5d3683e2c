import { toText } from './record';

export function looksLikeHttpUrl(text: string): boolean {
  return /^https?:\/\//i.test(text.trim());
}

/** A picture's address as records carry it; "" for the words that stand for none. */
export function sanitizeImageUrl(value: unknown): string {
  const text = toText(value);
  return /^(?:-|0|null|undefined|none)$/i.test(text) ? '' : text;
}

/** Asks the image store for the picture cropped to exactly this size. */
export function withOssImageFill(address: string, width = 'w_60', height = 'h_60'): string {
  return withResize(address, `m_fill,${height},${width}`);
}

/** Asks the image store for the picture fitted inside this size, its proportions kept. */
export function withOssImageLfit(address: string, width = 'w_160', height = 'h_160'): string {
  return withResize(address, `m_lfit,${height},${width}`);
}

function withResize(address: string, resize: string): string {
  const url = sanitizeImageUrl(address);
  if (!looksLikeHttpUrl(url) || url.includes('x-oss-process=')) return url;
  return `${url}${url.includes('?') ? '&' : '?'}x-oss-process=image/format,png/resize,${resize}`;
}
