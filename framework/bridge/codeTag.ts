import { toText } from '#framework/core/helpers/record';

/** A host's build, read from a tag such as "varno-3.0.703". */
interface ParsedCodeTag {
  brand: string;
  parts: number[];
}

function parseCodeTag(value: unknown): ParsedCodeTag | null {
  const [, brand, version] = /^([a-z]+)-(\d+(?:\.\d+)*)$/.exec(toText(value).toLowerCase()) ?? [];
  return brand && version ? { brand, parts: version.split('.').map(Number) } : null;
}

/**
 * Negative if the own build is older than the given one, 0 if it is the same, positive if it is newer. NaN, which
 * fails every comparison, if a tag is malformed or the brands differ and aren't both among the compatible ones.
 */
export function compareCodeTags(own: unknown, given: unknown, compatible: readonly string[]): number {
  const [a, b] = [parseCodeTag(own), parseCodeTag(given)];
  if (!a || !b) return Number.NaN;
  if (a.brand !== b.brand && !(compatible.includes(a.brand) && compatible.includes(b.brand)))
    return Number.NaN;
  for (let i = 0; i < Math.max(a.parts.length, b.parts.length); i++) {
    const difference = (a.parts[i] ?? 0) - (b.parts[i] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}
