/*
 * Pages through a catalogue of pictures in a popup, fitting each into the stage and writing its
 * place, path, pixel size and file size. Opening and both buttons lead to `_showAt`, which records
 * the index, writes the texts and then loads. Loads may overlap when someone pages fast, so each
 * takes a token from `_loads`, and just the latest may touch the view after its wait.
 */
import { Game } from '#engine/scene/Game';
import { build } from '#engine/view/build';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { latest } from '#framework/core/helpers/latest';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { mask } from '#framework/ui/kit/specs';
import { write } from '#framework/ui/write';
import { LARGE_IMAGE_MOCK_CATALOG, type LargeImageMockEntry } from './largeImageCatalog';
import { actionButton, previewSpec } from './previewSpec';

export interface LargeImagePreviewOptions {
  /**
   * Counts from 0; a number outside the catalogue is moved to the nearest end.
   */
  index?: number;
  /** By default, and when empty, the thirty largest pictures. */
  catalog?: readonly LargeImageMockEntry[];
}

/** The stage less its margin. */
const ROOM = { width: 664, height: 964 };

const contentSpec = previewSpec(
  {
    size: [720, 1280],
    title: '大图验收',
    titleSize: 28,
    subY: 544,
    stage: { y: 20, size: [680, 980], children: [{ name: 'ImgHost', with: [Sprite] }] },
  },
  actionButton('BtnPrev', '上一张', -150, -584),
  actionButton('BtnNext', '下一张', 150, -584),
);

export const openLargeImageMockPreview = (options: LargeImagePreviewOptions = {}) =>
  App.instance.uiManager.open(LargeImageMockPreview, options);

/** For developers: pages through the heaviest pictures, each with its file's size. */
export class LargeImageMockPreview extends BasePopup {
  private _catalog: readonly LargeImageMockEntry[] = [];
  private _index = 0;
  private readonly _loads = latest();

  override onLoad(): void {
    for (const spec of [mask(180, '#000000'), contentSpec]) this.node.addChild(build(spec));
    this.onTap('BtnClose', () => this.closeSelf());
    this.onTap('BtnPrev', () => this._turn(-1));
    this.onTap('BtnNext', () => this._turn(1));
  }

  override onOpen(options: LargeImagePreviewOptions = {}): Promise<void> {
    const { catalog, index = 0 } = options;
    this._catalog = catalog?.length ? catalog : LARGE_IMAGE_MOCK_CATALOG();
    // Not awaited, so the popup opens while the picture loads. With 30 pictures, 50 becomes 29 and
    // -3 becomes 0; an empty catalogue gives 0, where `_showAt` finds no entry and returns.
    void this._showAt(Math.max(0, Math.min(index, this._catalog.length - 1)));
    return super.onOpen(options);
  }

  private _turn(step: number): void {
    const { length } = this._catalog;
    // Adding the length keeps a step back from going negative: with 30 pictures, 0 and -1 give 29,
    // and 29 and 1 give 0.
    void this._showAt((this._index + step + length) % length);
  }

  private async _showAt(index: number): Promise<void> {
    const entry = this._catalog[index];
    if (!entry) return;
    const { label, path, size } = entry;
    const { assets } = Game.running;
    const isLatest = this._loads();
    // Set before the load, so that quick taps count on from the picture last asked for, not from
    // the last one that arrived.
    this._index = index;
    write(this.node, 'Title', `${index + 1}/${this._catalog.length} · ${label}`);
    write(this.node, 'Sub', `${size}\n${path}`);
    const [hasPixels, bytes] = await Promise.all([assets.loadPixels([path]), assets.fileSizeOf(path)]);
    // The user may have paged on or closed the popup during the wait; a late result must not
    // overwrite the newer picture.
    if (!isLatest() || !this.isValid || this.isClosing) return;

    const frame = hasPixels ? assets.frame(path) : null;
    const { node } = componentIn(this.node, 'ImgHost', Sprite).set({ frame });
    if (!frame) {
      this.showToast(`加载失败：${label}`);
      write(this.node, 'Sub', `FAIL · ${path}`);
      return;
    }
    // Without a known file size, the text written before the load stays.
    if (bytes !== null) write(this.node, 'Sub', `${(bytes / 1024).toFixed(1)} KB · ${size}\n${path}`);
    // The tighter side decides, and 1 keeps small pictures from being enlarged. A 900x2000 picture
    // gets min(0.738, 0.482, 1), so it shows at about 434x964.
    const scale = Math.min(ROOM.width / frame.width, ROOM.height / frame.height, 1);
    node.setSize(frame.width, frame.height);
    // Scaled as a whole, since a smaller box would keep the borders of a picture that stretches.
    node.scale = scale;
  }
}
