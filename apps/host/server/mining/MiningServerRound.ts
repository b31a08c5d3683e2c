/*
 * Simulates a mining round as a chain of exact moments. A hook swings until fire sends it out,
 * then it retracts from the first ore or from the rope's limit and swings again. For each hook
 * that is out, _nextStep computes when its current way ends; advance jumps to the earliest such
 * moment, takes it, and computes anew until the asked time or the deadline. Those steps change the
 * ores, harvests, totals and deadline and yield events, numbered in one sequence. The caller
 * should advance to the time of a shot before calling fire, as fire uses the time reached so far.
 */
import { alongRope, hookSwingAngle, ropeLimit, SWING_ANCHORS } from '#games/mining/core/MiningHookMotion';
import type {
  ChestReward,
  MiningHarvest,
  MiningHook,
  MiningOre,
  MiningState,
  PersonalTotal,
} from '#games/mining/core/MiningMessages';
import type { MiningEventRecord } from '#games/mining/core/MiningRealtimeCodec';
import { MINING_ROUND_SECONDS } from '#games/mining/match/MiningChallengePolicy';
import {
  CHEST_ZONE_TOP,
  DEFAULT_MINING_MOTION_RULE,
  directionOf,
  FIELD_HEIGHT,
  FIELD_WIDTH,
  HOOK_HEAD_RADIUS,
  HOOK_RETURN_SPEED_EMPTY,
  hookReturnSpeed,
  type Point,
  REFRESH_THRESHOLD,
} from '#games/mining/match/MiningMath';
import {
  MINERAL_CATEGORIES,
  MINERAL_SPECS,
  mineSiteOpening,
  ORE_DEFS,
  type OreDef,
  oreDefOf,
} from '#games/mining/match/MiningOreConfig';
import { ORE_DISPLAY_NAME } from '#games/mining/match/miningSettleTexts';
import { toNs } from './RealtimeServerCodec';

/** Keeps the ores clear of the swinging hooks. */
const ORE_ZONE_TOP = 150;
/**
 * For one ore; after that many failures it is left out.
 */
const PLACE_TRIES = 90;
/**
 * Added to the deadline for each chest brought home.
 */
const CHEST_TIME_BONUS_MS = 5000;

export interface MiningServerRoundOptions {
  /** The member ids of slot 0 and slot 1. */
  players: readonly [string, string];
  /** The mine site, 0 to 4. */
  site?: number;
  /**
   * The length at the start, MINING_ROUND_SECONDS if not given; chests make the round longer.
   */
  durationMs?: number;
  /** The addresses of the pictures: the mine's, and an ore's by its kind. */
  backgroundUrl?: string;
  iconOf?: (kind: string) => string;
  /** Uniform in [0, 1). The same numbers and the same shots give the same round. */
  random?: () => number;
}

/**
 * Motion is stored as one stretch: the length at its start, a speed and a starting time. Where the
 * hook is now gets computed from these, so nothing needs updating between steps.
 */
interface Hook {
  memberId: string;
  /**
   * Also the index of the player's anchor and total, and it selects the swing.
   */
  slot: number;
  anchor: Point;
  state: MiningHook['state'];
  /**
   * Fixed by the shot for the way out and back. While the hook swings it is out of date, and
   * _swingAngle gives the real one.
   */
  angle: number;
  /** The rope's length when the way out or back began. */
  length: number;
  /**
   * Per second and never negative; the state tells the direction.
   */
  speed: number;
  /**
   * On the way back with an ore, this is the moment of the catch.
   */
  startedMs: number;
  /**
   * Set from the catch until the hook is home.
   */
  cargo?: MiningOre;
  captureId: string;
}

/**
 * A mining round as a server plays it, without a clock or a network of its own: the caller says how far the
 * time is and hands on what happened. What a shot will hit is worked out ahead, so the size of the time steps
 * makes no difference.
 */
export class MiningServerRound {
  private readonly _site: number;
  private readonly _random: () => number;
  private readonly _backgroundUrl: string;
  private readonly _iconOf: (kind: string) => string;
  private readonly _hooks: Hook[];
  private readonly _totals: PersonalTotal[];
  private readonly _harvests: MiningHarvest[] = [];
  /**
   * Ores lying on the map. A caught one leaves the list and lives on as a hook's cargo.
   */
  private _available: MiningOre[] = [];
  private _phase: MiningState['phase'] = 'playing';
  private _elapsedMs = 0;
  /**
   * Not fixed: chests push it back, and timeUp pulls it to the present.
   */
  private _deadlineMs: number;
  /**
   * The constructor lays out the first map, so outside it is 1 or more. Shots must name it, and
   * ore ids begin with it.
   */
  private _mapRevision = 0;
  private _eventSeq = 0;

