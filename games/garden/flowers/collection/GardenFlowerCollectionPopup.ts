import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { RichText } from '#engine/view/RichText';
import { Skeleton } from '#engine/view/Skeleton';
import { App } from '#framework/core/App';
import { hoursClock } from '#framework/core/helpers/format';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { optional } from '#framework/ui/nodeIn';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type {
  GardenFlowerCard,
  GardenFlowerCollectionData,
} from '#games/garden/data/records/GardenFlowerCollectionData';
import { GardenFlowerStatus } from '#games/garden/data/records/GardenTypes';
import { FlowerService } from '#games/garden/data/services/FlowerService';
import { GardenFullScreenPopup } from '#games/garden/ui/GardenFullScreenPopup';
import { showFlower } from '#games/garden/ui/itemPictures';
import { flowerCard } from './flowerCard';
import {
  FLOWER_DIALOGS,
  FLOWER_TEXTS,
  type FlowerDialogName,
  fragmentGrade,
  growingTime,
  lockText,
} from './flowerDialogs';

const SYNTHESIS_EFFECT = 'spine/daduzaru/effects/seed_synthesize_transition/transition';

/** Every kind of flower, and what the owner still needs for those that are missing. Seeds are made here. */
export class GardenFlowerCollectionPopup extends GardenFullScreenPopup {
  override prefabPath = 'prefab/daduzaru/popup/flowerShop/GardenFlowerCollectionPopup';
  override requirePrefab = true;
  protected override readonly _fullScreenSource = 'flower';
  protected override readonly _titleKey = 'daduzaru_flower_collection_title';

  private _collectionData: GardenFlowerCollectionData = { current: 0, target: 0, flowers: [] };
  private _synthesizing = false;
  private _effect: Node | null = null;

  override onLoad(): void {
    super.onLoad();
    this.onTap('QuestionButton', () => App.instance.uiManager.open('GardenFlowerDescPopup'));
    this._list.set({
      make: (index) => {
        const card = build(flowerCard);
        this.onTap(card, () => this._openFlower(this._collectionData.flowers[index()]!));
        return card;
      },
      show: (card, index) => this._refreshFlowerCard(card, this._collectionData.flowers[index]!),
    });
  }

  override async onOpen(data?: { focusFlowerId?: string }): Promise<void> {
    await super.onOpen(data);
    const showcase = await FlowerService.getShowcase();
    if (!showcase || !this.isValid) return;
    this.refresh(showcase.collection);
    const focus = this._collectionData.flowers.find(({ id }) => id === data?.focusFlowerId);
    const { CanSynthesize, Owned, NeedPlant } = GardenFlowerStatus;
    if (focus && [CanSynthesize, Owned, NeedPlant].includes(focus.status))
      this.nextFrame(() => this._openFlower(focus));
  }

  refresh(collection: GardenFlowerCollectionData): void {
    this._collectionData = collection;
    const { current, target, flowers } = collection;
    write(this.node, 'ProgressLabel', `${current}/${target}`);
    componentIn(this.node, 'ProgressBar', ProgressBar).show(current, target);
    this._list.fill(flowers.length);
  }

  refreshOne(flowerId: string, status: GardenFlowerStatus): void {
    const flowers = this._collectionData.flowers.map((flower) =>
      flower.id === flowerId ? { ...flower, status } : flower,
    );
    const current = flowers.filter((flower) => flower.status === GardenFlowerStatus.Owned).length;
    this.refresh({ ...this._collectionData, flowers, current });
  }

  protected override _closeDialog(): void {
    this._effect?.destroy();
    this._effect = null;
    super._closeDialog();
  }

  private get _list(): ListView {
    return this.node.find('FlowerGrid')!.ensure(ListView);
  }

  private _refreshFlowerCard(card: Node, flower: GardenFlowerCard): void {
    const lock = lockText(flower);
    const isNew = flower.status === GardenFlowerStatus.CanSynthesize;
    card.name = flower.id;
    write(card, 'FlowerNameLabel', flower.name);
    card
      .find('LockLabel')!
      .ensure(Label)
      .set({ text: lock, fontSize: lock.length > 4 ? 20 : 22 });
    showFlower(card, flower.imageMatureUrl);
    setShown(card, 'Lock', lock !== '');
    setShown(card, 'SynthesizeTag', isNew);
    setShown(card, 'RedDot', isNew);
  }

  private async _openFlower(flower: GardenFlowerCard): Promise<void> {
    const dialog = await this._openFlowerDialog(FLOWER_DIALOGS[flower.status], flower);
    if (dialog) await this.playInnerDialogScaleOpenAnim(dialog);
  }

