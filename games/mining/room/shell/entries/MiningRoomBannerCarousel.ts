/*
 * Turns through the banners with a front page that is seen and a back page that loads the next
 * one. A slide is asked for by the clock, by a swipe or by the failure of the banner on show; if
 * the picture isn't there yet, the wish is kept and `update` tries again in each frame. At the end
 * of a slide the pages swap roles, and the new back page starts to load. A changed list starts
 * over from its first banner.
 */
import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import { Graphics } from '#engine/view/Graphics';
import { componentIn } from '#framework/ui/componentIn';
import { type Banner, BannerPage, bannerKey } from './BannerPage';

const ADVANCE_SECONDS = 8;
const SLIDE_SECONDS = 0.8;
const DOT = { size: 12, seconds: 0.3 };
/** A finger that moves no further has tapped. */
const TAP_SLOP = 12;

/** 1 is forward, with the pages moving left. */
type Direction = 1 | -1;

/** The host's banners on two pages that slide: by themselves, or by a swipe. One whose picture fails is skipped. */
export class MiningRoomBannerCarousel extends Component {
  onClick: ((id: string) => void) | null = null;

  private _items: readonly Banner[] = [];
  private _pages: [front: BannerPage, back: BannerPage] | null = null;
  /**
   * Keys of banners whose picture failed or was late. `_nextIndex` passes over them.
   */
  private readonly _failed = new Set<string>();
  private _index = 0;
  private _elapsed = 0;
  private _slide: { direction: Direction; elapsed: number } | null = null;
  /** A slide that waits for its picture. */
  private _pending: Direction | null = null;
  /**
   * Set while a finger is down. A touch that began during a slide counts neither as a tap nor as a
   * swipe.
   */
  private _touch: { isDuringSlide: boolean } | null = null;

  override onLoad(): void {
    this.listen(this.node, 'touch-start', () => {
      this._touch = { isDuringSlide: this._slide !== null };
      // The finger overrules a slide that still waits; one that is under way runs on.
      this._pending = null;
    });
    this.listen(this.node, 'touch-end', this._onRelease);
    this.listen(this.node, 'touch-cancel', this._forgetTouch);
  }

  /** The same pictures again leave it where it is, with the new texts. */
  applyBanners(items: readonly Banner[]): void {
    // Has to be worked out before `_items` is replaced.
    const isSameList = items.map(bannerKey).join() === this._items.map(bannerKey).join();
    this._items = items;
    for (const page of this._bothPages) {
      const item = items[page.index];
      if (!isSameList) page.forget();
      else if (item) page.write(item);
    }
    if (isSameList) return;
    // The old list's failures must be gone before `_restAt` picks the banner to load next.
    // `_restAt` also ends a slide that was under way.
    this._failed.clear();
    this._pending = null;
    this._elapsed = 0;
    this._prepare(this._bothPages[0], 0);
    this._restAt(0);
  }

  override update(seconds: number): void {
    if (this._items.length < 2) return;
    // The clock stands still under a finger but runs on during a slide, so with pictures ready the
    // slides begin 8 seconds apart, not 8.8.
    if (!this._touch) this._elapsed += seconds;
    if (this._slide) this._advanceSlide(this._slide, seconds);
    else if (this._touch) return;
    else if (this._pending) this._trySlide(this._pending);
    else if (this._elapsed >= ADVANCE_SECONDS) {
      // Gives failed banners another chance at each automatic turn; otherwise they would stay out
      // until the list changes.
      this._failed.clear();
      this._trySlide(1);
    }
  }

  override onDisable(): void {
    // Jumps to the end of the slide, so that the pages aren't left halfway when the carousel comes
    // back.
    if (this._slide && this.node.isValid) this._finishSlide();
    this._pending = null;
    this._forgetTouch();
  }

  private get _bothPages(): [front: BannerPage, back: BannerPage] {
    const [first, second] = this.node.child('Viewport')?.children ?? [];
    if (!first || !second) throw new Error('The carousel needs two pages');
    // The nodes are wrapped once. After that `_pages`, and not the order of the children, tells
    // which page is in front.
    this._pages ??= [new BannerPage(first), new BannerPage(second)];
    return this._pages;
  }

