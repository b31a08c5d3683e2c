export function looksLikeHttpUrl(text: string): boolean {
  return /^https?:\/\//i.test(text.trim());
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
  const url = address.trim();
  if (!url || url.includes('x-oss-process=')) return url;
  return `${url}${url.includes('?') ? '&' : '?'}x-oss-process=image/format,png/resize,${resize}`;
}
