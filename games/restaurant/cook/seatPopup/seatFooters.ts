import type { CookSeatFooterMode } from './openCookSeatPopup';

export type SeatAction = 'cookOnMic' | 'switchCook' | 'hangOnMic' | 'takeOrder' | 'leaveMic';

/** Each footer's node, and what its buttons do. */
export const SEAT_FOOTERS: Record<
  CookSeatFooterMode,
  { name: string; primary: SeatAction; secondary?: SeatAction }
> = {
  hasOrderOffMic: { name: 'Footer_HasOrderOffMic', primary: 'cookOnMic', secondary: 'hangOnMic' },
  noOrderOffMic: { name: 'Footer_NoOrderOffMic', primary: 'takeOrder', secondary: 'hangOnMic' },
  noOrderOnMic: { name: 'Footer_NoOrderOnMic', primary: 'takeOrder', secondary: 'leaveMic' },
  switchCookSeat: { name: 'Footer_SwitchCook', primary: 'switchCook' },
  invite: { name: 'Footer_Invite', primary: 'takeOrder', secondary: 'hangOnMic' },
};
