import type { CookStationOrderState } from './CookStationState';

/** Whose station to show, and for which order. Without a target it is the viewer's own. */
export interface CookStationOpenOptions {
  /** "" and "0" mean none. */
  orderId?: string | number;
  micNum?: number;
  targetMemberId?: string;
  /** The target's user id, by which their member record is found. */
  targetUid?: string;
  /** The caller expects an order. */
  hasOrder?: boolean;
  /** An order that the caller supplies; shown as it is when there is no `orderId`. */
  order?: Partial<CookStationOrderState>;
  /** The earnings of a supplied order, or of the placeholder. */
  orderAmount?: number;

  // For the developer's panel.
  /** A made-up order, for which the server isn't asked. */
  useDemo?: boolean;
  demoRescue?: boolean;
  demoBugCatch?: boolean;
  demoPersonalEvent?: boolean;
}
