/*
 * Builds a column of text samples, from wrapped and fitted labels to rich text and an edit box.
 * The samples are kept in a record, whose keys become node names at the end. The browser test
 * finds nodes by these names, so a renamed key must be renamed there too. Samples in a box get
 * their visible ground from a shared helper and add only their position.
 */
import { quarters } from '#apps/playground/painted';
import { readMarkup } from '#engine/text/markup';
import type { NodeSpec } from '#engine/view/build';

const color = '#63300a';
/**
 * Goes in as plain text, not through `readMarkup`, so the ampersand and the tags are characters to
 * be shown.
 */
const shopName = '小明和他的家族小店 & <b>Garden</b>';

/** A label in a box that can be seen, to show how it keeps to it. */
function boxed(label: NodeSpec['label'], size: readonly [number, number]): Omit<NodeSpec, 'name'> {
  // The box and its label share one size, so text that leaves the label is seen to leave the box.
  return {
    size,
    graphics: (pen) => pen.box(10).fill('#fff8ea'),
    children: [{ name: 'Label', size, label }],
  };
}

/** Wrapped, Arabic, cut off, shrunk, with outline and shadow, in several looks, and typed by the player. */
export default function labels(): NodeSpec {
  // One object serves as two of the runs below, so a change to it shows in both places.
  const picture = { picture: quarters(), width: 36, height: 36 };
  const samples: Record<string, Omit<NodeSpec, 'name'>> = {
    Wrapped: {
      y: 240,
      ...boxed(
        {
          text: '欢迎来到我的花园！今天的玫瑰（红色）开得特别好，“浇水”之后可以收获 12 朵，送给 Alice 和小明吧😀',
          overflow: 'grow',
          align: 'left',
          color,
        },
        [400, 120],
      ),
    },
    Arabic: { y: 150, label: { text: 'مرحبا بكم في الحديقة! لديك 3 ورود.', fontSize: 30, color } },
    Clamped: { x: -170, y: 90, ...boxed({ text: shopName, overflow: 'clamp', color }, [300, 48]) },
    Shrunk: { x: 170, y: 90, ...boxed({ text: shopName, overflow: 'shrink', color }, [300, 48]) },
    Outlined: {
      x: -170,
      y: 10,
      label: {
        text: '家族餐厅 🌹',
        fontSize: 48,
        bold: true,
        outline: { color: '#a04f0b', width: 4 },
        shadow: { color: '#00000070', x: 0, y: -5, blur: 4 },
      },
    },
    Gradient: {
      x: 170,
      y: 10,
      label: {
        text: '金币 +888',
        fontSize: 48,
        bold: true,
        gradient: ['#fff7c0', '#ffb300', '#ff7a00'],
        outline: { color: '#7a3b00', width: 3 },
      },
    },
    Rich: {
      y: -100,
      richText: {
        maxWidth: 500,
        fontSize: 26,
        color,
        runs: [
          ...readMarkup('给<color=#ff488a>【<b>小明的家</b>】</color>的人送出'),
          picture,
          ...readMarkup('<size=40>三朵</size>玫瑰，<u>点击查看</u>，<i>谢谢 thank you</i>，'),
          { text: '原价 30', strike: true, size: 20 },
          picture,
        ],
      },
    },
    Field: {
      y: -220,
      size: [400, 60],
      graphics: (pen) => pen.box(30).fill('#ffffff').stroke('#d9a566', 3),
      children: [
        { name: 'Input', size: [350, 50], editBox: { placeholder: '说点什么…', color, returnKey: 'send' } },
      ],
    },
  };
  // The type of the samples leaves out `name`, so spreading a sample can't replace the name taken
  // from its key.
  return {
    name: 'Labels',
    size: [720, 640],
    children: Object.entries(samples).map(([name, sample]) => ({ name, ...sample })),
  };
}
