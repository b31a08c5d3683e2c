import type { Person } from '#apps/host/server/people';
import type { World } from '#apps/host/server/routes';
import { MiningFire } from '#games/mining/core/MiningMessages';
import {
  type MiningEventRecord,
  QZ_GAME_KIND_MINING,
  QZ_GAME_KIND_STACKING,
  type StackingEventRecord,
} from '#games/mining/core/MiningRealtimeCodec';
import type { RealtimeEvent, RealtimeSnapshot } from '#games/mining/core/RealtimeMessages';
import { StackingDrop } from '#games/mining/core/StackingMessages';
import { minePicture, oreIcon } from './catalogue';
import { MiningServerRound } from './MiningServerRound';
import {
  miningEvent,
  miningSnapshot,
  type Route,
  stackingEvent,
  stackingSnapshot,
} from './RealtimeServerCodec';
import { StackServerGame } from './StackServerGame';

export type Players = readonly [Person, Person];

export const idOf = (person: Person) => String(person.member_id);

/**
 * One of a match's two games while it runs on the server's clock: what stacking and mining have in common for the
 * realtime protocol. Its events and snapshots name no stream yet, since that depends on who gets them.
 */
export abstract class Stage {
  abstract readonly kind: number;
  protected readonly route: Route;
  private readonly _startedAt: number;
  private readonly _lastInputs = new Map<Person, number>();
  private _snapshotsSoFar = 0;

  constructor(
    private readonly _world: World,
    readonly instanceId: string,
  ) {
    this.route = { instanceId, streamId: '' };
    this._startedAt = _world.now();
  }

  get elapsedMs(): number {
    return this._world.now() - this._startedAt;
  }

  /** The number that this player's next input must have. */
  nextInputOf(person: Person): number {
    return (this._lastInputs.get(person) ?? 0) + 1;
  }

  /** Gives nothing for a command that the rules refuse. Its number is used up all the same. */
  takeInput(person: Person, command: Uint8Array): RealtimeEvent[] | undefined {
    this._lastInputs.set(person, this.nextInputOf(person));
    return this.obey(idOf(person), command);
  }

  abstract get isOver(): boolean;
  /** Plays on up to now. */
  abstract advance(): RealtimeEvent[];
  abstract timeUp(): RealtimeEvent[];
  /** Each has a higher number than the last, or a client would take it for old news. */
  abstract snapshot(): RealtimeSnapshot;
  protected abstract obey(memberId: string, command: Uint8Array): RealtimeEvent[] | undefined;

  protected nextPlace(lastEventSeq: number) {
    return { ...this.route, snapshotSeq: ++this._snapshotsSoFar, lastEventSeq };
  }
}

export class StackStage extends Stage {
  readonly kind = QZ_GAME_KIND_STACKING;
  readonly game: StackServerGame;

  constructor(world: World, sessionId: string, players: Players) {
    super(world, `${sessionId}-stack`);
    const stackers = players.map((person) => ({ id: idOf(person), name: person.nickname }));
    this.game = new StackServerGame(sessionId, stackers, world.headStart);
  }

  get isOver(): boolean {
    return Boolean(this.game.snapshot().result);
  }

  /** The game has ended with a block that fell past the tower. */
  get isMissed(): boolean {
    return this.game.snapshot().result?.reason === 'miss';
  }

  advance(): RealtimeEvent[] {
    return this._encode(this.game.advance(this.elapsedMs));
  }

  timeUp(): RealtimeEvent[] {
    return this._encode(this.game.timeUp());
  }

  snapshot(): RealtimeSnapshot {
    return stackingSnapshot(this.game.state(), this.nextPlace(this.game.eventSeq));
  }

  protected obey(memberId: string, command: Uint8Array): RealtimeEvent[] | undefined {
    const events = this.game.drop(memberId, Number(StackingDrop.read(command).turnId));
    return events.length > 0 ? this._encode(events) : undefined;
  }

  private _encode(records: StackingEventRecord[]): RealtimeEvent[] {
    return records.map((record) => stackingEvent(record, this.route));
  }
}

export class MiningStage extends Stage {
  readonly kind = QZ_GAME_KIND_MINING;
  readonly round: MiningServerRound;

  constructor(world: World, sessionId: string, players: Players, mineId: number, seconds: number) {
    super(world, `${sessionId}-mine`);
    this.round = new MiningServerRound({
      players: [idOf(players[0]), idOf(players[1])],
      site: mineId - 1,
      durationMs: 1000 * seconds,
      random: world.random,
      backgroundUrl: world.origin + minePicture(mineId),
      iconOf: (kind) => world.origin + oreIcon(kind),
    });
  }

  get isOver(): boolean {
    return this.round.phase !== 'playing';
  }

  advance(): RealtimeEvent[] {
    return this._encode(this.round.advance(this.elapsedMs));
  }

  timeUp(): RealtimeEvent[] {
    return this._encode(this.round.timeUp());
  }

  snapshot(): RealtimeSnapshot {
    return miningSnapshot(this.round.state(), this.nextPlace(this.round.eventSeq));
  }

  protected obey(memberId: string, command: Uint8Array): RealtimeEvent[] | undefined {
    const fired = this.round.fire(memberId, MiningFire.read(command).sceneEpoch);
    return fired && this._encode([fired]);
  }

  private _encode(records: MiningEventRecord[]): RealtimeEvent[] {
    return records.map((record) => miningEvent(record, this.route));
  }
}
