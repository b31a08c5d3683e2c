import { clamp } from '#framework/core/helpers/numbers';
import { firstOf, textOf, toCount, toId, toNumber, toText } from '#framework/core/helpers/record';
import type { FishingGaugeAsset, FishingSeatProfile, FishingThemeAssets } from './FishingTypes';

/** Readers that the model shares with the server's room states and pushes. */

/** "" for no member, which the server also writes as 0. */
export const normalizeSeatId = toId;

export function parseFishCategory(category: unknown): number {
  return toCount(category);
}

export function parseSeatProfile(seat: unknown): FishingSeatProfile {
  return {
    memberId: normalizeSeatId(firstOf(seat, 'member_id', 'memberId')),
    encryptedId: textOf(seat, 'encryptedId', 'id'),
    nickname: textOf(seat, 'nickname'),
    avatar: textOf(seat, 'avatar'),
    rodTexture: textOf(seat, 'rod_texture', 'rodTexture'),
    rodJoystick: textOf(seat, 'rod_joystick', 'rodJoystick'),
    rodSpooler: textOf(seat, 'rod_spooler', 'rodSpooler'),
  };
}

export function parseGaugeAsset(skin: unknown): FishingGaugeAsset {
  return { id: textOf(skin, 'id'), url: textOf(skin, 'url') };
}

export function parseThemeAssets(assets: unknown): FishingThemeAssets {
  return {
    pondBg: textOf(assets, 'pond_bg', 'pondBg'),
    water: textOf(assets, 'water'),
    boat: textOf(assets, 'boat'),
    bgm: textOf(assets, 'bgm'),
  };
}

export function parseIntimacyLevel(level: unknown): number {
  return clamp(toNumber(level), 0, 8);
}

export function parseRareLevel(level: unknown): string {
  return toText(level).toUpperCase();
}

/** Undefined for a speed that can't be used, so that the last good one stays. */
export function parseCursorSpeed(speed: unknown): number | undefined {
  return toNumber(speed) > 0 ? toNumber(speed) : undefined;
}

/** Undefined for a volume that can't be used; 0 is silence. */
export function parseVolume(volume: unknown): number | undefined {
  return toNumber(volume, -1) >= 0 ? toNumber(volume) : undefined;
}

export function parseReelPressMinMs(ms: unknown): number {
  return toNumber(ms) > 0 ? toCount(ms) : 500;
}

export function parseReelResumeDelayMs(ms: unknown): number {
  return toNumber(ms) > 0 ? toCount(ms) : 200;
}

/** A place on the timing bar, from 0 to 1, as the server counts it. */
export function toBarPosBp(cursor: number): number {
  return Math.round(10_000 * clamp(cursor, 0, 1));
}
