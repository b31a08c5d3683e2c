/** Keeps the rating badge in step with the server. */
import { isRecord, optionalNumber, textOf, toNumber } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { RoomStay } from '#framework/room/RoomStay';
import { MAX_STARS, toStars } from '#games/restaurant/rivals/stars';
import { type RatingLoadResult, RatingPanelLoader, type RatingPopupData } from './RatingPanelLoader';

type SetScore = (score: number) => void;

let setBadge: SetScore | null;
eachProgram(() => {
  setBadge = null;
});

let lastAnswer: RatingLoadResult;
const rating = RoomStay.fetched(load, ({ score }) => setBadge?.(score), { isRetried: true });

async function load(): Promise<RatingPopupData | null> {
  lastAnswer = await RatingPanelLoader.load();
  return lastAnswer.ok ? lastAnswer.data : null;
}

export function bindRatingEntrySync(setScore: SetScore | null): void {
  setBadge = setScore;
}

/** Shows these stars at once; without a number, the server is asked. */
export function requestRatingEntrySync(star?: unknown): void {
  rating.noteNews();
  if (Number.isNaN(toNumber(star, Number.NaN))) void refreshRatingEntryFromApi();
  else setBadge?.(toStars(star));
}

/** Also gives what the server says beside the stars. */
export async function refreshRatingEntryFromApi(): Promise<RatingLoadResult> {
  await rating.refresh();
  return lastAnswer;
}

export function applyRatingHintFromPush(payload: unknown): void {
  if (!isRecord(payload)) return;
  const isCleared = textOf(payload, 'scene', 'Scene') === 'crisis_clear';
  requestRatingEntrySync(optionalNumber(payload, 'star', 'Star') ?? (isCleared ? MAX_STARS : undefined));
}
