import { LayoutMode, SheetContentTab } from '#framework/room/layout/LayoutMode';
import { dataCenter } from '#games/restaurant/models';
import type { CookContext, FloatCookPhase } from '#games/restaurant/shell/float/cookPhase';
import type { LiveRoom } from '#games/restaurant/shell/LiveRoom';

const CONTEXTS: Record<FloatCookPhase, CookContext> = {
  join: { isOwnFamily: true, onMic: false, onCookSeat: false, hasOrder: false },
  visitJoin: { isOwnFamily: false, onMic: false, onCookSeat: false, hasOrder: false },
  switchSeat: { isOwnFamily: true, onMic: true, onCookSeat: false, hasOrder: true },
  chatting: { isOwnFamily: false, onMic: true, onCookSeat: false, hasOrder: false },
  cooking: { isOwnFamily: true, onMic: true, onCookSeat: true, hasOrder: true },
  noOrder: { isOwnFamily: true, onMic: true, onCookSeat: true, hasOrder: false },
};

/** Holds the cook button in a phase, until the seats or the room change. */
export function mockFloatPhase(room: LiveRoom, phase: FloatCookPhase): void {
  const context = CONTEXTS[phase];
  const { order } = room.cookFloat;
  room.isOwnFamilyForced = false;
  room.cookFloat.override = context;
  order.seq++;
  order.hasOrder = context.hasOrder;
  order.kind = context.hasOrder ? 'pan' : null;
  if (phase === 'cooking') {
    order.revenue = 12800;
    order.clock.set(205);
  }
  room.setOwnFamily(context.isOwnFamily);
  // The button's context never gives this phase, so it is set directly.
  if (phase === 'noOrder') room.views.floats.setCookPhase(phase);
}

/** Brings the family's chat into sight, also for a guest. */
export function mockOwnFamilySheet(room: LiveRoom): void {
  const { layout } = dataCenter();
  room.isOwnFamilyForced = true;
  room.setOwnFamily(true);
  if (layout.layoutMode === LayoutMode.Mini) layout.setLayoutMode(LayoutMode.Half);
  layout.setContentTab(SheetContentTab.Family);
}
