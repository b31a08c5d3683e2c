import { expect, test } from 'vitest';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { Launcher } from '#apps/host/testing/Launcher';
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { ApiUtil } from '#framework/bridge/ApiUtil';
import { hostRequest } from '#framework/bridge/hostRequest';
import { GFM } from '#framework/core/GFM';
import { asRecord, type Fields, isRecord, textOf } from '#framework/core/helpers/record';
import { pageStorage } from '#framework/core/pageStorage';
import type { ClimateName } from './climates';
import { Run } from './Run';
import type { Pairs, SoakGame } from './SoakGame';

// Each climate finds a fault that a game without it doesn't have, and that fine weather doesn't bring to light.

const askRoom = () =>
  ApiUtil.wrap(GFM.HttpUtil.post(ApiConfig.buildUrl('/v1/room_intimate/join_room'), {})).then(asRecord);

const FIGURE = 'fishing/spine/low_level';

/** The one button of the small game. What goes wrong is planted in classes that extend it. */
class Ask extends Component {
  override onLoad(): void {
    this.listen(this.node, 'click', () => void this.ask());
  }

  async ask(): Promise<void> {
    await askRoom();
  }

  compare(_booted: BootedGame): Pairs {
    return { nothing: [0, 0] };
  }
}

/** An older answer takes the place of a newer one. */
class ShowsWhatComesLast extends Ask {
  asked = 0;
  shown = 0;

  override async ask(): Promise<void> {
    const own = ++this.asked;
    await askRoom();
    this.shown = own;
  }

  override compare(): Pairs {
    return { 'newest answer': [this.shown, this.asked] };
  }
}

/** A moment later it is right again, and so in every calm. */
class GoesBackForAMoment extends ShowsWhatComesLast {
  override async ask(): Promise<void> {
    await super.ask();
    await new Promise((resolve) => setTimeout(resolve, 1000));
    this.shown = this.asked;
  }
}

class TrustsTheHost extends Ask {
  override async ask(): Promise<void> {
    const request = { event: 'PL_GetRoomInfo', answer: 'GC_GetRoomInfoBack', timeoutMs: 3000 } as const;
    const { room_id } = (await hostRequest(request)) as { room_id: string };
    room_id.trim();
  }
}

/** Fetches its figure once, and doesn't ask for it again. */
class FetchesOnce extends Ask {
  override onLoad(): void {
    super.onLoad();
    const figure = Game.running.assets.skeleton(FIGURE);
    void figure?.ask().then((data) => data ?? figure.end());
  }
}

class StaysSilent extends Ask {
  isSoundOn = true;

  override onLoad(): void {
    super.onLoad();
    GFM.EventMgr.on('GC_Event', (data) => {
      if (textOf(asRecord(data), 'event') === 'qz_fishing_stop_bgm') this.isSoundOn = false;
    });
  }

  override compare(): Pairs {
    return { 'sound on': [this.isSoundOn, true] };
  }
}

class TrustsTheClock extends Ask {
  private readonly _began = Date.now();

  override compare({ server }: BootedGame): Pairs {
    const hours = (now: number) => Math.round((now - this._began) / 3_600_000);
    return { 'hours since the start': [hours(Date.now()), hours(server.now())] };
  }
}

class ObeysNames extends Ask {
  override async ask(): Promise<void> {
    const name = textOf(await askRoom(), 'title');
    const text = this.node.getComponent(RichText) ?? this.node.addComponent(RichText);
    text.runs = readMarkup(name);
  }
}

/** Copies whatever keys a record has. */
class CopiesBlindly extends Ask {
  override async ask(): Promise<void> {
    this._copy(await askRoom(), {});
  }

  private _copy(from: Fields, into: Fields): void {
    for (const [key, value] of Object.entries(from)) {
      if (!isRecord(value)) into[key] = value;
      else this._copy(value, (into[key] as Fields) ?? {});
    }
  }
}

class TrustsTheStorage extends Ask {
  override async ask(): Promise<void> {
    pageStorage().setItem('asked', JSON.parse(pageStorage().getItem('asked') ?? '0') + 1);
  }
}

/** No model knows of it. */
class HidesTheFigure extends Ask {
  override async ask(): Promise<void> {
    this.node.parent!.child('Figure')!.active = false;
  }
}

function smallGame(button: typeof Ask): SoakGame {
  const skeleton = { path: FIGURE, animation: 'low_level' };
  const figure = { name: 'Figure', skeleton };
  const compare = (booted: BootedGame) =>
    booted.game.scene!.child('Ask')!.getComponent(button)!.compare(booted);
  const children = [
    figure,
    { name: 'Ask', size: [400, 400] as const, button: true as const, with: [button] },
  ];
  return {
    profile: {
      // Whose room and pictures it uses.
      name: 'fishing',
      firstScene: 'Small',
      prefabs: { 'scene/Small': { name: 'Small', with: [Launcher], children } },
    },
    refusals: [6101],
    starts: { there() {} },
    goals: [],
    isOnlyWatching: () => true,
    // A new one shows nothing before the first tap.
    mayDiffer: [/Ask/],
    timelines: compare,
    compare: async (booted) => compare(booted),
  };
}

const play = (button: typeof Ask, climate: ClimateName, seed: number) =>
  Run.improvise(smallGame(button), seed, 60, climate);

const careless: [ClimateName, seed: number, typeof Ask, fault: RegExp][] = [
  ['late', 1, ShowsWhatComesLast, /^(differs|goes back).*newest answer/],
  ['late', 1, GoesBackForAMoment, /^goes back: newest answer/],
  ['host', 1, TrustsTheHost, /^exception at .*climates.test/],
  ['files', 2, FetchesOnce, /^figure missing for good: fishing.spine.low_level/],
  ['rooms', 1, StaysSilent, /^differs .*sound on/],
  ['clock', 1, TrustsTheClock, /^differs .*hours since the start/],
  ['texts', 9, ObeysNames, /^a member's markup is obeyed/],
  ['texts', 4, CopiesBlindly, /^the prototype of all objects is polluted/],
  ['storage', 3, TrustsTheStorage, /^exception at .*climates.test/],
];

test.each(careless)('"%s" brings a fault to light', async (climate, seed, Careless, fault) => {
  const { findings, script } = await play(Careless, climate, seed);
  expect(findings.texts.length).toBeGreaterThan(0);
  expect(findings.texts.filter((text) => !fault.test(text))).toEqual([]);
  // As it was printed.
  const replay = await Run.replay(smallGame(Careless), JSON.parse(JSON.stringify(script)));
  expect(replay.findings.texts).toEqual(findings.texts);
  expect((await play(Careless, 'clean', seed)).findings.texts).toEqual([]);
  expect((await play(Ask, climate, seed)).findings.texts).toEqual([]);
});

test('what a restart would put right is a fault', async () => {
  const { findings } = await play(HidesTheFigure, 'clean', 1);
  expect(findings.texts).toEqual([`unlike a new game: /Small/Figure: nothing / ${FIGURE}  low_level`]);
});
