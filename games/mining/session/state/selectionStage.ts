import { type Fields, firstOf, toNumber, toText } from '#framework/core/helpers/record';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import {
  phaseNameOf,
  phaseOfGameKind,
  type SelectionStage,
  ServerPhase,
} from '#games/mining/session/model/MiningPhase';

/** What a room state's phase means. It may be a number or a name, and servers have used more names than they list. */

/** Whether the phase is one of these numbers, or has a name that fits. */
function phaseIs(state: Fields, name: RegExp, ...numbers: number[]): boolean {
  const phase = phaseNameOf(state);
  return name.test(phase) || numbers.includes(toNumber(phase, Number.NaN));
}

/** Whether the match is over or can't take place. */
export function isTerminal(state: Fields): boolean {
  return (
    phaseIs(state, /settl|ended|closed|unavailable/, ServerPhase.settling, ServerPhase.ended) ||
    /^(?:ended|closed)$/i.test(toText(firstOf(state, 'session_status', 'sessionStatus')))
  );
}

export function isOfStacking(state: Fields): boolean {
  return (
    phaseIs(state, /stack|transition/, ServerPhase.stacking, ServerPhase.transition) ||
    (phaseIs(state, /^(?:playing)?$/) && phaseOfGameKind(state) === ServerPhase.stacking)
  );
}

/** The stage that a state leads to, once the model holds its picks and flags; undefined leaves the stage as it is. */
export function resolveSelectionStage(state: Fields, mining: MiningModel): SelectionStage | undefined {
  const { countdown, ticket_pending, idle, ready_wait, stacking, transition, digging, mode_select } =
    ServerPhase;
  const isRunning =
    toText(firstOf(state, 'current_instance_id', 'currentInstanceId', 'instance_id', 'route')) !== '';
  if (isTerminal(state)) return 'idle';
  if (phaseIs(state, /countdown/, countdown)) return 'countdown';
  if (phaseIs(state, /ticket/, ticket_pending)) return undefined;
  if (phaseIs(state, /idle|^ready$|ready_wait/, idle, ready_wait)) return 'idle';
  if (isRunning) return 'playing';
  if (phaseIs(state, /stack|transition|mining|digging/, stacking, transition, digging)) return undefined;
  if (phaseIs(state, /starting/) || (mining.countdownDeadlineMs > 0 && mining.selectedMode > 0))
    return 'countdown';
  // From the countdown on, there is no way back to picking.
  if (mining.selectionStage === 'countdown' || mining.selectionStage === 'playing') return undefined;
  const isPicking = toNumber(phaseNameOf(state)) === mode_select && mining.selectionId !== '';
  return isPicking || (mining.readyByMic[2] && mining.readyByMic[3]) ? 'selecting' : undefined;
}
