import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { GFM } from '#framework/core/GFM';
import { eachProgram } from '#framework/core/program';
import { LAYOUT_EVENT } from '#framework/room/layout/LayoutModel';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { kindToMicCookType } from '#games/restaurant/mic/MicCookType';
import { MIC_EVENT, MIC_SPEAK_EVENT, MicModel } from '#games/restaurant/mic/MicModel';
import { handleMicSeatTap } from '#games/restaurant/mic/MicSeatActions';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { MicStageView } from '#games/restaurant/mic/strip/MicStageView';
import { dataCenter } from '#games/restaurant/models';
import { COOK_SEAT_ROOM_EVENT } from '#games/restaurant/session/cooking/CookSeatRoomModel';
import { RESTAURANT_SESSION_REFRESHED } from '#games/restaurant/session/sessionEvents';
import { chooseSeatCount } from './chooseSeatCount';
import { FLOOR_PLANS, type FloorPlan, spotsOf } from './floorPlans.art';
import { MapMicAnchor, mapMicAnchor } from './MapMicAnchor';

let live: MapMicLayerView | null;
eachProgram(() => {
  live = null;
});

/** The seats on the kitchen's map. It chooses the map that fits the room and puts its picture on its parent. */
export class MapMicLayerView extends Component {
  static get instance(): MapMicLayerView | null {
    return live;
  }

  private _plan = FLOOR_PLANS[0]!;
  /** Made when a plan is first needed, and kept for its return. */
  private readonly _layouts = new Map<FloorPlan, Node>();
  /** Of the plan in use, by ascending seat number. */
  private _anchors: MapMicAnchor[] = [];
  private _isBound = false;

  get seatCount(): number {
    return this._plan.seatCount;
  }

  override onLoad(): void {
    live = this;
    this.atEnd(() => {
      if (live === this) live = null;
    });
  }

  /** Shows the room's seats and follows the models from now on. */
  bindFromApp(): void {
    const { mic, cookSeatRoom, layout } = dataCenter();
    // The strip takes the seats' place while the sheet covers the map.
    const giveWay = () => this.node.ensure(MicStageView).applyLayoutMode(layout.layoutMode);
    if (!this._isBound) {
      this._isBound = true;
      this.listen(layout, LAYOUT_EVENT, giveWay);
      this.listen(mic, MIC_EVENT, this._showCurrentSeats);
      // A new room's seats come before its snapshot, which has a say in the choice of the map.
      this.listen(GFM.EventMgr, RESTAURANT_SESSION_REFRESHED, this._showCurrentSeats);
      this.listen(mic, MIC_SPEAK_EVENT, () => this.applySpeaking(mic.seats));
      this.listen(cookSeatRoom, COOK_SEAT_ROOM_EVENT, () => {
        for (const anchor of this._anchors) anchor.showStove();
      });
    }
    giveWay();
    this._showCurrentSeats();
  }

  applySeats(seats: readonly MicSeatData[]): void {
    const count = chooseSeatCount(seats, dataCenter().restaurant.roomSnapshot, this.seatCount);
    this._usePlan(FLOOR_PLANS.find(({ seatCount }) => seatCount === count) ?? this._plan);
    const open = new Map(seats.map((seat) => [seat.micNum, seat.levelLocked ? null : seat]));
    for (const anchor of this._anchors) anchor.show(open.get(anchor.micNum) ?? null);
  }

  applySpeaking(seats: readonly MicSeatData[]): void {
    for (const { micNum, speaking } of seats)
      this._anchors.find((anchor) => anchor.micNum === micNum)?.view.setSpeaking(speaking);
  }

  /** Gives a tap at this world point to the nearest seat within reach; false if there is none. */
  tryHandleTap(x: number, y: number): boolean {
    const [nearest] = this._anchors
      .filter((anchor) => anchor.node.activeInHierarchy && anchor.distanceTo({ x, y }) <= anchor.hitRadius)
      .sort((a, b) => a.distanceTo({ x, y }) - b.distanceTo({ x, y }));
    const seat = nearest?.view.data;
    if (seat) handleMicSeatTap(seat);
    return Boolean(seat);
  }

  /** For the developer's panel: puts made-up members on all seats. */
  applyMockNicks(names: readonly string[], avatarUrl: string): boolean {
    if (names.length === 0) return false;
    const { mic } = dataCenter();
    const seats = mic.seats.length > 0 ? mic.seats : mockSeats(this._plan);
    mic.setSeats(
      seats.map((seat, i) => ({
        ...seat,
        name: names[i % names.length]!,
        uid: seat.uid || `mock-nick-${seat.micNum ?? i + 1}`,
        avatarUrl: seat.avatarUrl || avatarUrl,
      })),
    );
    return true;
  }

  private _showCurrentSeats(): void {
    const { mic, restaurant } = dataCenter();
    this.applySeats(mic.seats.length > 0 ? mic.seats : MicModel.projectSeats(restaurant.roomSnapshot));
  }

  private _usePlan(plan: FloorPlan): void {
    if (plan === this._plan && this._anchors.length > 0) return;
    for (const anchor of this._anchors) anchor.show(null);
    this._plan = plan;
    const layout =
      this._layouts.get(plan) ??
      this.node.addChild(
        build({ name: `Layout_${plan.seatCount}`, children: spotsOf(plan).map(mapMicAnchor) }),
      );
    this._layouts.set(plan, layout);
    for (const other of this._layouts.values()) other.active = other === layout;
    this._anchors = layout.children
      .map((node) => node.ensure(MapMicAnchor))
      .sort((a, b) => a.micNum - b.micNum);
    void this._showBackground(plan);
  }

  /** The old picture stays until the new one is there. */
  private async _showBackground(plan: FloorPlan): Promise<void> {
    await Game.running.assets.whenDrawable([plan.backgroundPath]);
    if (this.isValid && plan === this._plan) await setPicture(this.node.parent, plan.backgroundPath);
  }
}

function mockSeats(plan: FloorPlan): MicSeatData[] {
  return spotsOf(plan).map(({ micNum, isStove }) => {
    const kind = isStove ? 'boil' : 'hang';
    const free = { name: '', avatarUrl: null, frameUrl: null, speaking: false };
    const micCookType = kindToMicCookType(kind) ?? 0;
    return {
      id: `mock-mic-${micNum}`,
      micNum,
      kind,
      micCookType,
      locked: false,
      levelLocked: false,
      ...free,
    };
  });
}
