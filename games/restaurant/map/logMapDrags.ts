/*
 * Follows a press on the zoomable map from touch to release and writes its turning points to the
 * console. The capture listeners share a set of held fingers and one state: the start judges the
 * press, the first move beyond the slop makes it a drag, and end and cancel go through the same
 * release.
 */
import type { TouchEvent } from '#engine/input/TouchEvent';
import type { ZoomView } from '#engine/view/ZoomView';
import { pageStorage } from '#framework/core/pageStorage';

const STORAGE_KEY = 'qz_map_drag_log';

const isOn = () =>
  pageStorage().getItem(STORAGE_KEY) === '1' ||
  new URLSearchParams(globalThis.location?.search).get('mapDragLog') === '1';

/** For developers, who switch it on by storage or address: tells what the map makes of each press, and where it is then. */
export function logMapDrags(view: ZoomView): void {
  if (!isOn()) return;
  const fingers = new Set<number>();
  let state: 'ignored' | 'pressed' | 'dragging' | 'pinching' = 'ignored';

  const say = (what: string, { id, x, y }: TouchEvent) => {
    const numbers = { id, x, y, mapX: view.content.x, mapY: view.content.y, zoom: view.zoom };
    console.log('[MapDrag]', what, numbers);
  };
  // The overflow must exceed one pixel: scaled content of 750.5 in a view of 750 counts as unable
  // to move.
  const canMove = () => {
    const { width, height, scaleX, scaleY } = view.content;
    return width * scaleX > view.node.width + 1 || height * scaleY > view.node.height + 1;
  };

  view.listen(view.node, 'capture-start', (touch) => {
    fingers.add(touch.id);
    if (fingers.size > 1) {
      state = 'pinching';
    } else if (view.accepts(touch)) {
      state = 'pressed';
      say('begin', touch);
    } else {
      state = 'ignored';
      say('begin reject: out of stage', touch);
    }
  });
  view.listen(view.node, 'capture-move', (touch) => {
    if (state !== 'pressed' || Math.hypot(touch.x - touch.startX, touch.y - touch.startY) < view.slop) return;
    state = 'dragging';
    say(canMove() ? 'drag start' : 'move reject: no offset (zoom at cover?)', touch);
  });
  const release = (touch: TouchEvent) => {
    if (!fingers.delete(touch.id) || state === 'ignored') return;
    if (state === 'pinching') {
      say('reset pinch-end', touch);
      // The finger left on the map must not report a drag start of its own, yet its release still
      // has to say 'end'.
      state = 'dragging';
    } else if (fingers.size === 0) {
      say('end', touch);
    }
  };
  view.listen(view.node, 'capture-end', release);
  view.listen(view.node, 'capture-cancel', release);
}
