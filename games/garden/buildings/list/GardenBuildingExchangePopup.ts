import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { App } from '#framework/core/App';
import { toNumber } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { Tabs } from '#framework/ui/kit/Tabs';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { GardenFullScreenPopup } from '#games/garden/ui/GardenFullScreenPopup';
import { t, writeTexts } from '#games/garden/ui/words';
import { buildingCard, showBuildingCard } from './buildingCard';
import { buildExchangeDataFromState } from './buildingCards';
import {
  BuildingDisplayStatus,
  type BuildingTab,
  type GardenBuildingExchangeData,
  type GardenBuildingExchangeItem,
} from './GardenBuildingExchangeItem';

export interface BuildingListOpenData {
  /** The number of the category to scroll to. */
  focusCategoryId?: number | string;
  /** "limited", or anything else for the permanent tab. */
  focusTab?: string;
  /** Shown at first in place of the catalogue's cards. */
  exchangeData?: GardenBuildingExchangeData;
}

const TAB_NODES = { permanent: 'PermanentHit', limited: 'LimitedHit' } as const;

const keyOf = ({ categoryId, level }: GardenBuildingExchangeItem) => `${categoryId}_${level}`;

/** The building list: a card for each level of each building. Everything else happens in the dialog that a card opens. */
export class GardenBuildingExchangePopup extends GardenFullScreenPopup {
  override prefabPath = 'prefab/daduzaru/popup/buildingShop/GardenBuildingExchangePopup';

  protected readonly _fullScreenSource = 'building';
  protected readonly _titleKey = 'daduzaru_building_list_title';
  private _tab: BuildingTab = 'permanent';
  private _cards: readonly GardenBuildingExchangeItem[] = [];

  override onLoad(): void {
    super.onLoad();
    writeTexts(this.node, { LimitedEmptyTipLabel: 'daduzaru_building_limited_empty' });
    this._tabs.setTitle(TAB_NODES.permanent, t('daduzaru_building_tab_permanent'));
    this._tabs.setTitle(TAB_NODES.limited, t('daduzaru_building_tab_limited'));
    this._tabs.onPick = (name) => this._switchTo(name === TAB_NODES.limited ? 'limited' : 'permanent');
    this._grid.make = (index) => this._makeCard(index);
    this._grid.show = (node, index) => this._showCard(node, index);
  }

  override async onOpen(data?: BuildingListOpenData): Promise<void> {
    const tab = data?.focusTab === 'limited' ? 'limited' : 'permanent';
    const draw = () => this.refresh(data?.exchangeData ?? buildExchangeDataFromState(tab));
    const focusCategoryId = toNumber(data?.focusCategoryId);
    const scrollToFocus = () => {
      const focus = this._cards.findIndex(({ categoryId }) => categoryId === focusCategoryId);
      if (focusCategoryId > 0 && focus >= 0) void this._grid.scrollToIndex(focus, 0.25);
    };
    this._tab = tab;
    this._tabs.select(TAB_NODES[tab]);
    draw();
    scrollToFocus();
    const wasEmpty = this._cards.length === 0;
    await Promise.all([super.onOpen(data), GardenContext.refreshBuildingConfig()]);
    if (this.isClosing) return;
    // The player was quicker than the server.
    if (this._tab !== tab) return this.refreshCurrentTab();
    draw();
    // Otherwise the player may have scrolled on.
    if (wasEmpty) scrollToFocus();
    DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('first_buildable_card');
  }

  /** Draws what the catalogue holds now, without asking the server, and stays where it is scrolled to. */
  refreshCurrentTab(): void {
    this.refresh(buildExchangeDataFromState(this._tab));
  }

  refresh({ current, target, buildings }: GardenBuildingExchangeData): void {
    write(this.node, 'ProgressLabel', `${current}/${target}`);
    componentIn(this.node, 'ProgressBar', ProgressBar).show(current, target);
    setShown(this.node, 'LimitedEmptyTipLabel', this._tab === 'limited' && buildings.length === 0);
    this._cards = buildings;
    this._grid.fill(buildings.length);
  }

  private _switchTo(tab: BuildingTab): void {
    if (tab === this._tab) return;
    this._tab = tab;
    this.refreshCurrentTab();
    void this._grid.scrollToIndex(0);
  }

  private _makeCard(index: () => number): Node {
    const node = build(buildingCard);
    this.onTap(node, () => {
      // Of two cards for the same building, the later one counts.
      const key = keyOf(this._cards[index()]!);
      const building = this._cards.filter((card) => keyOf(card) === key).at(-1);
      return App.instance.uiManager.open('GardenBuildingDetailPopup', { building });
    });
    return node;
  }

  private _showCard(node: Node, index: number): void {
    const card = this._cards[index]!;
    node.name = `BuildingCard_${keyOf(card)}`;
    showBuildingCard(node, card);
    const first = this._cards.find(({ displayStatus }) => displayStatus === BuildingDisplayStatus.CanBuild);
    // Not a `GuideTarget`: on a recycled card it would take the key back when the card is shown again.
    const icon = node.child('BuildingIcon')!;
    if (card === first) GuideTargetRegistry.register('popup.buildingExchange.firstBuildableCard', icon);
    else GuideTargetRegistry.unregister('popup.buildingExchange.firstBuildableCard', icon);
  }

  private get _grid(): ListView {
    return componentIn(this.node, 'BuildingGrid', ListView);
  }

  private get _tabs(): Tabs {
    return componentIn(this.node, 'BuildingTypeTabs', Tabs);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenBuildingExchangePopup: GardenBuildingExchangePopup;
  }
}
