import { MiningMessageBack } from '#games/mining/messages';

/** The room's data has been applied and the room is visible. */
export const MINING_SESSION_REFRESHED = 'qz_mining_session_refreshed';
/** The room was left or changed. Sent just before the models are emptied. */
export const MINING_SESSION_RESET = 'qz_mining_session_reset';
/** The same room is entered again: views drop what is under way and wait for the next refresh. */
export const MINING_SESSION_RECOVERING = 'qz_mining_session_recovering';
export const MINING_SESSION_VISIBILITY = 'qz_mining_session_visibility';
/** A realtime frame has come. Carries the `ServerPhase` in which its game is played, and the match's session. */
export const MINING_GAME_HEARD = 'MINING_GAME_HEARD';
/** The server's push about calling members to the seats, unread. */
export const MINING_GAME_SUMMON_STATE = MiningMessageBack.MINING_GAME_SUMMON_STATE;

declare module '#framework/core/EventManager' {
  interface BusEvents {
    [MINING_SESSION_REFRESHED]: null;
    [MINING_SESSION_RESET]: null;
    [MINING_SESSION_RECOVERING]: null;
    [MINING_SESSION_VISIBILITY]: boolean;
    [MINING_GAME_HEARD]: { phase: number; sessionId: string };
    [MINING_GAME_SUMMON_STATE]: Record<string, unknown>;
  }
}
