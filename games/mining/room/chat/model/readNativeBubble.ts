import { asRecord } from '#framework/core/helpers/record';
import type { MiningNativeBubble } from '#games/mining/room/chat/MiningChatMessage';
import { isHexColor } from '#games/mining/room/isHexColor';

const LONGEST_IMAGE = 1_500_000;

const isSize = (value: unknown, most: number): value is number =>
  typeof value === 'number' && Number.isInteger(value) && value >= 24 && value <= most;

/** The bubble in an answer of the host; none unless it is a PNG of a sane size with a colour for the text. */
export function readNativeBubble(payload: unknown): MiningNativeBubble | undefined {
  const { width, height, image, color } = asRecord(payload);
  if (!isSize(width, 1024) || !isSize(height, 2048)) return undefined;
  if (!isHexColor(color)) return undefined;
  if (typeof image !== 'string' || image.length > LONGEST_IMAGE) return undefined;
  return /^data:image\/png;base64,[A-Za-z0-9+/=]+$/.test(image) ? { width, height, image, color } : undefined;
}
