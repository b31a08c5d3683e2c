import { RoomStay } from '#framework/room/RoomStay';
import { Toast } from '#framework/ui/Toast';
import { openGuestBadReviewEntry } from '#games/restaurant/rivals/badReview/guestBadReview';
import { openRatingCrisisPopup } from '#games/restaurant/rivals/rating/openRatingCrisisPopup';
import {
  bindRatingEntrySync,
  refreshRatingEntryFromApi,
} from '#games/restaurant/rivals/rating/RatingHintSync';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';

/** The badge follows the server's stars. Its tap shows a member the family's reviews, and lets a guest give one. */
export function bindRatingEntry(shell: ShellContext): void {
  const badge = shell.views.ratingEntry;
  bindRatingEntrySync((score) => badge.setScore(score));
  shell.owner.atEnd(() => bindRatingEntrySync(null));
  badge.setActionHandler(() => (shell.isOwnFamily ? openOwnRating() : openGuestBadReviewEntry()));

  async function openOwnRating(): Promise<void> {
    const rating = await RoomStay.during(refreshRatingEntryFromApi());
    if (!rating.ok) Toast.show(rating.error || '差评记录加载失败');
    await openRatingCrisisPopup(rating.ok ? rating.data : { score: badge.getScore() });
  }
}
