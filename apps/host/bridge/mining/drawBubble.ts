export const BUBBLE_TEXT_COLOUR = '#FFF6DF';

const RIM = 3;
const CORNER = 14;

/** A gold-rimmed chat bubble as a PNG's data URL; none without a page. It is dark, since mentions are yellow. */
export function drawBubble(width: number, height: number): string | undefined {
  if (typeof document === 'undefined') return undefined;
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const pen = canvas.getContext('2d');
  if (!pen) return undefined;
  const fill = pen.createLinearGradient(0, 0, 0, height);
  fill.addColorStop(0, '#8a4a22');
  fill.addColorStop(1, '#5e2c18');
  Object.assign(pen, { fillStyle: fill, strokeStyle: '#ffb52e', lineWidth: RIM });
  pen.roundRect(RIM / 2, RIM / 2, width - RIM, height - RIM, CORNER);
  pen.fill();
  pen.stroke();
  return canvas.toDataURL();
}
