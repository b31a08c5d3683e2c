/** An order as the order board, its card and its confirmations show it. */
export interface OrderItem {
  id: string;
  kind: 'normal' | 'mystery';
  /** "preparing": a slot that waits for its next order. */
  state: 'ready' | 'preparing';
  tab: 'all' | 'expired';
  dishName: string;
  qty: number;
  /** In yuan. */
  revenue: number;
  /** Cooking time, or for a preparing slot the time until its next order. */
  remainSec: number;

  fishId?: string;
  dishPath?: string;
  cookPath?: string;
  cookType?: number;
  amountMult?: number;
  /** The viewer's fish bag can supply the order. */
  stockEnough?: boolean;
  /** The server's number, see `OrderState`. */
  orderState?: number;

  claimed?: boolean;
  isMine?: boolean;
  claimerMemberId?: string;
  claimerAvatarUrl?: string;
  putBackCount?: number;
  /** Put-backs left; an order without any is lost when its cook gives it up. */
  putBackRemain?: number;

  /** How an order on the "expired" tab ended, and by whose hand. */
  invalidStatus?: 'deleted' | 'expired' | 'abandoned';
  invalidMember?: { memberId: string; nickname: string; avatarUrl: string };
}
