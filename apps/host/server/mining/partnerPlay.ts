import type { Person } from '#apps/host/server/people';
import { tryAs } from '#apps/host/server/room/companions';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import {
  encodeMiningFire,
  encodeRealtimeInput,
  encodeStackingDrop,
  RT_COMMAND_MINING_FIRE,
  RT_COMMAND_STACKING_DROP,
} from '#games/mining/core/MiningRealtimeCodec';
import { type Match, stageOf } from './Match';
import { msUntilCentred } from './StackServerGame';
import { idOf, MiningStage, StackStage, type Stage } from './Stage';

/** How a companion stacks and mines. Its inputs take the same way as a person's. */

const GLANCE_MS = 100;
/** How many milliseconds off the middle they drop at most, and how often they slip instead. */
const AIM = { steady: 20, slip: 110, slips: 0.25 };
/** They shoot at an ore of so many coins for sure, and at a cheaper one the less often, the less it is worth. */
const TEMPTING_COIN = 2500;

/** Has a companion look at the game several times in the coming second. */
export function playForASecond(match: Match, me: Person): void {
  for (let ms = 0; ms < 1000; ms += GLANCE_MS) {
    match.room.world.after(ms, () => {
      const stage = stageOf(match);
      if (stage instanceof StackStage) stack(match, stage, me);
      if (stage instanceof MiningStage) mine(match, stage, me);
    });
  }
}

function stack(match: Match, stage: StackStage, me: Person): void {
  const { world } = match.room;
  const { motion, turnId } = stage.game.snapshot();
  if (motion?.block.playerId !== idOf(me)) return;
  const wait = msUntilCentred(motion, stage.elapsedMs);
  // The span is one glance long, and early enough for a drop that comes too soon.
  if (wait < AIM.slip || wait >= AIM.slip + GLANCE_MS) return;
  const spread = world.random() < AIM.slips ? AIM.slip : AIM.steady;
  world.after(wait + spread * (2 * world.random() - 1), () =>
    send(match, stage, me, RT_COMMAND_STACKING_DROP, encodeStackingDrop(turnId)),
  );
}

function mine(match: Match, stage: MiningStage, me: Person): void {
  const ore = stage.round.oreInLine(idOf(me));
  if (ore && !stage.isOver && match.room.world.random() < ore.coin / TEMPTING_COIN)
    send(match, stage, me, RT_COMMAND_MINING_FIRE, encodeMiningFire(ore.sceneEpoch));
}

function send(match: Match, stage: Stage, me: Person, commandType: number, payload: Uint8Array): void {
  tryAs(match.room, me, '/stand-in/mining/input', {
    payload: inputFor(match, stage, me, commandType, payload),
  });
}

/** A player's next input, in Base64, as their client would send it. */
function inputFor(
  { session }: Match,
  stage: Stage,
  player: Person,
  commandType: number,
  payload: Uint8Array,
): string {
  const game = { sessionId: session?.id ?? '', instanceId: stage.instanceId, gameKind: stage.kind };
  const order = { inputSeq: stage.nextInputOf(player), epoch: 0, streamId: '', lastEventSeq: 0 };
  return bytesToBase64(encodeRealtimeInput({ ...game, ...order, commandType, payload }));
}