  constructor(options: MiningServerRoundOptions) {
    this._site = options.site ?? 0;
    this._random = options.random ?? Math.random;
    this._backgroundUrl = options.backgroundUrl ?? '';
    this._iconOf = options.iconOf ?? (() => '');
    this._deadlineMs = options.durationMs ?? MINING_ROUND_SECONDS * 1000;
    this._hooks = options.players.map((memberId, slot) => ({
      memberId,
      slot,
      anchor: SWING_ANCHORS[slot]!,
      state: 'swing',
      angle: 0,
      length: 0,
      speed: 0,
      startedMs: 0,
      captureId: '',
    }));
    this._totals = options.players.map((memberId) => ({ memberId, coin: 0, silver: 0, count: 0 }));
    // Comes last, because it needs the site, the random source and the icons set above.
    this._layOutMap();
  }

  get phase(): MiningState['phase'] {
    return this._phase;
  }

  /** The sequence number of the last event. */
  get eventSeq(): number {
    return this._eventSeq;
  }

  /** Plays on up to that time. */
  advance(toMs: number): MiningEventRecord[] {
    const events: MiningEventRecord[] = [];
    while (this._phase === 'playing') {
      // Worked out anew on each pass, since a step can take the ore the other hook was heading
      // for, replace the map or move the deadline. On equal times slot 0 goes first, as the sort
      // keeps the order.
      const next = this._hooks
        .flatMap((hook) => this._nextStep(hook) ?? [])
        .sort((a, b) => a.atMs - b.atMs)[0];
      // With no hook out, the deadline is what comes next.
      const atMs = Math.min(next?.atMs ?? this._deadlineMs, this._deadlineMs);
      if (atMs > toMs) {
        // A time earlier than the one already reached does not turn the clock back.
        this._elapsedMs = Math.max(this._elapsedMs, toMs);
        break;
      }
      // Must be set before the step is taken, which stamps its events and starts the next stretch
      // with this time.
      this._elapsedMs = atMs;
      // A step at exactly the deadline comes too late: the round ends instead.
      events.push(...(next && next.atMs < this._deadlineMs ? next.take() : [this._end()]));
    }
    return events;
  }

  /** A shot at the map of that revision; refused when the hook is out or the map has changed. */
  fire(memberId: string, sceneEpoch: number): MiningEventRecord | undefined {
    const hook = this._hooks.find((candidate) => candidate.memberId === memberId);
    if (this._phase !== 'playing' || sceneEpoch !== this._mapRevision) return undefined;
    // Also turns away a member who does not play, for whom no hook was found.
    if (hook?.state !== 'swing') return undefined;
    // Freezes the swing at this moment; the whole flight and the search for ores use this angle.
    hook.angle = this._swingAngle(hook);
    this._send(hook, 'extend', 0, DEFAULT_MINING_MOTION_RULE.extendSpeed);
    return {
      messageType: 'HOOK_FIRED',
      hookFired: {
        eventSeq: ++this._eventSeq,
        memberId,
        acceptedInstanceTick: 0,
        anchor: hook.anchor,
        direction: directionOf(hook.angle),
        speed: hook.speed,
        effectiveElapsedNs: toNs(this._elapsedMs),
        hook: this._hookRecord(hook),
      },
    };
  }

  /** The ore that a swinging hook would catch if it were shot now. */
  oreInLine(memberId: string): MiningOre | undefined {
    const hook = this._hooks.find((candidate) => candidate.memberId === memberId);
    // Works on a copy, so that asking leaves the hook as it is.
    return hook?.state === 'swing'
      ? this._firstHit({ ...hook, angle: this._swingAngle(hook) })?.ore
      : undefined;
  }

  /** Ends the round before its time. */
  timeUp(): MiningEventRecord[] {
    // With the deadline at the present, the advance below ends the round. If it has ended already,
    // no event comes.
    this._deadlineMs = this._elapsedMs;
    return this.advance(this._elapsedMs);
  }

