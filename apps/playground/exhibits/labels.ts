import type { NodeSpec } from '#engine/view/build';

export default function labels(): NodeSpec {
  return {
    name: 'Labels',
    size: [720, 120],
    graphics: (pen) => pen.box().fill('#5b3a29'),
    children: [
      { name: 'Plain', x: -200, size: [260, 40], label: '花园 Garden 12,480' },
      {
        name: 'Outlined',
        x: 100,
        size: [200, 60],
        label: { text: '开始', fontSize: 44, bold: true, outline: { color: '#a63c1e', width: 4 } },
      },
    ],
  };
}
