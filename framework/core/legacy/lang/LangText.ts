import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { GFM } from '#framework/core/GFM';
import { latest } from '#framework/core/helpers/latest';
import { EEventEnum } from '#framework/core/legacy/EEventEnum';

/** What `LangLabel` and `LangRichText` share: a text and a font that follow the language of `GFM.LangMgr`. */
export abstract class LangText<Text extends { font: string }> extends Component {
  private _tid = '';
  private _bmfontUrl = '';
  private _view: Text | null = null;
  private readonly _fontLoads = latest();

  /** The text's key, then its parameters, with commas between. */
  get tid(): string {
    return this._tid;
  }

  set tid(tid: string | number) {
    this._tid = String(tid);
    this._refresh();
  }

  /** The font's path with "{lang}" for the language. Only for a text that has a font of its own. */
  get bmfontUrl(): string {
    return this._bmfontUrl;
  }

  set bmfontUrl(pattern: string) {
    this._bmfontUrl = pattern;
    if (pattern) this._refresh();
  }

  override onLoad(): void {
    this._view = this.findView();
    this.listen(GFM.EventMgr, EEventEnum.LANG_CHANGE, this._refresh);
    this._refresh();
  }

  protected abstract findView(): Text;

  protected abstract write(view: Text, text: string): void;

  private _refresh(): void {
    const view = this._view;
    if (!view) return;
    if (this._tid) this.write(view, GFM.LangMgr.getLangStr(this._tid) || this._tid);
    if (view.font && this._bmfontUrl) void this._updateFont(view);
  }

  private async _updateFont(view: Text): Promise<void> {
    const isLatest = this._fontLoads();
    const family = await loadFont(this._bmfontUrl.replaceAll('{lang}', GFM.LangMgr.curLang));
    if (this.isValid && isLatest()) view.font = family ?? '';
  }
}

/** Adds a font file of the game to the page, once, and gives its family's name. */
async function loadFont(file: string): Promise<string | null> {
  const path = file.replace(/\.ttf$/, '');
  const family = path.replace(/\W/g, '_');
  if ([...(globalThis.document?.fonts ?? [])].some((face) => face.family === family)) return family;
  return Game.running.assets.loadBinary(path, async (bytes) => {
    document.fonts.add(await new FontFace(family, bytes).load());
    return family;
  });
}
