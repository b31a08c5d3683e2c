import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';
import { type GuestOffer, NO_OFFER } from '#games/mining/room/mic/seat/guestOffer';
import { findText, summonText } from './GuestInvitations';

const DAY_SECONDS = 86_400;

/** What a player seat offers in the developers' preview of the guest buttons. */
export function mockOffer(mode: string, micNum: number): GuestOffer {
  if (mode === 'find') return { text: findText(micNum, 0), enabled: true, action: 'findGuest', score: 2 };
  if (micNum !== 3) return NO_OFFER;
  const state = mode === 'inviting' || mode === 'cooldown' ? mode : 'idle';
  const text = summonText(state, state === 'cooldown' ? 300 : 10);
  return { text, enabled: state === 'idle', action: 'summon', score: 2 };
}

/** Who sits on a player seat in the developers' preview of namings. */
export function mockNamedSeat(micNum: number): MicSeatInfo {
  const member =
    micNum === 2
      ? { nickname: '小石头', namingName: '专属宝贝', namingType: 'cp' }
      : { nickname: '阿金', namingName: '最佳密友', namingType: 'friend' };
  return { micNum, state: MicState.Occupied, namingExpireAt: Date.now() / 1000 + DAY_SECONDS, ...member };
}
