/** The file name of a picture's address without its ending: "frag_a" for ".../items/frag_a.png". */
export function pictureName(address?: string | null): string {
  const file =
    (address ?? '')
      .replace(/[?#].*/, '')
      .split('/')
      .at(-1) ?? '';
  return file.replace(/(.)\.[^.]*$/, '$1');
}