  /**
   * Lists and totals are copied, so play that goes on does not alter a state handed out earlier.
   */
  state(): MiningState {
    return {
      instanceTick: 0,
      elapsedNs: toNs(this._elapsedMs),
      deadlineNs: toNs(this._deadlineMs),
      sceneEpoch: this._mapRevision,
      availableOres: [...this._available],
      carriedOres: this._hooks.flatMap((hook) => hook.cargo ?? []),
      hooks: this._hooks.map((hook) => this._hookRecord(hook)),
      harvests: [...this._harvests],
      personalTotals: this._totals.map((total) => ({ ...total })),
      phase: this._phase,
      ...this._counts(),
      backgroundUrl: this._backgroundUrl,
      motionRule: DEFAULT_MINING_MOTION_RULE,
      sfxVolume: 1,
    };
  }

  /** What happens to a hook next, and when. */
  private _nextStep(hook: Hook): { atMs: number; take: () => MiningEventRecord[] } | undefined {
    if (hook.state === 'swing') return undefined;
    // The way to go divided by the speed: from length 0 to 300 at 200 per second takes 1500 ms.
    // The absolute value lets it serve both directions.
    const reachedAt = (length: number) =>
      hook.startedMs + (Math.abs(length - hook.length) / hook.speed) * 1000;
    if (hook.state === 'retract') return { atMs: reachedAt(0), take: () => this._comeHome(hook) };

    // An ore in line but beyond the limit is not reached, and the hook turns back empty.
    const limit = ropeLimit(hook.anchor, directionOf(hook.angle));
    const hit = this._firstHit(hook);
    if (hit && hit.length <= limit) {
      return { atMs: reachedAt(hit.length), take: () => [this._catch(hook, hit.ore, hit.length)] };
    }
    return {
      atMs: reachedAt(limit),
      // Turning back empty makes no event. The hook record sent with the shot already told when
      // the rope reaches its limit.
      take: () => {
        this._send(hook, 'retract', limit, HOOK_RETURN_SPEED_EMPTY);
        return [];
      },
    };
  }

  /** The first ore on a hook's way out, and the rope's length when it gets there. */
  private _firstHit(hook: Hook): { ore: MiningOre; length: number } | undefined {
    // Treats the hook's head as a point and widens each ore by the head's radius, so a catch is
    // where the line first enters that circle.
    const { x, y } = directionOf(hook.angle);
    const out = this._ropeLength(hook);
    return this._available
      .flatMap((ore) => {
        const [dx, dy] = [ore.center.x - hook.anchor.x, ore.center.y - hook.anchor.y];
        // How far along the line the ore's centre lies, and below how far to the side.
        const along = dx * x + dy * y;
        const aside = dx * y - dy * x;
        const reach = ore.radius + HOOK_HEAD_RADIUS;
        if (Math.abs(aside) > reach) return [];
        // Half the stretch of line inside the circle. An ore 100 along and 6 aside with a reach of
        // 10 gives 8, so contact is at length 92.
        const half = Math.sqrt(reach ** 2 - aside ** 2);
        // Ores behind the head are skipped. One that already covers the head, as can happen when a
        // new map appears during the flight, is caught at the present length.
        return along + half >= out ? [{ ore, length: Math.max(out, along - half) }] : [];
      })
      .sort((a, b) => a.length - b.length)[0];
  }

  private _catch(hook: Hook, ore: MiningOre, length: number): MiningEventRecord {
    this._available = this._available.filter((other) => other !== ore);
    // A copy that names its catcher; harvestOf later takes the harvest's owner from here.
    hook.cargo = { ...ore, status: 'carried', ownerMemberId: hook.memberId };
    // Uses the number this event is about to get, so it must be made before the count goes up.
    // That keeps it unique within the round.
    hook.captureId = `capture-${this._eventSeq + 1}`;
    // The heavier the ore, the more its weight matters for the way back: the speed comes from
    // hookReturnSpeed. This also sets the hook's start to the moment of the catch.
    this._send(hook, 'retract', length, hookReturnSpeed(ore.weight));
    return {
      messageType: 'ORE_CAUGHT',
      oreCaught: {
        eventSeq: ++this._eventSeq,
        captureId: hook.captureId,
        oreId: ore.oreId,
        memberId: hook.memberId,
        contactElapsedNs: toNs(this._elapsedMs),
        position: alongRope(hook.anchor, directionOf(hook.angle), length),
        retractSpeed: hook.speed,
        sceneEpoch: this._mapRevision,
        hook: this._hookRecord(hook),
      },
    };
  }

