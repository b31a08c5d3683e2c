import type { NodeSpec } from '#engine/view/build';
import { button, ink, panel, type ToneName, toneInk } from '#framework/ui/kit/specs';

/** The parts that popups are put together from. */
export default (): NodeSpec => ({
  name: 'Windows',
  size: [720, 1240],
  children: [
    panel(600, 900, '花币商店', [
      ...(Object.keys(toneInk) as ToneName[]).map((tone, i) =>
        button(`Btn_${tone}`, '立即领取', {
          tone,
          x: -135 + 270 * (i % 2),
          y: 260 - 120 * Math.floor(i / 2),
        }),
      ),
      button('BtnBuy', '120', { tone: 'gold', size: [200, 72], icon: 'common/coin', y: -120 }),
      {
        name: 'Text',
        y: -240,
        size: [500, 100],
        label: {
          text: '购买成功后，碎片会放进你的仓库，集齐后即可合成花种。',
          color: ink.text,
          overflow: 'grow',
        },
      },
    ]),
  ],
});
