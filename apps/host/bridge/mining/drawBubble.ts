export const BUBBLE_TEXT_COLOUR = '#7A4A2A';

const RIM = 3;
const CORNER = 14;

/** A golden chat bubble of this size as a PNG's data URL; none without a page to draw on. */
export function drawBubble(width: number, height: number): string | undefined {
  if (typeof document === 'undefined') return undefined;
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const pen = canvas.getContext('2d');
  if (!pen) return undefined;
  const fill = pen.createLinearGradient(0, 0, 0, height);
  fill.addColorStop(0, '#fff6df');
  fill.addColorStop(1, '#ffe08f');
  Object.assign(pen, { fillStyle: fill, strokeStyle: '#ffb52e', lineWidth: RIM });
  pen.roundRect(RIM / 2, RIM / 2, width - RIM, height - RIM, CORNER);
  pen.fill();
  pen.stroke();
  return canvas.toDataURL();
}
