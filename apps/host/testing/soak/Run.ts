import { vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { seededRandom } from '#apps/host/server/random';
import { type BootedGame, type BootOptions, bootGame } from '#apps/host/testing/bootGame';
import { Census } from '#apps/host/testing/Census';
import { readInSight } from '#apps/host/testing/inSight';
import { Game } from '#engine/scene/Game';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { act } from './acts';
import { Calm } from './Calm';
import { checkLooks } from './checkLooks';
import { CLIMATES, type Climate, type ClimateName } from './climates';
import { Dice } from './Dice';
import { Findings, trace } from './Findings';
import { Line } from './Line';
import { watchPace } from './pace';
import { RandomPlayer } from './RandomPlayer';
import type { SoakGame } from './SoakGame';
import type { Script, Step } from './script';
import { offerStorage } from './storage';
import { Timelines } from './Timelines';
import { checkTexts, rewrite } from './texts';
import { Weather } from './Weather';

type StandIn = Parameters<NonNullable<BootOptions['before']>>[0];

/** Steps between two calms. */
const ROUND = 60;
const LONGEST_START = 120;
const MORNING = Date.parse('2030-05-04T09:00:00+08:00');

/** One game from its boot to its end, played at random or after a script. */
export class Run {
  readonly findings = new Findings();
  private readonly _line: Line;
  private readonly _storage = offerStorage();
  private _standIn?: StandIn;
  private _booted?: BootedGame;
  private _hasLaunched = false;
  private _calm?: Calm;
  private _census!: Census;

  private constructor(
    private readonly _soak: SoakGame,
    readonly script: Script,
    weather?: Weather,
  ) {
    this._line = new Line(this.findings, weather);
    this._line.keepsOrder = _soak.keepsOrder;
  }

  static replay(soak: SoakGame, script: Script): Promise<Run> {
    const run = new Run(soak, script);
    return run._watch(async () => {
      for (const step of script.steps) await run._perform(step);
    });
  }

  static improvise(soak: SoakGame, seed: number, steps: number, name: ClimateName): Promise<Run> {
    const climate: Climate = CLIMATES[name];
    const dice = new Dice(seed);
    const weather = new Weather(dice, soak.refusals);
    const player = new RandomPlayer(dice, climate);
    const starts = Object.keys(soak.starts);
    const script: Script = {
      player: dice.chance(0.5) ? 0 : dice.below(people.length),
      start: starts[(seed - 1) % starts.length]!,
      target: dice.chance(0.3) ? dice.below(people.length) : undefined,
      texts: climate.texts && dice.oneOf(climate.texts),
      storage: climate.storage && dice.oneOf(climate.storage),
      steps: [],
    };
    const run = new Run(soak, script, weather);
    run._line.onPost = () => player.noteDeed();
    const add = (step: Step) => {
      script.steps.push(step);
      return run._perform(step);
    };
    return run._watch(async () => {
      for (let done = 0; done < steps; done += ROUND) {
        player.beginRound();
        weather.state = dice.oneOf(climate.weather);
        if (done === 0) await add({ act: 'start', pause: dice.oneOf([0, 1]) });
        for (let left = Math.min(ROUND, steps - done); left > 0; left--) {
          weather.drift();
          await add(player.nextStep(run._booted!.host));
        }
        weather.state = 'fine';
        await add({ act: 'calm' });
      }
      if (climate.reopens) await add({ act: 'reopen' });
    });
  }

  /** Whatever happens, nothing of the run stays in the process. */
  private async _watch(play: () => Promise<void>): Promise<Run> {
    const { random } = Math;
    Math.random = seededRandom(1);
    this._census = new Census();
    const stopHearing = this.findings.overhear();
    try {
      await play();
      this._calm?.checkGrowth();
    } finally {
      // Whatever the end interrupts may say so.
      this.findings.excuse(/^/);
      if (Game.isRunning) Game.running.dispose();
      vi.useRealTimers();
      // What still waits for something of this game goes on now, and not in the next run.
      GFM.reset();
      await new Promise((resolve) => setTimeout(resolve, 10));
      this._standIn?.end();
      this._storage.end();
      this._census.end();
      Math.random = random;
      stopHearing();
    }
    return this;
  }

  private async _perform(step: Step): Promise<void> {
    const { findings } = this;
    findings.steps += 1;
    trace(() => `  ${JSON.stringify({ ...step, mishaps: undefined })}`);
    this._line.begin(step);
    if (step.what === 'Room left') this._line.isInDoubt = true;
    const booted = this._booted ?? (await this._boot());
    if (!this._hasLaunched) return;
    try {
      if (step.act === 'calm') await this._calm?.check();
      else if (step.act === 'reopen') await this._calm?.compareWithNewGame();
      else await act(booted, step);
      if (step.act === 'calm') await this._soak.stir?.(booted, this.script.start);
      await booted.game.play(step.pause ?? 0);
    } catch (error) {
      // What a timer throws comes out of the clock.
      findings.addException(error, 'Uncaught:');
    }
    findings.seconds = Math.max(findings.seconds, booted.game.time);
    checkLooks(booted.game.root, findings);
    if (this.script.texts) checkTexts(findings);
    const front = App.instance.uiManager.getTopUI();
    if (front) findings.screens.add(front.constructor.name);
    trace(() => `    sees ${readInSight().join('|')}`);
  }

  private async _boot(): Promise<BootedGame> {
    const { player, start } = this.script;
    vi.useFakeTimers({ now: MORNING, toFake: ['Date'] });
    const booted = await bootGame(this._soak.profile, {
      player: people[player],
      loader: this._line.loader,
      before: (standIn) => this._prepare(standIn),
    });
    this._booted = booted;
    watchPace(booted.game, this.findings);
    this._calm = new Calm(this._soak, booted, this._line, this._census, this.findings);
    await this._awaitLaunch(booted);
    if (!this._hasLaunched) return booted;
    new Timelines(this._soak, booted, this._line, this.findings);
    await this._soak.stir?.(booted, start);
    return booted;
  }

  private _prepare(standIn: StandIn): void {
    const { start, target, texts, storage } = this.script;
    const { server, host } = standIn;
    this._standIn = standIn;
    this._soak.starts[start]!(standIn);
    if (target !== undefined) host.target = people[target]!.uid;
    if (texts) server.edit = (record) => rewrite(record, texts);
    if (storage) {
      this._storage.trouble(storage);
      this.findings.excuse(/^\[LocalStorage\] /);
    }
    this._line.intercept(host);
  }

  /**
   * The host covers the game until then. A start that something has befallen may take long, and may fail if it says so.
   * One that lacked files follows when they have come.
   */
  private async _awaitLaunch({ game, told }: BootedGame): Promise<void> {
    const hasTold = (type: string) => told().includes(type);
    while (!hasTold('PL_Launch') && game.time < LONGEST_START) await game.play(1);
    this._hasLaunched = hasTold('PL_Launch');
    const mayFail = hasTold('PL_Loaderror') && this.script.steps[0]?.mishaps;
    if (!this._hasLaunched && !mayFail) this.findings.add('no launch', told().join());
  }
}
