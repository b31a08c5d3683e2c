import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { Skeleton } from '#engine/view/Skeleton';
import { type Fields, numberOf, toFlag, toText } from '#framework/core/helpers/record';
import { FISHING_EVENT, type FishingModel } from '#games/fishing/core/FishingModel';
import { FISHING_POND_FX_BY_BG_NAME } from '#games/fishing/core/resources/FishingUiPaths';
import { offerTuning } from '#games/fishing/pond/scene/tuning';

const SIZE = [368, 631] as const;
/** Shows a developer where the effect lies. */
const BACKING: NodeSpec = {
  name: 'DebugBg',
  size: [408, 671],
  active: false,
  graphics: (pen) => pen.box().fill('#ff000050'),
};
const ANIMATION = 'liushu';
const RETRY_SECONDS = 2;

/** Plays the 2D effect that belongs to the theme's background, between the pond and the screens. */
export class FishingPondFxPresenter extends Component {
  model!: FishingModel;
  uiRoot!: Node;
  /** For developers: a background's name that counts in place of the theme's. */
  private _override = '';
  private _fxNode!: Node;
  private _backing!: Node;
  private _spine!: Skeleton;
  private _name = '';

  override onLoad(): void {
    const children = [BACKING, { name: 'Spine', size: SIZE, skeleton: '' }];
    this._fxNode = this.uiRoot.addChild(
      build({ name: 'PondFx', size: SIZE, scale: 1.15, active: false, children }),
      1,
    );
    this._backing = this._fxNode.children[0]!;
    this._spine = this._fxNode.children[1]!.ensure(Skeleton);
    this.atEnd(() => this._fxNode.destroy());
    this.listen(Game.running.screen, 'resize', this._place);
    this.listen(this.model, FISHING_EVENT, this._sync);
    offerTuning(this, '__pondFx', (changes) => this._tune(changes));
    this._place();
    void this._sync();
  }

  /** Also serves the shell's developer button. */
  private _tune(changes: Fields) {
    const node = this._fxNode;
    if (changes.bgName !== undefined) this._override = toText(changes.bgName);
    node.setPosition(numberOf(changes, 'x', node.x), numberOf(changes, 'y', node.y));
    node.scale = numberOf(changes, 'scale', node.scale);
    if (changes.debugBg !== undefined) this._backing.active = toFlag(changes.debugBg);
    if (changes.off) {
      this._override = '';
      this._stop();
    } else void this._sync();
    return { override: this._override, bgName: this._name, x: node.x, y: node.y, scale: node.scale };
  }

  private _stop(): void {
    this._name = '';
    this._fxNode.active = false;
  }

  private _place(): void {
    const { width, height } = Game.running.screen;
    this._fxNode.setPosition(-0.28 * width, 0.22 * height);
  }

  private async _sync(): Promise<void> {
    const name = (this._override || this.model.themeBgName).trim();
    if (name === this._name) return;
    this._name = name;
    this._fxNode.active = false;
    if (Object.hasOwn(FISHING_POND_FX_BY_BG_NAME, name)) await this._play(name);
    else if (name) console.warn('[FishingPondFx] bg_name 无本地映射', name, FISHING_POND_FX_BY_BG_NAME);
  }

  private async _play(name: string): Promise<void> {
    if (name !== this._name) return;
    const path = FISHING_POND_FX_BY_BG_NAME[name]!;
    await this._spine.load(path);
    if (!this.isValid || name !== this._name) return;
    const animation = this._spine.animationOrFirst(ANIMATION);
    if (!this._spine.skeleton) this.after(RETRY_SECONDS, () => this._play(name));
    else if (!animation) console.warn('[FishingPondFx] spine has no animation', path);
    else {
      if (animation !== ANIMATION) console.warn(`[FishingPondFx] liushu missing, fallback ${animation}`);
      this._fxNode.active = true;
      this._spine.play(animation);
    }
  }
}
