import { Component } from '#engine/scene/Component';
import { Sprite } from '#engine/view/Sprite';
import { GFM } from '#framework/core/GFM';
import { latest } from '#framework/core/helpers/latest';
import { EEventEnum } from '#framework/core/legacy/EEventEnum';

/** Keeps its node's picture in the current language. Where a language has none, the last one stays. */
export class LangSprite extends Component {
  private _spriteUrl = '';
  private _sprite: Sprite | null = null;
  private readonly _loads = latest();

  /** The picture's path with "{lang}" for the language. */
  get spriteUrl(): string {
    return this._spriteUrl;
  }

  set spriteUrl(pattern: string) {
    this._spriteUrl = pattern;
    void this._update();
  }

  override onLoad(): void {
    this._sprite = this.node.ensure(Sprite);
    this.listen(GFM.EventMgr, EEventEnum.LANG_CHANGE, this._update);
    void this._update();
  }

  private async _update(): Promise<void> {
    if (!this._sprite || !this._spriteUrl) return;
    const isLatest = this._loads();
    const path = this._spriteUrl.replace('{lang}', GFM.LangMgr.curLang);
    const frame = await GFM.ResMgr.loadAsset(path, 'sprite');
    if (!this.isValid || !isLatest()) return;
    if (frame) this._sprite.frame = frame;
    else GFM.LogMgr.warn(`LangSprite: 无法加载图片资源 ${path}`);
  }
}