  private async _openFlowerDialog(name: FlowerDialogName, flower: GardenFlowerCard): Promise<Node | null> {
    const dialog = await this._openDialog(`prefab/daduzaru/popup/flowerShop/innerDialog/${name}`);
    if (!dialog) return null;
    const { name: flowerName, description, unlockLevel = 10, current, target } = flower;
    const { name: fragmentName, picture } = fragmentGrade(flower);
    write(dialog, 'TitleLabel', flowerName);
    write(
      dialog,
      'DescriptionLabel',
      description || (name === 'PlantDialog' ? '' : FLOWER_TEXTS[name](flower)),
    );
    write(dialog, optional('PlantHintLabel'), FLOWER_TEXTS.PlantDialog(flower));
    write(dialog, optional('UpgradeLabel'), `花园等级达到lv${unlockLevel}后可解锁`);
    write(dialog, optional('FragmentLabel'), `${fragmentName}：${current}/${target}`);
    showFlower(dialog, flower.imageMatureUrl);
    void showPicture(dialog.find('FragmentIcon'), '', picture);
    if (name === 'PlantDialog') this._refreshPlantStatus(dialog, flower);
    this.onTap(dialog.child('ConfirmButton'), () => this._confirm(name, flower));
    return dialog;
  }

  private _refreshPlantStatus(dialog: Node, flower: GardenFlowerCard): void {
    const { seconds, unreduced } = growingTime(flower, this._collectionData);
    const { yieldPerHarvest = 1, yieldSteal = 0, flowerCoin = 2 } = flower;
    const time = { text: hoursClock(seconds), bold: true };
    const former = { text: hoursClock(unreduced ?? 0), strike: true };
    const runs =
      unreduced === null ? [time] : [former, { text: ' ' }, time, { text: '\n(匠心花园加成)', size: 24 }];
    dialog.find('GrowTimeText')!.ensure(RichText).runs = runs;
    write(dialog, 'YieldLabel', yieldPerHarvest + yieldSteal);
    write(dialog, 'CoinValueLabel', flowerCoin);
  }

  private async _confirm(dialog: FlowerDialogName, flower: GardenFlowerCard): Promise<void> {
    if (dialog === 'UnlockDialog') {
      if (flower.status === GardenFlowerStatus.CanSynthesize) await this._onSynthesizeClicked(flower);
      else this._closeDialog();
      return;
    }
    const { uiManager } = App.instance;
    // Flowers and levels are earned on the map, whatever page has led here.
    if (dialog !== 'FragmentDialog') return uiManager.uncoverScene();
    // The shop comes up over this page, so that the garden isn't seen in between.
    await uiManager.bringUp('GardenFlowerCoinShopPopup');
    if (!this.isClosing) this.closeSelf();
  }

  private async _onSynthesizeClicked(flower: GardenFlowerCard): Promise<void> {
    if (this._synthesizing) return;
    const flowerId = Number(flower.id);
    if (!Number.isFinite(flowerId) || flowerId <= 0) {
      this._closeDialog();
      return;
    }
    const confirm = this._activeDialog?.child('ConfirmButton')?.ensure(Button);
    this._synthesizing = true;
    confirm?.set({ interactable: false });
    const seed = await FlowerService.synthesize(flowerId);
    this._synthesizing = false;
    if (!this.isValid) return;
    confirm?.set({ interactable: true });
    if (!seed) return;
    this.refreshOne(flower.id, GardenFlowerStatus.Owned);
    await this._celebrate(flower);
  }

  /** The seed flashes up, and out of it the flower's dialog turns into view. */
  private async _celebrate(flower: GardenFlowerCard): Promise<void> {
    const dialog = await this._openFlowerDialog('PlantDialog', flower);
    if (!dialog?.parent) return;
    setShown(dialog, 'Congratulation', true);
    dialog.active = false;
    this._effect = dialog.parent.addChild(new Node('SynthesisEffect'));
    void this._playEffect(this._effect, fragmentGrade(flower).picture);
    await this.wait(0.2);
    if (!dialog.isValid) return;
    dialog.scaleX = -1;
    dialog.active = true;
    await this.tween(dialog).to(0.12, { scaleX: -0.18 }, 'quadIn').to(0.18, { scaleX: 1 }, 'backOut').run();
  }

  /** The fragments that fly together are of the kind that was spent. */
  private async _playEffect(effect: Node, fragment: string): Promise<void> {
    const skeleton = effect.addComponent(Skeleton);
    this.listen(effect, 'animation-complete', () => effect.destroy());
    await skeleton.loadInTime(SYNTHESIS_EFFECT);
    if (!skeleton.isValid) return;
    const picture = Game.running.assets.frame(fragment);
    for (const { name } of skeleton.skeleton?.data.slots ?? [])
      if (name.startsWith('fragment')) skeleton.setSlotPicture(name, picture);
    if (skeleton.play('animation', false)) return;
    const [first] = skeleton.animations;
    const trouble = first ? `no "animation", playing "${first}" of` : 'load seed synthesize effect failed:';
    console.warn(`[GardenFlowerCollectionPopup] ${trouble}`, SYNTHESIS_EFFECT);
    if (first) skeleton.play(first, false);
    else effect.destroy();
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenFlowerCollectionPopup: GardenFlowerCollectionPopup;
  }
}
