/*
 * Tracks red packets waiting to be opened, the money that can be withdrawn and the total ever
 * earned. Dropped packets join the end of the list. Opening one removes it and raises both sums,
 * while a withdrawal lowers only the balance. A server payload replaces all three values.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf, recordsOf, textOf } from '#framework/core/helpers/record';

export interface RedPacket {
  packetId: string;
}

/** Unopened red packets and the money from opened ones. They are not the garden's. */
export class RedPacketModel extends BaseModel<{
  'redpacket:updated': [];
  'redpacket:dropped': [RedPacket];
  'redpacket:opened': [{ packetId: string; amount: number }];
  'redpacket:withdrawn': [{ amount: number }];
}> {
  private _pendingPackets: RedPacket[] = [];
  private _totalEarned = 0;
  private _balance = 0;

  get pendingPackets(): RedPacket[] {
    // A copy, so callers can't add or remove packets in the model's own list.
    return [...this._pendingPackets];
  }

  get totalEarned(): number {
    return this._totalEarned;
  }

  get balance(): number {
    return this._balance;
  }

  getOldestPacket(): RedPacket | undefined {
    // Drops are appended, so the first entry has waited longest; undefined when none is left.
    return this._pendingPackets[0];
  }

  updateFromServer(payload: Fields): void {
    const packets = recordsOf(payload, 'pendingPackets');
    this._pendingPackets = packets.map((packet) => ({ ...packet, packetId: textOf(packet, 'packetId') }));
    this._totalEarned = numberOf(payload, 'totalEarned');
    this._balance = numberOf(payload, 'balance');
    this.notify('redpacket:updated');
  }

  onPacketDrop(packet: RedPacket): void {
    this._pendingPackets.push(packet);
    this.notify('redpacket:dropped', packet);
  }

  openPacket(packetId: string, amount: number): { amount: number; totalEarned: number } {
    const index = this._pendingPackets.findIndex((packet) => packet.packetId === packetId);
    // An unknown or already opened packet pays 0 and sends no event, which keeps a repeated call
    // from paying again.
    if (index < 0) return { amount: 0, totalEarned: this._totalEarned };
    this._pendingPackets.splice(index, 1);
    this._balance += amount;
    this._totalEarned += amount;
    this.notify('redpacket:opened', { packetId, amount });
    return { amount, totalEarned: this._totalEarned };
  }

  withdraw(amount: number): boolean {
    // The whole balance may be taken, but a larger amount is refused outright rather than paid in
    // part.
    if (this._balance < amount) return false;
    this._balance -= amount;
    this.notify('redpacket:withdrawn', { amount });
    return true;
  }
}
