import type { TextBlock, TextPiece } from './TextBlock';

/**
 * Paints a text from the pen's origin: first its margin, then the block. The pen is scaled to design units;
 * `resolution` says how many pixels each of them has.
 */
export function paintText(pen: CanvasRenderingContext2D, block: TextBlock, resolution: number): void {
  const { outline, shadow, margin } = block;
  pen.save();
  pen.translate(margin, margin);
  pen.textAlign = 'left';
  pen.textBaseline = 'alphabetic';
  pen.lineJoin = 'round';
  if (shadow) {
    // Shadows don't take part in the pen's scale.
    pen.shadowColor = shadow.color;
    pen.shadowOffsetX = shadow.x * resolution;
    pen.shadowOffsetY = -shadow.y * resolution;
    pen.shadowBlur = shadow.blur * resolution;
  }
  if (outline) {
    pen.strokeStyle = outline.color;
    pen.lineWidth = outline.width * 2;
    for (const piece of block.pieces) {
      useFont(pen, piece);
      pen.strokeText(piece.text, piece.x, piece.baseline);
    }
    // The outline has thrown the shadow already.
    pen.shadowColor = 'transparent';
  }
  for (const piece of block.pieces) {
    useFont(pen, piece);
    pen.fillStyle = block.gradient ? gradientOf(pen, piece, block.gradient) : piece.color;
    pen.fillText(piece.text, piece.x, piece.baseline);
    const thickness = piece.fontSize / 14;
    if (piece.underline) pen.fillRect(piece.x, piece.baseline + piece.fontSize * 0.1, piece.width, thickness);
    if (piece.strike) pen.fillRect(piece.x, piece.baseline - piece.fontSize * 0.36, piece.width, thickness);
  }
  pen.restore();
}

function useFont(pen: CanvasRenderingContext2D, piece: TextPiece): void {
  pen.font = piece.font;
  pen.direction = piece.rightToLeft ? 'rtl' : 'ltr';
}

function gradientOf(pen: CanvasRenderingContext2D, piece: TextPiece, colors: readonly string[]) {
  const top = piece.baseline - piece.fontSize * 0.85;
  const gradient = pen.createLinearGradient(0, top, 0, top + piece.fontSize);
  for (const [i, color] of colors.entries()) gradient.addColorStop(i / Math.max(1, colors.length - 1), color);
  return gradient;
}
