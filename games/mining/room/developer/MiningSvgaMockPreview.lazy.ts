import { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { Sprite } from '#engine/view/Sprite';
import { BasePopup } from '#framework/ui/BasePopup';
import { flatButton, flatSheet } from '#framework/ui/developer/flatSpecs';
import { mask, words } from '#framework/ui/kit/specs';
import { destroySharedParser, playSvga } from '#framework/ui/svga/SvgaLiteRuntime';
import { SvgaTexture } from '#framework/ui/svga/SvgaTexture';
import { write } from '#framework/ui/write';
import { canPlayMiningSvga } from '#games/mining/room/svga/MiningSvgaGate';
import { ANDROID_SVGA_RES_REL, MiningSvgaRes, SvgaResCode } from '#games/mining/room/svga/MiningSvgaRes';

const PLACES = 6;
const SIZE = 200;
const PITCH = 216;
const WHERE = `路径：Android filesDir/${ANDROID_SVGA_RES_REL}/avatar_gift_id_*.svga（礼物 zip 解压）`;
const LIGHT = '#ffe0b0';

/** For developers: plays six avatar frames of the device at once, to see what a full stage costs. */
export class MiningSvgaMockPreview extends BasePopup {
  override panelFit = { width: 0.96, max: 1 };

  private _movies: { sprite: Sprite; texture: SvgaTexture }[] = [];
  private _isBusy = false;

  override onLoad(): void {
    for (const spec of [mask(170, '#000000'), previewSpec]) this.node.addChild(build(spec));
    this.onTap('BtnClose', () => this.closeSelf());
    this.onTap('BtnReplay', () => this._playSix());
  }

  override onOpen(): Promise<void> {
    void this._playSix();
    return super.onOpen();
  }

  override lateUpdate(): void {
    for (const { sprite, texture } of this._movies) texture.drawInto(sprite);
  }

  override onDestroy(): void {
    this._tearDown();
  }

  private async _playSix(): Promise<void> {
    if (this._isBusy) return;
    this._isBusy = true;
    const found = await this._listFiles();
    if (found && this.isValid) await this._playAll(found.files, found.folder);
    this._isBusy = false;
  }

  /** Null when there is nothing to play, and the status says why. */
  private async _listFiles(): Promise<{ files: string[]; folder: string } | null> {
    if (!(await canPlayMiningSvga())) return this._say('当前设备未开启 SVGA 播放');
    this._say('列举本地花环 SVGA…');
    const { code, msg, files = [], baseDir = '' } = await MiningSvgaRes.listAvatarFrames(PLACES);
    if (code !== SvgaResCode.Ok) return this._say(msg || `list failed code=${code}`, msg || '列举 SVGA 失败');
    if (files.length > 0) return { files, folder: baseDir };
    return this._say(
      `目录空：${baseDir || WHERE}`,
      '本地无 avatar_gift_id_*.svga，先去装扮商城预览花环触发下载',
    );
  }

  private async _playAll(files: readonly string[], folder: string): Promise<void> {
    this._say(`加载 ${PLACES} 个 · ${folder}`);
    this._tearDown();
    for (let place = 0; place < PLACES && this.isValid; place++) {
      const name = files[place % files.length] ?? '';
      const { code, msg, base64 } = await MiningSvgaRes.readFile(name);
      if (code !== SvgaResCode.Ok || !base64) console.warn('[SvgaMock] read fail', name, code, msg);
      else
        await this._play(base64, place).catch((error) =>
          console.warn('[SvgaMock] parse/play fail', name, error),
        );
    }
    const count = this._movies.length;
    this._say(`同播 ${count}/${PLACES} · ${folder}`, count === 0 ? 'SVGA 解析失败，确认文件为 SVGA 2.x' : '');
  }

  private async _play(base64: string, place: number): Promise<void> {
    const texture = new SvgaTexture(await playSvga(base64, SIZE));
    const content = this.isValid ? this.node.child('Content') : null;
    if (!content) return texture.destroy();
    const node = content.addChild(new Node('Movie'));
    node.setSize(SIZE, SIZE);
    node.setPosition(PITCH * ((place % 3) - 1), PITCH * (0.5 - Math.floor(place / 3)));
    this._movies.push({ sprite: node.addComponent(Sprite), texture });
  }

  private _say(status: string, toast = ''): null {
    if (!this.isValid) return null;
    write(this.node, 'Sub', status);
    if (toast) this.showToast(toast);
    return null;
  }

  private _tearDown(): void {
    for (const { sprite, texture } of this._movies.splice(0)) {
      sprite.node.destroy();
      texture.destroy();
    }
    destroySharedParser();
  }
}

const previewSpec: NodeSpec = {
  ...flatSheet(728, 880, '#1a1410', 16),
  children: [
    words('Title', [0, 392, 520, 50], 34, { text: 'SVGA 花环 · 六路同播', color: LIGHT, bold: true }),
    words('Sub', [0, 330, 680, 30], 22, { text: WHERE, color: '#c8a878', overflow: 'grow' }),
    flatButton('BtnClose', [320, 396, 72, 72], null, { text: '×', fontSize: 48, color: '#66554a' }),
    flatButton('BtnReplay', [0, -384, 320, 72], '#3d2e22', {
      text: '重新拉取并播放',
      fontSize: 28,
      color: LIGHT,
    }),
  ],
};
