import { vi } from 'vitest';
import type { BootedGame } from '#apps/host/testing/bootGame';
import type { Point } from '#engine/scene/geometry';
import type { TestGame } from '#engine/testing/TestGame';
import type { Step } from './script';
import { pointOf } from './spots';

const FRAME = 1 / 60;

export async function touch(game: TestGame, { x, y }: Point, seconds = FRAME): Promise<void> {
  game.input.press(0, x, y);
  await game.play(seconds);
  game.input.release(0, x, y);
  await game.play(FRAME);
}

/** Sends those of the host's notices whose names fit. */
export function tell({ host }: BootedGame, names: RegExp): void {
  for (const [name, message] of Object.entries(host.notices)) if (names.test(name)) host.tell(message);
}

/** Does what a step of a script says. */
export async function act(booted: BootedGame, step: Step): Promise<void> {
  const [at, ...further] = step.spots?.map(pointOf) ?? [];
  const way = further.filter((point) => point !== null);
  if (at) await useFingers(booted.game, step, at, way);
  else if (!step.spots) await changeCircumstances(booted, step);
}

async function useFingers(
  game: TestGame,
  { act, seconds = 0 }: Step,
  at: Point,
  way: Point[],
): Promise<void> {
  const { input, screen } = game;
  const [next] = way;
  switch (act) {
    case 'tap':
      return touch(game, at);
    case 'hold':
      return touch(game, at, seconds);
    case 'doubleTap':
      await touch(game, at);
      await game.play(seconds);
      return touch(game, at);
    case 'twoFingers':
      input.press(1, at.x, at.y);
      await game.play(seconds);
      if (next) input.press(0, next.x, next.y);
      await game.play(FRAME);
      input.release(1, at.x, at.y);
      if (next) input.release(0, next.x, next.y);
      return game.play(FRAME);
    case 'lostFinger':
      input.press(0, at.x, at.y);
      await game.play(seconds);
      input.cancel(0);
      return game.play(FRAME);
    case 'carry': {
      input.press(0, at.x, at.y);
      await game.play(seconds);
      for (const { x, y } of way) {
        input.move(0, x, y);
        await game.play(0.08);
      }
      const { x, y } = way.at(-1) ?? at;
      input.release(0, x, y);
      return game.play(FRAME);
    }
    case 'drag':
      return game.drag(at, next ?? at);
    case 'seek': {
      // Draws something that may lie outside the view towards its middle.
      const [x, y] = [screen.width / 2, screen.height / 2];
      return game.drag({ x, y }, { x: x + (x - at.x) / 2, y: y + (y - at.y) / 2 }, 0.4);
    }
  }
}

async function changeCircumstances(
  booted: BootedGame,
  { act, what = '', seconds = 0 }: Step,
): Promise<unknown> {
  const { game, host, server } = booted;
  switch (act) {
    case 'back':
      return tell(booted, /^Back key$/);
    case 'hide':
      // No frames are drawn meanwhile, but the clocks go on.
      game.emit('hide');
      tell(booted, / hidden$/);
      for (let i = 0; i < Math.min(seconds, 60); i++) await vi.advanceTimersByTimeAsync(1000);
      vi.setSystemTime(Date.now() + Math.max(0, seconds - 60) * 1000);
      game.emit('show');
      return tell(booted, / shown$/);
    case 'away':
      return goAway(booted, what, seconds);
    case 'clock': {
      // The server's clock stays right.
      const { now } = server;
      server.now = () => now() - seconds * 1000;
      return vi.setSystemTime(Date.now() + seconds * 1000);
    }
    case 'wait':
      return game.play(seconds);
    case 'notice':
      return host.tell(host.notices[what]!);
    case 'expireTokens':
      return server.expireTokens();
    case 'resize':
      return game.screen.resize(...(what.split(' ').map(Number) as [number, number]));
  }
}

/** The host leaves the room, or covers the game, and comes back. The garden has no room to leave. */
async function goAway(booted: BootedGame, how: string, seconds: number): Promise<void> {
  const { game, host } = booted;
  const { room } = host;
  const isInRoom = room.dialect.onEnter !== undefined;
  if (!isInRoom) tell(booted, /^Garden hidden$/);
  else if (how === 'leave') await room.leave();
  else room.minimise();
  await game.play(seconds);
  if (!isInRoom) tell(booted, /^Garden shown$/);
  else if (how === 'leave') await room.enter();
  else room.restore();
}
