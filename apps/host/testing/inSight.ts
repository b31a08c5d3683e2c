import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { findShown, textsIn } from '#engine/testing/shown';
import { App } from '#framework/core/App';
import { BaseUI } from '#framework/ui/BaseUI';
import { UILayer } from '#framework/ui/UILayer';

// What a player sees of the running game. Tests in Node call this directly, those in a browser load it into the page.

/** The newest screen, or the whole game while none is open. */
const front = (): Node => App.instance.uiManager.getTopUI()?.node ?? Game.running.root;

/** Something by its name or text; the newest screen is searched first. */
export const inSight = (what: string): Node | null =>
  findShown(front(), what) ?? findShown(Game.running.root, what);

/** What can be read in a node of this name, or else in the newest screen. */
export function readInSight(name?: string): string[] {
  const node = name ? inSight(name) : front();
  return node ? textsIn(node) : [];
}

/** Whether a screen is on its way out. Until it is gone, it takes the touches meant for what lies below. */
export function isScreenClosing(): boolean {
  const { uiManager } = App.instance;
  const onLayers = Object.values(UILayer).flatMap((layer) => uiManager.getLayerRoot(layer).children);
  return onLayers.filter((node) => node.getComponent(BaseUI)).length > uiManager.getStackDepth();
}

/** The middle of something in the pixels of the game's page. */
export function placeInPage(what: string): { x: number; y: number } | null {
  const node = Game.isRunning ? inSight(what) : null;
  const canvas = document.querySelector('canvas')?.getBoundingClientRect();
  if (!node || !canvas) return null;
  const { x, y, width, height } = node.worldBounds();
  const { scale } = Game.running.screen;
  return { x: canvas.x + (x + width / 2) * scale, y: canvas.bottom - (y + height / 2) * scale };
}
