import { onDrag } from '#engine/input/onDrag';
import { Component } from '#engine/scene/Component';

/** Distances count from the finger's press, upwards. The velocity is that of its last move, in units per second. */
export interface SheetDragCallbacks {
  onDragStart(): void;
  onDrag(dy: number): void;
  onDragEnd(dy: number, velocityY: number): void;
}

const SLOP = 12;

/** Recognises vertical drags on its node while it is bound. A shorter move stays a tap for the buttons in it. */
export class SheetGestureHandler extends Component {
  private _callbacks: SheetDragCallbacks | null = null;
  private _dy = 0;
  private _velocityY = 0;
  private _lastAt = 0;

  override onLoad(): void {
    this.listen(this.node, 'capture-start', () => {
      this._lastAt = Date.now();
    });
    this.listen(this.node, 'capture-move', ({ y, startY, dy }) => {
      this._dy = y - startY;
      this._velocityY = (dy * 1000) / Math.max(1, Date.now() - this._lastAt);
      this._lastAt = Date.now();
    });
    onDrag(this, {
      claims: (way) => this._callbacks !== null && Math.abs(way.y) >= SLOP,
      begin: () => this._callbacks?.onDragStart(),
      move: () => this._callbacks?.onDrag(this._dy),
      end: () => this._callbacks?.onDragEnd(this._dy, this._velocityY),
    });
  }

  bind(callbacks: SheetDragCallbacks): void {
    this._callbacks = callbacks;
  }

  unbind(): void {
    this._callbacks = null;
  }
}
