import { PixiRenderer } from '#engine/render/PixiRenderer';
import { CancelledWork } from '#engine/scene/CancelledWork';
import { Game, type GameOptions } from '#engine/scene/Game';
import { Change } from '#engine/scene/Node';
import { Backdrop } from './Backdrop';
import { browserLoader } from './browserLoader';
import { FramePacer } from './FramePacer';
import { PageKeyboard } from './PageKeyboard';
import { passTouches } from './passTouches';

interface BrowserOptions extends Omit<GameOptions, 'renderer'> {
  /** For a game whose underlay can't do without it. */
  needsWebGL2?: boolean;
}

/** Starts a game that fills an element of the page. Fails where it can't be shown, and tells the player. */
export async function startInBrowser(
  { needsWebGL2 = false, ...options }: BrowserOptions,
  parent: HTMLElement = document.body,
): Promise<Game> {
  const backdrop = new Backdrop(parent);
  let renderer: PixiRenderer;
  try {
    renderer = await PixiRenderer.on(backdrop.canvas);
    // The canvas has the newest kind of context that there is.
    if (needsWebGL2 && !backdrop.canvas.getContext('webgl2')) throw new Error('The device has no WebGL 2');
  } catch (error) {
    backdrop.tell('无法显示游戏画面：当前设备不支持 WebGL，请更新系统或换一台设备再试。');
    throw error;
  }
  const game = new Game({
    ...options,
    renderer,
    keyboard: new PageKeyboard(backdrop.canvas),
    canvasBelow: () => backdrop.canvasBelow(),
    assets: { loader: browserLoader, ...options.assets },
  });
  const ended = new AbortController();
  const { signal } = ended;
  const redraw = () => game.root.markChanged(Change.View);
  game.screen.on('resize', () => {
    renderer.resize(game.screen);
    redraw();
  });
  backdrop.canvas.addEventListener('webglcontextrestored', redraw, { signal });
  passTouches(game, backdrop.canvas, signal);
  const forgiveCancelled = (event: PromiseRejectionEvent) => {
    if (event.reason instanceof CancelledWork) event.preventDefault();
  };
  window.addEventListener('unhandledrejection', forgiveCancelled, { signal });
  document.addEventListener('visibilitychange', () => game.emit(document.hidden ? 'hide' : 'show'), {
    signal,
  });

  const pacer = new FramePacer(performance.now());
  const frame = (now: number) => {
    if (!Game.isRunning || Game.running !== game) {
      ended.abort();
      backdrop.remove();
      return;
    }
    requestAnimationFrame(frame);
    const seconds = pacer.take(now, game.frameRate);
    if (seconds === null) return;
    backdrop.fit(game.screen);
    // After a long pause the game goes on where it stood.
    game.frame(seconds > 1 ? 1 / game.frameRate : seconds);
  };
  backdrop.fit(game.screen);
  requestAnimationFrame(frame);
  return game;
}
