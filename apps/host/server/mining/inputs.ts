import type { Member } from '#apps/host/server/room/Room';
import { fail } from '#apps/host/server/routes';
import { base64ToBytes } from '#framework/core/helpers/base64';
import { RT_CODE_INPUT_GAP, RT_CODE_OK, RT_CODE_ROUTE_STALE } from '#games/mining/core/MiningRealtimeCodec';
import { RealtimeInput } from '#games/mining/core/RealtimeMessages';
import { type Match, stageOf } from './Match';
import { catchUp, follow } from './play';
import { sendFrame } from './reports';

const ACCEPTED = 1;
const REJECTED = 2;

/** Takes a player's drop or shot, in Base64. The verdict comes down as a frame, like all else of a game. */
export function takeInput(match: Match, member: Member, encoded: string): void {
  const { person } = member;
  const input = RealtimeInput.decode(base64ToBytes(encoded)) ?? fail(7201, '操作无效');
  // A perfect drop is a matter of 31 ms, which is less than a tick.
  catchUp(match);
  const stage = stageOf(match);
  const answer = (status: number, code = RT_CODE_OK) => {
    const expectedNextSeq = stage?.nextInputOf(person) ?? 1;
    // A client reads only what names the session and game that it believes in.
    const { sessionId, instanceId, inputSeq } = input;
    const rest = {
      lastProcessedInputSeq: expectedNextSeq - 1,
      serverTick: 0,
      retryable: false,
      businessReason: '',
    };
    const inputResult = { instanceId, inputSeq, status, code, expectedNextSeq, ...rest };
    sendFrame(match, member, { sessionId, inputResult });
  };

  if (input.instanceId !== stage?.instanceId) answer(REJECTED, RT_CODE_ROUTE_STALE);
  else if (input.inputSeq !== stage.nextInputOf(person)) answer(REJECTED, RT_CODE_INPUT_GAP);
  else {
    const events = stage.takeInput(person, input.payload);
    (stage === match.session?.mining ? match.haveShot : match.haveStacked).add(person);
    answer(events ? ACCEPTED : REJECTED);
    follow(match, stage, events ?? []);
  }
}
