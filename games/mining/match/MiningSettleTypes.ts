/** The records of a finished match. Seat 2's player is the caster and comes first, seat 3's is the reeler. */

export interface CaughtOre {
  /** From 1, in the order of the player's catches. */
  order: number;
  /** A kind of the ore catalogue. */
  kind?: string;
  mineralId?: string;
  name: string;
  icon: string;
  coin: number;
  silver?: number;
  rare: boolean;
}

export interface MiningPlayerResult {
  memberId: string;
  ores: CaughtOre[];
  coin: number;
  silver: number;
  count: number;
}

/** The server's word on a finished session. */
export interface MiningSessionSettlement {
  sessionId: string;
  decisionId: string;
  /** A higher one replaces a lower one. */
  revision: number;
  players: MiningPlayerResult[];
  /** By member id: the coins that the relation adds. */
  doubleCoins: Record<string, number>;
}

export interface MiningSettleRow {
  /** With the count, as in "金矿 x3". */
  name: string;
  coin: number;
  icon?: string;
  /** The first row stands out. */
  mint: boolean;
}

/** Ores of one kind, under the details of the first. */
export interface MiningDropEntry extends Partial<CaughtOre> {
  name: string;
  count: number;
  totalCoin: number;
}

/** A caught ore or a group of them. */
export type MiningOreItem = Partial<CaughtOre> & Partial<MiningDropEntry>;

export interface MiningSettleSide {
  memberId?: string;
  nick: string;
  avatarUrl?: string;
  oreCount: number;
  rareCount: number;
  coin: number;
  rows: MiningSettleRow[];
}

/** What the settlement shows. */
export interface MiningSettleData {
  sessionId: string;
  selfMemberId: string;
  spectator: boolean;
  caster: MiningSettleSide;
  reeler: MiningSettleSide;
  relation: 'cp' | 'friend' | 'playmate' | 'none';
  ores: MiningOreItem[];
  /** With the relation's bonus. */
  roundCoin: number;
  roundSilver: number;
  baseCoin: number;
  relationBonus: number;
  /** What the offer to bind a relation would double. */
  doubleBaseCoin?: number;
  showDoubleBtn: boolean;
  /** The partner's encrypted id, for the route that binds a relation. */
  doublePeerMemberId?: string;
  /** Replaces that route. */
  doubleJumpRoute?: string;
}
