import type { Game } from '#engine/scene/Game';

/** Pixels for each unit in which browsers count a wheel's way: pixels, lines, pages. */
const WHEEL_UNITS = [1, 32, 400];

/** Hands fingers and the mouse on the canvas to the game, until `end`. */
export function passTouches(game: Game, canvas: HTMLCanvasElement, end: AbortSignal): void {
  const { input, screen } = game;

  function placeOf({ clientX, clientY }: MouseEvent): [number, number] {
    const { left, bottom } = canvas.getBoundingClientRect();
    return [(clientX - left) / screen.scale, (bottom - clientY) / screen.scale];
  }

  function passWheel(event: WheelEvent): void {
    // With this key the wheel zooms the page.
    if (event.ctrlKey) return;
    const unit = (WHEEL_UNITS[event.deltaMode] ?? 1) / screen.scale;
    if (input.turnWheel(...placeOf(event), -event.deltaX * unit, event.deltaY * unit)) event.preventDefault();
  }

  function listen(name: 'pointerdown' | 'pointermove' | 'pointerup', take: typeof input.press): void {
    const pass = (event: PointerEvent) => {
      // Only the main button plays; moves count from the press to the release, wherever they lead.
      if (name === 'pointerdown' && event.button === 0) canvas.setPointerCapture(event.pointerId);
      if (!canvas.hasPointerCapture(event.pointerId)) return;
      take.call(input, event.pointerId, ...placeOf(event));
      // Phones open their keyboard only for what is done while they tell of a finger, not in the next frame.
      if (name === 'pointerup') input.deliver();
    };
    canvas.addEventListener(name, pass, { signal: end });
  }

  listen('pointerdown', input.press);
  listen('pointermove', input.move);
  listen('pointerup', input.release);
  // Comes after each release, where it does nothing, and also when the system takes a finger away.
  canvas.addEventListener('lostpointercapture', (event) => input.cancel(event.pointerId), { signal: end });
  canvas.addEventListener('wheel', passWheel, { signal: end, passive: false });
  canvas.addEventListener('contextmenu', (event) => event.preventDefault(), { signal: end });
}
