/*
 * Asks the host whether SVGA may play. Without a usable host the answer is yes, with no question
 * sent; otherwise callers that overlap share one request.
 */
import { hostPresent } from '#framework/bridge/hostPresent';
import { hostRequest, newRequestId } from '#framework/bridge/hostRequest';
import { asRecord } from '#framework/core/helpers/record';
import { singleFlight } from '#framework/core/helpers/singleFlight';
import { eachProgram } from '#framework/core/program';
import { MiningMessage, MiningMessageBack } from '#games/mining/messages';

let sharedQuery: typeof askHost;
// The shared query is made anew for each program, so a request under way in one can't answer
// another.
eachProgram(() => {
  sharedQuery = singleFlight(askHost);
});

/** Whether the host lets this device play SVGA. It may change its mind, so the answer isn't kept. */
export async function canPlayMiningSvga(): Promise<boolean> {
  return !hostPresent('usable') || sharedQuery();
}

async function askHost(): Promise<boolean> {
  const requestId = newRequestId('mining_svga_gate');
  const answer = await hostRequest({
    event: MiningMessage.qz_mining_get_svga_enabled,
    data: { requestId },
    answer: MiningMessageBack.qz_mining_get_svga_enabled_back,
    timeoutMs: 3000,
    requestId,
  });
  // Just the boolean counts: the text "true" refuses, and so does silence.
  return asRecord(answer).enabled === true;
}
