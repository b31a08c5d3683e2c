import { Component } from '#engine/scene/Component';
import { EditBox } from '#engine/view/EditBox';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { componentIn } from '#framework/ui/componentIn';
import { onTap } from '#framework/ui/onTap';
import type { FishFilterKey, FishSortOrder } from './FishBagQuery';
import { FishSortMenu } from './FishSortMenu';
import { fade } from './fade';

export type FishToolbarEvent =
  | { type: 'filter'; key: FishFilterKey }
  | { type: 'sort'; order: FishSortOrder }
  | { type: 'search'; keyword: string }
  | { type: 'searchMode'; active: boolean };

export const CHIPS: readonly { name: string; key: FishFilterKey; text: string }[] = [
  { name: 'ChipAll', key: 'all', text: '全部' },
  { name: 'ChipSSS', key: 'SSS', text: 'SSS' },
  { name: 'ChipSS', key: 'SS', text: 'SS' },
  { name: 'ChipS', key: 'S', text: 'S' },
  { name: 'ChipA', key: 'A', text: 'A' },
  { name: 'ChipNormal', key: 'normal', text: '普通' },
];

const CHOSEN_CHIP = { fill: '#ffb800', border: '#e3a62e', label: { color: '#ffffff', bold: true } };
const OTHER_CHIP = { fill: '#fffdf5', border: '#dfc58d', label: { color: '#553b2b', bold: false } };
const FADE_IN = 0.18;
const FADE_OUT = 0.12;

/** The fish bag's rarity chips, search field and sort menu. It keeps the choices and reports each change. */
export class FishToolbarView extends Component {
  private _filter: FishFilterKey = 'all';
  private _keyword = '';
  private _isSearching = false;
  private _sortMenu: FishSortMenu | null = null;
  private _raise: (event: FishToolbarEvent) => void = () => {};

  get filter(): FishFilterKey {
    return this._filter;
  }

  get sortOrder(): FishSortOrder | null {
    return this._sortMenu?.order ?? null;
  }

  get searchKeyword(): string {
    return this._keyword;
  }

  setEventHandler(listener: (event: FishToolbarEvent) => void): void {
    this._raise = listener;
  }

  override onLoad(): void {
    const tap = (name: string, work: () => void) => onTap(this, this.node.find(name), work);
    this._sortMenu = new FishSortMenu(this, (order) => this._raise({ type: 'sort', order }));
    for (const { name, key } of CHIPS) tap(name, () => this._choose(key));
    tap('BtnSearch', () => this._enterSearch());
    tap('BtnClose', () => this._leaveSearch());
    tap('BtnSort', () => {
      if (!this._isSearching) this._sortMenu?.toggle();
    });
    this.listen(this._field.node, 'text-changed', (text) => this._search(text.trim()));
    this._paintChips();
  }

  /** Nothing may come back half faded. */
  override onEnable(): void {
    this._showMode(false);
    this._sortMenu?.settle();
  }

  private get _field(): EditBox {
    return componentIn(this.node, 'SearchEdit', EditBox);
  }

  private _bar(isSearch: boolean) {
    return this.node.child(isSearch ? 'SearchBar' : 'NormalBar')!;
  }

  private get _isChangingMode(): boolean {
    return this._bar(this._isSearching).opacity < 255;
  }

  private _choose(key: FishFilterKey): void {
    if (this._isSearching || key === this._filter) return;
    this._filter = key;
    this._paintChips();
    this._raise({ type: 'filter', key });
  }

  private _enterSearch(): void {
    if (this._isSearching || this._isChangingMode) return;
    this._sortMenu?.close();
    this._isSearching = true;
    this._showMode(true);
    this._raise({ type: 'searchMode', active: true });
    // Not once the field has faded in: phones open their keyboard only within a tap.
    this._field.focus();
  }

  private _leaveSearch(): void {
    if (!this._isSearching || this._isChangingMode) return;
    this._isSearching = false;
    this._field.blur();
    this._field.text = '';
    this._keyword = '';
    this._showMode(true);
    this._raise({ type: 'search', keyword: '' });
    this._raise({ type: 'searchMode', active: false });
  }

  private _search(keyword: string): void {
    if (!this._isSearching || keyword === this._keyword) return;
    this._keyword = keyword;
    this._raise({ type: 'search', keyword });
  }

  private _showMode(isAnimated: boolean): void {
    fade(this, this._bar(!this._isSearching), false, isAnimated ? FADE_OUT : 0);
    fade(this, this._bar(this._isSearching), true, isAnimated ? FADE_IN : 0);
  }

  private _paintChips(): void {
    for (const { name, key } of CHIPS) {
      const chip = this.node.find(name)!;
      const look = key === this._filter ? CHOSEN_CHIP : OTHER_CHIP;
      componentIn(chip, 'Border', Sprite).color = look.border;
      componentIn(chip, 'Fill', Sprite).color = look.fill;
      componentIn(chip, 'Label', Label).set(look.label);
    }
  }
}
