import { Game } from '#engine/scene/Game';
import { build, component } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { GFM } from '#framework/core/GFM';
import { LangLabel } from '#framework/core/legacy/lang/LangLabel';
import { legacyServices } from '#framework/core/legacy/legacyServices';

/** Shows "ill" in letters 40 high, in the font that the game brings along for its language; tells how wide it is. */
export async function showInOwnFont(): Promise<number> {
  GFM.reset({ legacyServices });
  const words = build({
    name: 'Words',
    x: 360,
    y: 800,
    label: { text: 'ill', fontSize: 40, font: 'Own', color: '#00ff00' },
    with: [component(LangLabel, { bmfontUrl: 'lang/{lang}/font/font_{lang}.ttf' })],
  });
  Game.running.showScene(words);
  const { font } = words.ensure(Label);
  while (words.ensure(Label).font === font) await new Promise(requestAnimationFrame);
  return words.width;
}
