/*
 * Answers the game's search and summon requests by passing them to the mining server through
 * `passOn`, so a refusal yields no message.
 */
import { noted, type Reply } from '#apps/host/bridge/messages';
import { passOn } from './wish';

/** How the room's owner calls for players. */
export const guestReplies: Record<string, Reply> = {
  PL_MiningFindGuestState: (_, host) => passOn(host, 'search_state', 'GC_MiningFindGuestState'),
  // Starting a search is answered with the same message type as asking for its state.
  PL_MiningFindGuest: ({ micNum }, host) =>
    passOn(host, 'search', 'GC_MiningFindGuestState', { mic_num: micNum }),
  PL_GameSummonInfo: (_, host) => passOn(host, 'summons_state', 'GC_GameSummonInfo'),
  PL_OpenGameSummon: ({ micNum }, host) => passOn(host, 'summon', 'GC_GameSummonState', { mic_num: micNum }),
  ...noted('PL_GameSummonExpose', 'PL_GameSummonTimeout'),
};