  private _comeHome(hook: Hook): MiningEventRecord[] {
    // Read out before the hook is reset below; the harvest still needs the cargo, its capture id
    // and the time of the catch.
    const { memberId, slot, captureId, cargo } = hook;
    const caughtAtNs = toNs(hook.startedMs);
    const atNs = toNs(this._elapsedMs);
    hook.cargo = undefined;
    hook.captureId = '';
    this._send(hook, 'swing', 0, 0);

    const harvest = cargo && harvestOf(cargo, captureId, caughtAtNs, atNs);
    const total = this._totals[slot]!;
    if (harvest) {
      this._harvests.push(harvest);
      // Done before the event is built, so that the event carries the new deadline.
      this._deadlineMs += harvest.chestReward?.timeBonusMs ?? 0;
      total.coin += harvest.coin;
      total.silver += harvest.silver;
      total.count += 1;
    }
    const returned: MiningEventRecord = {
      messageType: 'HOOK_RETURNED',
      hookReturned: {
        eventSeq: ++this._eventSeq,
        captureId,
        memberId,
        success: harvest !== undefined,
        harvest,
        total: { ...total },
        deadlineNs: toNs(this._deadlineMs),
        returnedAtNs: atNs,
        hook: this._hookRecord(hook),
      },
    };
    // Checked only when a hook is home, with or without an ore, so a map can run low for a while
    // during a flight. Chests do not count, so one left lying does not hold up the new map.
    const usedUp = this._counts().basicAvailableCount <= REFRESH_THRESHOLD;
    return usedUp ? [returned, this._refresh()] : [returned];
  }

  private _refresh(): MiningEventRecord {
    // Collected before the new map replaces the list. An ore on the other hook is not among them
    // and still pays when it arrives.
    const removedOreIds = this._available.map((ore) => ore.oreId);
    this._layOutMap();
    return {
      messageType: 'MAP_REFRESHED',
      mapRefreshed: {
        eventSeq: ++this._eventSeq,
        mapRevision: this._mapRevision,
        effectiveElapsedNs: toNs(this._elapsedMs),
        addedOres: [...this._available],
        removedOreIds,
        ...this._counts(),
      },
    };
  }

  private _end(): MiningEventRecord {
    this._phase = 'ended';
    // The result has no field for the ores left over, so that count is taken out. Ores still on a
    // hook are not harvests and bring nothing.
    const { basicAvailableCount: _, ...counts } = this._counts();
    return {
      messageType: 'MINING_ENDED',
      miningEnded: {
        eventSeq: ++this._eventSeq,
        result: {
          instanceId: '',
          mineId: this._site + 1,
          configVersion: 1,
          ruleVersion: 1,
          reason: 'time_limit',
          harvests: [...this._harvests],
          personalTotals: this._totals.map((total) => ({ ...total })),
          finishedElapsedNs: toNs(this._elapsedMs),
          deadlineNs: toNs(this._deadlineMs),
          ...counts,
        },
      },
    };
  }

  /** Every map holds the site's ores and one treasure chest. */
  private _layOutMap(): void {
    // Raised first, because the ids of the new ores contain it.
    this._mapRevision++;
    const chest = `chest_${MINERAL_CATEGORIES[this._site]}`;
    // Turns each kind with its count into that many entries, so a count of 3 gives the kind three
    // times.
    const kinds = mineSiteOpening(this._site).flatMap(({ kind, count }) => Array<string>(count).fill(kind));
    this._available = [];
    // The chest goes first, onto an empty map where its first try fits. So each map has one, and
    // _counts can use the revision as the number of chests.
    for (const kind of [chest, ...kinds]) {
      const def = oreDefOf(kind)!;
      const center = this._freePlace(def);
      if (!center) continue;
      // Numbered by what has been placed, so an ore left out leaves no gap. On the second map the
      // chest is 2-1.
      const ore = oreOf(def, center, this._mapRevision, this._available.length + 1);
      this._available.push({ ...ore, icon: this._iconOf(kind) });
    }
  }

  /** Diamonds and chests lie deep. An ore that finds no place is left out. */
  private _freePlace({ radius, rare }: OreDef): Point | undefined {
    // The radius is added so that the ore's upper edge, not its centre, stays below the line. The
    // ranges below keep the other edges inside the field likewise.
    const top = (rare ? CHEST_ZONE_TOP : ORE_ZONE_TOP) + radius;
    for (let i = 0; i < PLACE_TRIES; i++) {
      const x = radius + this._random() * (FIELD_WIDTH - 2 * radius);
      const y = top + this._random() * (FIELD_HEIGHT - radius - top);
      // Ores may touch but not overlap. Those already placed never move, so the order of placing
      // decides who finds room.
      const isFree = this._available.every(
        ({ center, radius: other }) => Math.hypot(center.x - x, center.y - y) >= radius + other,
      );
      if (isFree) return { x, y };
    }
    return undefined;
  }

