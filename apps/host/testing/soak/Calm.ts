import { vi } from 'vitest';
import { type BootedGame, openTestGame } from '#apps/host/testing/bootGame';
import type { Census, Counts } from '#apps/host/testing/Census';
import { undrawn } from '#apps/host/testing/undrawn';
import type { Node } from '#engine/scene/Node';
import { pathOf, textsIn } from '#engine/testing/shown';
import { App } from '#framework/core/App';
import { UILayer } from '#framework/ui/UILayer';
import { tell, touch } from './acts';
import { differences, watchAppearance } from './appearance';
import type { Findings } from './Findings';
import type { Line } from './Line';
import type { SoakGame } from './SoakGame';
import { pointOf, reach, touchables } from './spots';

/** Longer than a request with all its repeats may take. */
const REST = 120;
/** Enough for a launch and its animations. */
const HEAD_START = 30;
/** Longer than a toast shows. */
const TOAST = 2.2;

function openScreens(): Node[] {
  const layers = Object.values(UILayer).filter(
    (layer) => layer >= UILayer.FullScreen && layer !== UILayer.Toast,
  );
  return layers.flatMap((layer) =>
    App.instance.uiManager.getLayerRoot(layer).children.filter((node) => node.active),
  );
}

/**
 * The checks after each round, when network and host behave again: the game comes to rest, every screen can be left,
 * it shows what the server has, nothing is left behind, and its buttons still answer.
 */
export class Calm {
  /** One for each calm so far. */
  private readonly _counts: Counts[] = [];
  /** What on the main screen has answered a tap in a calm. */
  private readonly _responsive = new Set<string>();

  constructor(
    private readonly _soak: SoakGame,
    private readonly _booted: BootedGame,
    private readonly _line: Line,
    private readonly _census: Census,
    private readonly _findings: Findings,
  ) {}

  async check(): Promise<void> {
    const { game, host } = this._booted;
    const { sent } = this._line;
    // A host that doesn't answer is asked again, but a room game believes what it hears until somebody signs in.
    if (this._line.isPlayerMistaken && host.room.dialect.onEnter) tell(this._booted, /^Signed in again$/);
    const isHome = await this._settle();
    await game.play(REST);
    const before = sent.length;
    await game.play(60);
    if (sent.length - before > 60) this._findings.add('requests without end', sent.at(-1));
    if (!isHome || !(await this._goHome())) return;
    this._checkFiles();
    await this._checkAgainstServer();
    // The way home from a friend's garden may have led to screens that open one after the other, and to toasts.
    for (let rounds = 0; rounds < 5; rounds++) {
      if (!(await this._goHome())) return;
      await game.play(TOAST);
      if (openScreens().length === 0) break;
    }
    for (const stray of this._census.strays()) this._findings.add(`leak: ${stray}`);
    this._counts.push(this._census.count());
    await this._checkTaps();
  }

  /** At the end of a run: the game that was played looks like one that has just been opened. Leaves the new one. */
  async compareWithNewGame(): Promise<void> {
    const booted = this._booted;
    const { profile, rest, tidy, mayDiffer = [] } = this._soak;
    // What was lost may be missing until the game is shown again.
    if (this._line.isInDoubt || !(await this._settle())) return;
    // The way home may have led out of the room.
    await rest?.(booted);
    await tidy?.(booted);
    const now = Date.now();
    const { canvasWidth, canvasHeight } = booted.game.screen;
    const played = await watchAppearance(booted.game);
    booted.game.dispose();
    // Both are seen at the same time of day, and in the same window.
    vi.useFakeTimers({ now: now - HEAD_START * 1000, toFake: ['Date'] });
    booted.host.room.startOver();
    booted.game = await openTestGame(profile);
    booted.game.screen.resize(canvasWidth, canvasHeight);
    await tidy?.(booted);
    await booted.game.play((now - Date.now()) / 1000);
    for (const [path, looks] of differences(played, await watchAppearance(booted.game)))
      if (!mayDiffer.some((one) => one.test(path))) this._findings.add(`unlike a new game: ${path}`, looks);
  }

  /** Lets the game come to rest on its main screen; false if a screen can't be left. */
  private async _settle(): Promise<boolean> {
    await this._soak.rest?.(this._booted);
    await this._booted.game.play(REST);
    return this._goHome();
  }

  /** What failed to load has been asked for again by now. */
  private _checkFiles(): void {
    for (const { kind, path, where } of undrawn())
      this._findings.add(`${kind} missing for good: ${path}`, where);
  }

