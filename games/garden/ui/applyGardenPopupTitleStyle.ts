import type { Label } from '#engine/view/Label';

/** Gives the title of a full-screen page the look that all of them share, and this text if one is passed. */
export function applyGardenPopupTitleStyle(label: Label | null | undefined, text = label?.text): void {
  label?.set({
    text,
    fontSize: 48,
    lineHeight: 56,
    bold: true,
    color: '#a04f0b',
    outline: { color: '#ffffff', width: 2 },
    align: 'center',
    valign: 'middle',
  });
}
