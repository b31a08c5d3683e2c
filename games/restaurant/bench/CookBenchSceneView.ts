import { Component } from '#engine/scene/Component';
import type { CookBenchOverlayHost, CookBenchOverlayKind } from '#games/restaurant/cook/CookBenchOverlayHost';
import type { CookKind, MeatKind } from './CookBenchAssets';

/** The animated kitchen in the cook's station. */
export class CookBenchSceneView extends Component {
  readonly cookKind: CookKind = 'pan';
  readonly potMeatKind: MeatKind | null = null;
  readonly activeOverlayKind: CookBenchOverlayKind | null = null;

  async ensureReady(_preferredCookType?: number | null): Promise<void> {}
  applySize(width: number, height: number): void {
    this.node.setSize(width, height);
  }
  applyCookType(_type: number | CookKind): void {}
  setOverlayHost(_host: CookBenchOverlayHost): void {}
  setHostToolsEnabled(_isEnabled: boolean): void {}
  async setCookLoopActive(_isActive: boolean): Promise<void> {}
  async applyFishMeatIcons(
    _raw?: string | null,
    _cooked?: string | null,
    _meat?: MeatKind | null,
  ): Promise<void> {}
  setPotMeatKind(_meat: MeatKind | null): void {}
  clearPotDish(): void {}
  setEventTipFx(_kind: 'flip' | 'oil' | null): void {}
  setEventFireFx(_mode: 'big' | 'small' | null): void {}
  async playFlipCompleteFx(): Promise<void> {}
  async playOilCompleteFx(): Promise<void> {}
  playBugCatchFx(_caught?: number, _needed?: number): void {}
  setBugInvasionFx(_isOn: boolean, _eventId?: string | number | null, _caught?: number): void {}
  stopAllEventFx(): void {}
  async openOverlay(_kind: CookBenchOverlayKind): Promise<void> {}
}
