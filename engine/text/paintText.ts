import type { TextBlock, TextPiece } from './TextBlock';

/** Texts with the same key look the same and can share a texture. */
export function textKey(block: TextBlock): string {
  return JSON.stringify(block);
}

/**
 * Paints a text with so many pixels per design unit. The canvas must be clear and hold the block with its
 * `margin` on every side.
 */
export function paintText(context: CanvasRenderingContext2D, block: TextBlock, resolution: number): void {
  const { outline, shadow, margin } = block;
  context.save();
  context.setTransform(resolution, 0, 0, resolution, margin * resolution, margin * resolution);
  context.textAlign = 'left';
  context.textBaseline = 'alphabetic';
  context.lineJoin = 'round';
  if (shadow) {
    // Canvas shadows know nothing of the transform.
    context.shadowColor = shadow.color;
    context.shadowOffsetX = shadow.x * resolution;
    context.shadowOffsetY = -shadow.y * resolution;
    context.shadowBlur = shadow.blur * resolution;
  }
  if (outline) {
    context.strokeStyle = outline.color;
    context.lineWidth = outline.width * 2;
    for (const piece of block.pieces) {
      useFont(context, piece);
      context.strokeText(piece.text, piece.x, piece.baseline);
    }
    // The outline has thrown the shadow already.
    context.shadowColor = 'transparent';
  }
  for (const piece of block.pieces) {
    useFont(context, piece);
    context.fillStyle = block.gradient ? gradientOf(context, piece, block.gradient) : piece.color;
    context.fillText(piece.text, piece.x, piece.baseline);
    const thickness = piece.fontSize / 14;
    if (piece.underline)
      context.fillRect(piece.x, piece.baseline + piece.fontSize * 0.1, piece.width, thickness);
    if (piece.strike)
      context.fillRect(piece.x, piece.baseline - piece.fontSize * 0.36, piece.width, thickness);
  }
  context.restore();
}

function useFont(context: CanvasRenderingContext2D, piece: TextPiece): void {
  context.font = piece.font;
  context.direction = piece.rightToLeft ? 'rtl' : 'ltr';
}

function gradientOf(context: CanvasRenderingContext2D, piece: TextPiece, colors: readonly string[]) {
  const top = piece.baseline - piece.fontSize * 0.85;
  const gradient = context.createLinearGradient(0, top, 0, top + piece.fontSize);
  for (const [i, color] of colors.entries()) gradient.addColorStop(i / Math.max(1, colors.length - 1), color);
  return gradient;
}
