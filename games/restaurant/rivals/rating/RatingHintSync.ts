/** Keeps the rating badge in step with the server. */
import { isRecord, optionalNumber, textOf, toNumber } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { MAX_STARS, toStars } from '#games/restaurant/rivals/stars';
import { watchRoom } from '#games/restaurant/session/watchRoom';
import { RatingPanelLoader } from './RatingPanelLoader';

type SetScore = (score: number) => void;

let setBadge: SetScore | null;
eachProgram(() => {
  setBadge = null;
});

export function bindRatingEntrySync(setScore: SetScore | null): void {
  setBadge = setScore;
}

/** Shows these stars at once; without a number, the server is asked. */
export function requestRatingEntrySync(star?: unknown): void {
  if (Number.isNaN(toNumber(star, Number.NaN))) void refreshRatingEntryFromApi();
  else setBadge?.(toStars(star));
}

export async function refreshRatingEntryFromApi(): Promise<void> {
  const isStillThere = watchRoom();
  const rating = await RatingPanelLoader.load();
  // A late answer about the room that the viewer has left isn't this room's rating.
  if (rating.ok && isStillThere()) setBadge?.(rating.data.score);
}

export function applyRatingHintFromPush(payload: unknown): void {
  if (!isRecord(payload)) return;
  const isCleared = textOf(payload, 'scene', 'Scene') === 'crisis_clear';
  requestRatingEntrySync(optionalNumber(payload, 'star', 'Star') ?? (isCleared ? MAX_STARS : undefined));
}
