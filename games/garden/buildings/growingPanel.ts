import type { NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { column } from '#framework/ui/kit/Layout';
import { type Look, ribbon, type ToneName, words } from '#framework/ui/kit/specs';
import { BROWN } from './looks';

/**
 * The wooden window around rows of which any may be hidden or grow: it is as high as they are. `title` stands on the
 * ribbon, in place of its "TitleLabel".
 */
export function growingPanel(tone: ToneName, rows: readonly NodeSpec[], title?: NodeSpec): NodeSpec {
  const banner = ribbon('', tone, { y: -4 });
  const top: NodeSpec = {
    name: 'Top',
    size: [704, 0],
    children: [
      title ? { ...banner, children: [{ ...title, y: 14 }] } : banner,
      { name: 'CloseButton', x: 338, y: -14, sprite: 'common/close', button: true },
    ],
  };
  const body = column('Body', rows, { gap: 20, padding: [0, 68] });
  return column('Content', [top, body], { sprite: 'common/window', blocksTouch: true });
}

/** A paragraph that is as high as its lines. */
export const paragraph = (name: string, fontSize: number, align: Look['align'] = 'center'): NodeSpec =>
  words(name, [0, 0, 576, 0], fontSize, {
    color: BROWN,
    overflow: 'grow',
    lineHeight: fontSize * 1.45,
    align,
  });

/** The paragraph "ContentLabel", which scrolls where it is higher than this. */
export const scrollingText = (
  name: string,
  height: number,
  fontSize: number,
  align?: Look['align'],
): NodeSpec => ({
  name,
  size: [576, height],
  mask: { radius: 0 },
  with: [ScrollView],
  children: [column('Content', [paragraph('ContentLabel', fontSize, align)], { anchor: [0.5, 1] })],
});

/** A strip with a short hint. */
export const tipStrip = (name: string, labelName: string): NodeSpec => ({
  name,
  size: [576, 56],
  graphics: (pen) => pen.box(28).fill('#ffe9b0'),
  children: [words(labelName, [0, 0, 536, 44], 27, { color: '#ad4a1d', bold: true })],
});
