import type { MicCookKind } from '#games/restaurant/mic/MicCookType';

/** One mic seat of the room. */
export interface MicSeatData {
  id: string;
  /** From 1. */
  micNum?: number;
  /** Null for a cook type that this client doesn't know. */
  kind: MicCookKind | null;
  micCookType: number;
  /** Who sits here; a seat without it is free. */
  uid?: string;
  memberId?: string;
  name: string;
  avatarUrl: string | null;
  frameUrl: string | null;
  micState?: number;
  locked: boolean;
  /** Locked until the family reaches a higher level. */
  levelLocked: boolean;
  speaking: boolean;
}

/** What the room has to offer for one way of cooking. */
export interface MicKindSummary {
  id: string;
  kind: MicCookKind;
  /** Free seats. */
  remain: number;
  locked: boolean;
  /** The first free seat. */
  micNum?: number;
}
