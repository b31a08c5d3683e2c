/*
 * Plays skeleton animations in a popup, either one entry or the whole catalogue in turn, and
 * reports what was found in each file. Both ways use `_playEntry`, which loads the file, picks a
 * skin and an animation, and tells by its result whether something plays. The catalogue run uses
 * that result to choose how long to hold a row. The popup can close during any load or hold, so
 * `_isShown` is asked again after each wait before the view is touched.
 */
import { build } from '#engine/view/build';
import { Skeleton } from '#engine/view/Skeleton';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { mask } from '#framework/ui/kit/specs';

import { write } from '#framework/ui/write';
import { previewSpec } from './previewSpec';
import { SPINE_WEBP_MOCK_CATALOG, type SpineWebpMockEntry } from './spineCatalog';

export interface SpineWebpPreviewOptions {
  entry?: SpineWebpMockEntry;
  /** Plays the whole catalogue, each row for `holdSec`. */
  playAll?: boolean;
  /**
   * In seconds, 2.8 by default. It matters just with `playAll`.
   */
  holdSec?: number;
}

/** Long enough for an animation that plays once to reach its end. */
const MIN_ONCE_SEC = 1.6;

const contentSpec = previewSpec({
  size: [760, 920],
  title: 'Spine WebP 预览',
  titleSize: 30,
  subY: 376,
  stage: { y: -20, size: [720, 720], children: [{ name: 'SpineHost', y: -40, with: [Skeleton] }] },
});

export const openSpineWebpMockPreview = (options: SpineWebpPreviewOptions = {}) =>
  App.instance.uiManager.open(SpineWebpMockPreview, options);

/** For developers: plays the game's skeletons, and says what each file holds. */
export class SpineWebpMockPreview extends BasePopup {
  // It is wider than a phone.
  override panelFit = { width: 0.98, max: 1 };

  private get _isShown(): boolean {
    return this.isValid && !this.isClosing;
  }

  override onLoad(): void {
    for (const spec of [mask(160, '#000000'), contentSpec]) this.node.addChild(build(spec));
    this.onTap('BtnClose', () => this.closeSelf());
  }

  override onOpen(options: SpineWebpPreviewOptions = {}): Promise<void> {
    const { entry, playAll, holdSec = 2.8 } = options;
    // `playAll` wins when an entry is given too. Neither run is awaited, so opening does not wait
    // for a file or for the whole round.
    if (playAll) void this._runPlayAll(holdSec);
    else if (entry) void this._playEntry(entry);
    else write(this.node, 'Sub', '未指定条目');
    return super.onOpen(options);
  }

  private async _runPlayAll(holdSec: number): Promise<void> {
    const count = SPINE_WEBP_MOCK_CATALOG.length;
    for (const [index, entry] of SPINE_WEBP_MOCK_CATALOG.entries()) {
      const isPlaying = await this._playEntry(entry, `[${index + 1}/${count}] `);
      // The minimum applies to rows that play once: a hold of 1 second becomes 1.6 for them and
      // stays 1 for loops. A row that failed is held for `holdSec` too, and the round goes on.
      if (this._isShown)
        await this.wait(isPlaying && entry.loop === false ? Math.max(holdSec, MIN_ONCE_SEC) : holdSec);
      // Closing during the hold ends the round here, before the next load and without the final
      // toast.
      if (!this._isShown) return;
    }
    this.showToast(`Spine WebP 轮播完成 · ${count} 条`);
    this._setTitle('轮播完成', `共 ${count} 条，可关窗`);
  }

  /** True when an animation plays. */
  private async _playEntry(entry: SpineWebpMockEntry, head = ''): Promise<boolean> {
    const { label, path, anims, loop = true, scale = 1, slots = {} } = entry;
    this._setTitle(head + label, path);
    const figure = componentIn(this.node, 'SpineHost', Skeleton);
    figure.clear();
    // Hidden until the new file is loaded and scaled; after a failed load it stays hidden.
    figure.node.opacity = 0;
    await figure.load(path);
    if (!this._isShown) return false;
    if (!figure.skeleton) {
      console.warn('[SpineWebpMock] load fail', path);
      return this._fail(`加载失败：${label}`, `FAIL load · ${path}`);
    }

    const { skins, animations } = figure;
    figure.node.scale = scale;
    figure.node.opacity = 255;
    // Takes the first wanted skin that the file really has, else the file's own first. Wanting
    // green then red from a file with default and red gives red.
    figure.skin = [...(entry.skins ?? []), ...skins].find((skin) => skins.includes(skin)) ?? '';
    const name = figure.animationOrFirst(...anims);
    // `play` is the test for whether there is an animation at all, since the name may have found
    // no match.
    if (!figure.play(name, loop)) return this._fail(`无动画：${label}`, 'FAIL anim · available=∅');
    for (const [slot, part] of Object.entries(slots)) figure.holdPart(slot, part);

    const duration = figure.durationOf(name);
    const timing = `${loop ? 'loop' : 'once'} · ${duration.toFixed(2)}s`;
    write(this.node, 'Sub', `OK · anim="${name}" · ${timing} · skins=${skins.join('/') || '-'}`);
    console.log('[SpineWebpMock]', 'play ok', { path, name, loop, duration, animations, skins });
    return true;
  }

  private _fail(toast: string, sub: string): false {
    this.showToast(toast);
    write(this.node, 'Sub', sub);
    return false;
  }

  private _setTitle(title: string, sub: string): void {
    write(this.node, 'Title', title);
    write(this.node, 'Sub', sub);
  }
}
