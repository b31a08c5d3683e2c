/*
 * Turns the kind of a drop and its combo into a sine tone with a quick rise and a fade. The audio
 * context is made at the first audible drop and reused until dispose, after which another play
 * makes a new one.
 */
import type { StackPlacement } from '#games/mining/stack/StackTypes';

type DropKind = StackPlacement['kind'];

/** Semitones of a pentatonic scale, which a combo climbs. */
const COMBO_STEPS = [0, 2, 4, 7, 9];
/** An exponential ramp can't start from 0 or end there. */
const SILENCE = 0.0001;

/** Synthesises one short tone for each drop. */
export class StackFeedback {
  enabled = true;
  private _context: AudioContext | null = null;

  play(kind: DropKind, combo: number, volume = 1): void {
    if (!this.enabled || !Number.isFinite(volume) || volume <= 0 || !globalThis.AudioContext) return;
    try {
      this._context ??= new AudioContext();
      if (this._context.state === 'suspended') this._context.resume().catch(() => {});
      sound(this._context, kind, combo, volume);
    } catch {
      // The game goes on without its tone.
    }
  }

  dispose(): void {
    // The field is cleared before closing, so a later play can't pick up a closed context.
    const context = this._context;
    this._context = null;
    if (context && context.state !== 'closed') context.close().catch(() => {});
  }
}

function sound(context: AudioContext, kind: DropKind, combo: number, volume: number): void {
  const now = context.currentTime;
  const oscillator = context.createOscillator();
  oscillator.type = 'sine';
  oscillator.frequency.setValueAtTime(pitchOf(kind, combo), now);
  if (kind === 'miss') oscillator.frequency.exponentialRampToValueAtTime(55, now + 0.25);

  const envelope = context.createGain();
  envelope.gain.setValueAtTime(SILENCE, now);
  // Peaks after 15 ms, capped at full gain, and is faded out at 240 ms, before the oscillator
  // stops at 260 ms, so the end doesn't click.
  envelope.gain.exponentialRampToValueAtTime(Math.min(1, 0.09 * volume), now + 0.015);
  envelope.gain.exponentialRampToValueAtTime(SILENCE, now + 0.24);

  oscillator.connect(envelope);
  envelope.connect(context.destination);
  oscillator.onended = () => {
    oscillator.disconnect();
    envelope.disconnect();
  };
  oscillator.start(now);
  oscillator.stop(now + 0.26);
}

function pitchOf(kind: DropKind, combo: number): number {
  if (kind !== 'perfect') return kind === 'partial' ? 270 : 150;
  // Combos 0 and 1 both take the first step. Combo 3 takes 4 semitones, 440 × 2^(4/12) ≈ 554 Hz,
  // and combo 6 starts the scale again.
  return 440 * 2 ** ((COMBO_STEPS[Math.max(0, combo - 1) % COMBO_STEPS.length] ?? 0) / 12);
}
