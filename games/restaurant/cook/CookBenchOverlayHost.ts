import type { Node } from '#engine/scene/Node';
import type { CookPanel } from './CookPanel';

/** The overlays in which the cook chooses what to add to the order. */
export type CookBenchOverlayKind = 'plate' | 'season' | 'rareFish';
/** The spatula and the oil can. */
export type CookToolKind = 'flip' | 'oil';

/** What the bench reports after a plate, a seasoning or rare fish went into the order. */
export interface CookOverlayResult {
  kind: CookBenchOverlayKind;
  /** The order's amount afterwards, if known. */
  currentAmount?: number;
  /** How much the amount rose, if known. */
  delta?: number;
  /** The panel as it was read afterwards. */
  panel?: CookPanel | null;
  /** Where the flying money starts; by default the newest toast. */
  flyFrom?: Node | null;
}

/** The station as its bench sees it. Each call reads the station anew, so the bench keeps one host for all orders. */
export interface CookBenchOverlayHost {
  /** "" without an order. */
  getOrderId(): string;
  /** Includes money that is still flying. */
  getOrderAmount(): number;
  getCachedPanel(): CookPanel | null;
  /** True in the developer's demo of rare fish, which must send nothing. */
  isLocalDemo(): boolean;
  /** Reloads the panel. Null if that failed or took long, and on another member's station. */
  fetchPanel(): Promise<CookPanel | null>;
  /** False if the tool can't be used now, because the pot asks for something else. */
  onPersonalToolTap(kind: CookToolKind): boolean;
  onOverlayApplied(result: CookOverlayResult): void;
  /** An overlay has opened or closed. */
  onOverlayChanged(kind: CookBenchOverlayKind | null): void;
}
