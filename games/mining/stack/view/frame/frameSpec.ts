/*
 * Holds the colours, positions and node descriptions from which the framed screen is built. The
 * functions that return specs create no nodes; StackFrame builds them. Node names tie the parts
 * together: StackFrame writes scores and hints by name, and compactY looks up heights by name, so
 * a renamed node must be changed in all these places.
 */
import type { NodeSpec } from '#engine/view/build';
import type { StackPlayer } from '#games/mining/stack/StackTypes';
import type { StackGameOptions } from '#games/mining/stack/view/game/StackGameOptions';

export const TEXT = '#eef6ff';
export const MUTED = '#8fa6c3';
export const ACCENT = '#70f4c0';
/** Words on a lit button. */
export const DARK = '#111d2d';
export const playerColor = (index: number) => (index === 0 ? ACCENT : '#c0aaff');

/** A centred line of text that shrinks into its width. */
export const line = (
  name: string,
  x: number,
  y: number,
  width: number,
  fontSize: number,
  color: string,
  text = '',
): NodeSpec => ({
  name,
  x,
  y,
  size: [width, 1.8 * fontSize],
  label: { text, fontSize, color, lineHeight: 1.4 * fontSize, overflow: 'shrink' },
});

export const backdropSpec: NodeSpec = { name: 'Backdrop', graphics: (pen) => pen.box().fill('#0f1728') };

/**
 * Cards are 314 wide with centres 338 apart, which leaves a gap of 24. Any index but 0 lands on
 * the right.
 */
export const cardX = (index: number) => (index === 0 ? -169 : 169);

/**
 * The card's name counts from 1, as in Player1, while the others count from 0, as in PlayerHint0.
 */
export function playerSpecs({ name }: StackPlayer, index: number): NodeSpec[] {
  const x = cardX(index);
  return [
    { name: `Player${index + 1}`, x, y: 446, size: [314, 112] },
    line(`PlayerName${index}`, x + 20, 460, 230, 25, TEXT, name),
    {
      name: `Avatar${index}`,
      x: x - 112,
      y: 460,
      size: [42, 42],
      graphics: (pen) => pen.circle(0, 0, 20).fill(playerColor(index)),
    },
    line(`AvatarText${index}`, x - 112, 460, 35, 23, '#101b2c', String(index + 1)),
    line(`PlayerHint${index}`, x, 418, 280, 19, MUTED),
  ];
}

export function textSpecs({ compact, title, subtitle }: StackGameOptions): NodeSpec[] {
  const roomy = [
    line('Eyebrow', 0, 659, 360, 18, ACCENT, 'V O R I   P E L M A'),
    line('Subtitle', 0, 558, 620, 22, MUTED, subtitle || '你一块，我一块，一起往上叠'),
    line('ControlsHint', 0, -660, 660, 23, MUTED, '两位玩家轮流点击自己的按钮'),
    line('RulesHint', 0, -699, 660, 19, MUTED, '对得越准，保留越多；连续精准可加分'),
  ];
  // The compact layout still gets the roomy lines, but inactive.
  return [
    line('Title', 0, 609, 480, compact ? 32 : 39, TEXT, title || 'Zentaplo'),
    line('Score', 0, 316, 500, compact ? 52 : 72, TEXT, '0'),
    line('Metrics', 0, 257, 650, 22, MUTED),
    line('Turn', 0, 188, 650, 27, TEXT),
    line('HostMessage', 0, 142, 670, 21, ACCENT),
    ...roomy.map((spec) => ({ ...spec, active: !compact })),
  ];
}

/** In the compact layout: distances below the top edge, by name without the player's number. */
const FROM_TOP: Record<string, number> = {
  Title: 35,
  Exit: 35,
  Sound: 35,
  Player: 133,
  PlayerName: 120,
  Avatar: 120,
  AvatarText: 120,
  PlayerHint: 158,
  Score: 245,
  Metrics: 293,
  Turn: 336,
  HostMessage: 373,
  PlacementFeedback: 412,
};

/** Where the compact layout puts a node, if it has a fixed place there. `top` is half the stage's height. */
export function compactY(name: string, top: number): number | undefined {
  // One digit at most is cut off: PlayerHint0 becomes PlayerHint.
  const kind = name.replace(/\d$/, '');
  // Drop buttons are measured from the lower edge: with top at 720 they lie at -642.
  if (kind === 'Place') return 78 - top;
  // With top at 720, Score lies at 475; a name outside the table gives undefined.
  const distance = FROM_TOP[kind];
  return distance === undefined ? undefined : top - distance;
}