  private _onRelease({ x, y, startX, startY }: TouchEvent): void {
    // Read before `_forgetTouch` clears the touch. A release without a start doesn't count either.
    const counts = this._touch?.isDuringSlide === false && !this._slide;
    this._forgetTouch();
    const [dx, dy] = [x - startX, y - startY];
    const item = this._items[this._index];
    if (!counts || !item) return;
    // A move of (-40, 10) goes forward, as 40 exceeds both 12 and 10. One of (30, 50) is mostly
    // vertical and does nothing, and (5, 5) is about 7 long, a tap.
    if (Math.abs(dx) > Math.max(TAP_SLOP, Math.abs(dy))) this._trySlide(dx < 0 ? 1 : -1);
    else if (Math.hypot(dx, dy) <= TAP_SLOP) this.onClick?.(item.id);
  }

  private _forgetTouch(): void {
    this._touch = null;
    this._elapsed = 0;
  }

  private _prepare(page: BannerPage, index: number): void {
    const item = this._items[index];
    if (!item) return;
    page.show(item, index, () => {
      this._failed.add(bannerKey(item));
      // Only the banner on show has to make way at once. When one on the back page fails, the next
      // try simply picks another.
      if (index === this._index && this._items.length > 1) this._pending = 1;
    });
  }

  /** The nearest banner that hasn't failed; the present one if there is no other. */
  private _nextIndex(direction: Direction): number {
    const count = this._items.length;
    for (let step = 1; step < count; step++) {
      // Adding `count` keeps the sum positive when going back: from 0 of 3, (0 - 1 + 3) % 3 gives
      // 2.
      const index = (this._index + direction * step + count) % count;
      const item = this._items[index];
      if (item && !this._failed.has(bannerKey(item))) return index;
    }
    return this._index;
  }

  private _trySlide(direction: Direction): void {
    const [, back] = this._bothPages;
    const target = this._nextIndex(direction);
    const isOther = target !== this._index;
    // Repeated in each frame while the slide waits. That starts no new load, because the page
    // ignores a banner it has or is loading.
    if (isOther) this._prepare(back, target);
    this._pending = isOther && !back.isReady ? direction : null;
    if (this._pending) return;
    // Also when there is nowhere to go, or `update` would try again in every frame.
    this._elapsed = 0;
    if (!isOther) return;
    this._slide = { direction, elapsed: 0 };
    back.node.active = true;
    // A step of no time puts the back page beside the front one before it is seen.
    this._advanceSlide(this._slide, 0);
  }

  private _advanceSlide(slide: { direction: Direction; elapsed: number }, seconds: number): void {
    const [front, back] = this._bothPages;
    slide.elapsed += seconds;
    // Eases in and out from 0 to 1. Halfway, at 0.4 seconds, it is 0.5: with a width of 200, a
    // forward slide has the front page at -100 and the back page at 100.
    const eased = (1 - Math.cos((Math.PI * slide.elapsed) / SLIDE_SECONDS)) / 2;
    front.node.x = -slide.direction * this.node.width * eased;
    back.node.x = slide.direction * this.node.width * (1 - eased);
    if (slide.elapsed >= SLIDE_SECONDS) this._finishSlide();
    else this._drawDots(back.index, Math.min(1, slide.elapsed / DOT.seconds));
  }

  private _finishSlide(): void {
    const [front, back] = this._bothPages;
    // Swapped before `_restAt`, which reads the pages again and expects the arrived one in front.
    this._pages = [back, front];
    this._restAt(back.index);
  }

  /** The front page shows this banner, and the back page gets ready for the next. */
  private _restAt(index: number): void {
    const [front, back] = this._bothPages;
    this._index = index;
    this._slide = null;
    front.node.x = 0;
    front.node.active = true;
    back.node.active = false;
    if (this._nextIndex(1) !== index) this._prepare(back, this._nextIndex(1));
    this._drawDots(index, 1);
  }

  /** The present banner's dot is long and bright; `share` of that has gone over to the target's. */
  private _drawDots(target: number, share: number): void {
    const pen = componentIn(this.node, 'Dots', Graphics).clear();
    const count = this._items.length;
    if (count < 2) return;
    // One dot counts double and the gaps are one dot wide, so the row is always 2 * count dots
    // wide. Three dots of 12 take 72, from -36 to 36; in a narrow node they shrink to fit.
    const size = Math.min(DOT.size, this.node.width / (2 * count));
    let left = -size * count;
    for (let index = 0; index < count; index++) {
      const weight = index === target ? share : index === this._index ? 1 - share : 0;
      const width = size * (1 + weight);
      pen.rect(left, -size / 2, width, size, size / 2).fill('#ffffff', Math.round(128 + 127 * weight));
      left += width + size;
    }
  }
}
