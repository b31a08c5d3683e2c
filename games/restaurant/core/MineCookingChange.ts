/** What the order board and the cook station tell the room about the viewer's own order. */
export interface MineCookingChange {
  /** False: the order was finished or given up. */
  hasMine: boolean;
  orderId?: string;
  cookType?: number | string;
  remainSec?: number;
  /** When `remainSec` was measured; now when absent. */
  remainAtMs?: number;
  revenue?: number;
  /** False: the order is held but paused, out of stock or not on its seat. Absent: not known. */
  cookingOnSeat?: boolean;
}