  private _counts() {
    // A chest counts once it is home, not while it hangs on a hook.
    const chests = this._harvests.filter((harvest) => harvest.kind === 'chest').length;
    return {
      refreshCount: this._mapRevision - 1,
      basicAvailableCount: this._available.filter((ore) => ore.kind !== 'chest').length,
      generatedChestCount: this._mapRevision,
      capturedChestCount: chests,
    };
  }

  /**
   * Begins a new stretch at the present time, so the time must be up to date before the call.
   */
  private _send(hook: Hook, state: Hook['state'], length: number, speed: number): void {
    Object.assign(hook, { state, length, speed, startedMs: this._elapsedMs });
  }

  private _ropeLength({ state, length, speed, startedMs }: Hook): number {
    // A swinging hook has speed 0 and length 0, so its rope stays at 0.
    const moved = ((this._elapsedMs - startedMs) / 1000) * speed;
    return state === 'retract' ? length - moved : length + moved;
  }

  /**
   * Depends on slot and time alone. The swing thus runs on unseen during a shot, and a hook that
   * comes home goes on at the angle of that moment, not where it left.
   */
  private _swingAngle({ slot }: Hook): number {
    return hookSwingAngle(slot, this._elapsedMs, 0, DEFAULT_MINING_MOTION_RULE.swingPeriodMs);
  }

  private _hookRecord(hook: Hook): MiningHook {
    const { memberId, anchor, state, speed, startedMs, cargo, captureId } = hook;
    const angle = state === 'swing' ? this._swingAngle(hook) : hook.angle;
    const direction = directionOf(angle);
    // When the rope would reach its limit, even if an ore will stop the hook sooner. It is used
    // only on the way out; a swinging hook has speed 0 and this number means nothing.
    const endsMs = startedMs + (ropeLimit(anchor, direction) / speed) * 1000;
    return {
      memberId,
      anchor,
      position: alongRope(anchor, direction, this._ropeLength(hook)),
      state,
      angle,
      direction,
      speed,
      targetOreId: cargo?.oreId ?? '',
      captureId,
      segmentStartedNs: toNs(startedMs),
      returnAtNs: state === 'retract' ? toNs(startedMs + (hook.length / speed) * 1000) : 0,
      swingStartedNs: 0,
      segmentEndsNs: state === 'extend' ? toNs(endsMs) : 0,
    };
  }
}

/**
 * Ids, categories and specs are places in the config's lists counted from 1, so reordering those
 * lists changes them; 0 stands for no category or spec. A chest is tested for first, so one of the
 * diamond category is still a chest.
 */
function oreOf(def: OreDef, center: Point, sceneEpoch: number, slotId: number): Omit<MiningOre, 'icon'> {
  return {
    oreId: `${sceneEpoch}-${slotId}`,
    mineralId: String(ORE_DEFS.indexOf(def) + 1),
    kind: def.chest ? 'chest' : def.category === 'diamond' ? 'gem' : 'normal',
    center,
    radius: def.radius,
    weight: def.weight,
    coin: def.coin,
    silver: def.silver,
    status: 'available',
    ownerMemberId: '0',
    sceneEpoch,
    name: ORE_DISPLAY_NAME[def.kind]!,
    rarity: def.rare ? 1 : 0,
    slotId,
    category: def.category ? MINERAL_CATEGORIES.indexOf(def.category) + 1 : 0,
    spec: def.spec ? MINERAL_SPECS.indexOf(def.spec) + 1 : 0,
  };
}

function harvestOf(
  ore: MiningOre,
  captureId: string,
  caughtAtNs: number,
  returnedAtNs: number,
): MiningHarvest {
  const { oreId, mineralId, coin, silver, sceneEpoch, name, icon, kind, category, spec, rarity } = ore;
  // Made for each ore but handed on only for a chest. Its time bonus is what _comeHome adds to the
  // deadline.
  const chestReward: ChestReward = {
    chestId: mineralId,
    name,
    extraKind: 0,
    giftId: '',
    giftSilver: 0,
    giftName: '',
    giftIcon: '',
    timeBonusMs: CHEST_TIME_BONUS_MS,
  };
  return {
    captureId,
    oreId,
    memberId: ore.ownerMemberId,
    mineralId,
    coin,
    silver,
    caughtAtNs,
    returnedAtNs,
    sceneEpoch,
    chestReward: kind === 'chest' ? chestReward : undefined,
    name,
    icon,
    kind,
    category,
    spec,
    rarity,
  };
}
