import type { Game } from '#engine/scene/Game';

/** Hands fingers and the mouse on the canvas to the game, until `end`. */
export function passTouches(game: Game, canvas: HTMLCanvasElement, end: AbortSignal): void {
  const { input, screen } = game;

  function listen(name: 'pointerdown' | 'pointermove' | 'pointerup', take: typeof input.press): void {
    const pass = (event: PointerEvent) => {
      // Only the main button plays; moves count from the press to the release, wherever they lead.
      if (name === 'pointerdown' && event.button === 0) canvas.setPointerCapture(event.pointerId);
      if (!canvas.hasPointerCapture(event.pointerId)) return;
      const { left, bottom } = canvas.getBoundingClientRect();
      const [x, y] = [event.clientX - left, bottom - event.clientY];
      take.call(input, event.pointerId, x / screen.scale, y / screen.scale);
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
  canvas.addEventListener('contextmenu', (event) => event.preventDefault(), { signal: end });
}