  /** At the end of a run. A leak reaches one new height after another and doesn't come down. */
  checkGrowth(): void {
    for (const name of Object.keys(this._counts.at(-1) ?? {})) {
      if (this._soak.fillsUp?.test(name)) continue;
      const row = this._counts.map((counts) => counts[name] ?? 0);
      const heights = row.filter((count, i) => i > 0 && count > Math.max(...row.slice(0, i))).length;
      const falls = row.filter((count, i) => count < (row[i - 1] ?? 0)).length;
      if (heights >= 3 + 2 * falls) this._findings.add(`growth: ${name}`, row.join(' '));
    }
  }

  /** Leaves all screens: by the back key, else by what looks like a way out, else by anything. */
  private async _goHome(): Promise<boolean> {
    const { game } = this._booted;
    const tried = new Map<Node, number>();
    const rank = (node: Node) =>
      3 * (tried.get(node) ?? 0) + (/Close/.test(node.name) ? 0 : /Mask/.test(node.name) ? 1 : 2);
    for (let tries = 0; tries < 40; tries++) {
      const screens = openScreens();
      if (screens.length === 0) return true;
      tell(this._booted, /^Back key$/);
      await game.play(0.4);
      if (screens.some((screen) => !screen.isValid)) continue;
      const ways = screens.flatMap((screen) => touchables(screen)).sort((a, b) => rank(a) - rank(b));
      const way = ways.find(reach);
      if (!way) continue;
      tried.set(way, (tried.get(way) ?? 0) + 1);
      await this._tap(way);
    }
    this._findings.add(`dead end: ${openScreens().at(-1)?.name} stays`, openScreens().map(pathOf).join());
    return false;
  }

  private async _tap(node: Node): Promise<void> {
    await touch(this._booted.game, pointOf(reach(node)!)!);
    await this._booted.game.play(0.4);
  }

  /** Where something went missing, the game may wait with asking until it is shown again, or its room is entered again. */
  private async _checkAgainstServer(): Promise<void> {
    const { isInDoubt } = this._line;
    const { comparisons } = this._findings;
    let found = await this._differences();
    if (isInDoubt && found.length > 0) {
      const { room } = this._booted.host;
      tell(this._booted, / shown$/);
      if (room.dialect.onEnter) await room.enter();
      await this._booted.game.play(4);
      await this._goHome();
      found = await this._differences();
    }
    const when = isInDoubt ? 'even when shown again' : 'though nothing was lost';
    for (const [what, pair] of found) this._findings.add(`differs ${when}: ${what}`, JSON.stringify(pair));
    // The doubt stays where nothing could be compared.
    if (found.length === 0 && this._findings.comparisons > comparisons) this._line.isInDoubt = false;
  }

  private async _differences() {
    // The way home may have changed a balance, whose label is still counting.
    await this._booted.game.play(2);
    await this._booted.host.refreshToken();
    const pairs = Object.entries(await this._soak.compare(this._booted));
    if (pairs.length > 0) this._findings.comparisons += 1;
    return pairs.filter(([, [ours, theirs]]) => JSON.stringify(ours) !== JSON.stringify(theirs));
  }

  /** The main screen answers taps, and what has answered one in an earlier calm still does. */
  private async _checkTaps(): Promise<void> {
    const { game, host } = this._booted;
    const findings = this._findings;
    const signs = () => [
      findings.toasts,
      this._line.sent.length,
      host.traffic.at(-1),
      openScreens().length,
      this._soak.situation?.(),
    ];
    const buttons = touchables().filter((node) => node.hasListener('click') && !/\d/.test(node.name));
    let answers = 0;
    for (const [i, button] of buttons.entries()) {
      // A few each time, in turn.
      const isDue = (i + this._counts.length) % 4 === 0 || answers === 0;
      if (!isDue || !button.activeInHierarchy || !reach(button)) continue;
      const before = signs();
      const path = pathOf(button);
      // With other words around it, a button may mean something else, such as moving the view.
      const words = textsIn(button.parent!).join().replace(/[\d.]/g, '');
      const meaning = [this._soak.situation?.(), path, words].join();
      const hasAnswered = () => signs().some((sign, at) => sign !== before[at]);
      await this._tap(button);
      // A screen that waits for its pictures would pass for the next button's answer.
      if (!hasAnswered()) await game.play(2);
      if (hasAnswered()) {
        answers += 1;
        this._responsive.add(meaning);
      } else if (this._responsive.has(meaning) && !this._line.isPlayerMistaken) {
        // Else it may be no button for the player whom the host has named by mistake.
        findings.add(`dead end: ${button.name} no longer answers`, path);
      }
      if (!(await this._goHome())) return;
      // The same toast isn't shown twice at a time.
      if (findings.toasts !== before[0]) await game.play(TOAST);
    }
    if (answers === 0 && !this._soak.isOnlyWatching?.())
      findings.add('dead end: no tap on the main screen does anything');
  }
}
