/*
 * Builds a small chat panel, adds it to the parent and connects its field and button to one shared
 * send step. The return key and the button therefore behave alike: the text is trimmed, handed to
 * the caller, and the panel is destroyed. The node is returned so that the caller can place it, or
 * close it without sending.
 */
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { EditBox } from '#engine/view/EditBox';
import { componentIn } from '#framework/ui/componentIn';
import { words } from '#framework/ui/kit/specs';
import { onTap } from '#framework/ui/onTap';

/**
 * The field's right edge is at width / 2 - 160 and the button's left edge at width / 2 - 125, so
 * the gap is 35 at any width. At 720 that is 200 and 235.
 */
const composerSpec = (width: number): NodeSpec => ({
  name: 'LocalChatComposer',
  size: [width, 220],
  graphics: (pen) => pen.box().fill('#1e2839'),
  blocksTouch: true,
  children: [
    words('Label', [0, 62, width - 48, 54], 26, { text: '本地聊天预览 · 再点输入栏收起', color: '#f0f5ff' }),
    {
      name: 'Input',
      x: -70,
      y: -18,
      size: [width - 180, 94],
      graphics: (pen) => pen.box(14).fill('#f6f8ff'),
      children: [
        {
          name: 'Field',
          size: [width - 220, 94],
          editBox: {
            fontSize: 26,
            color: '#1d2636',
            placeholder: '说点什么…',
            placeholderColor: '#828ca0',
            maxLength: 300,
            returnKey: 'send',
          },
        },
      ],
    },
    {
      name: 'Send',
      x: width / 2 - 70,
      y: -18,
      size: [110, 94],
      graphics: (pen) => pen.box(14).fill('#70f4c0'),
      children: [words('Label', [0, 0, 104, 54], 26, { text: '发送', color: '#111d2d' })],
    },
  ],
});

/** A field for typing one chat line where no host does it. It goes when the line is sent. */
export function createMiningLocalComposer(parent: Node, width: number, onSend: (text: string) => void): Node {
  const composer = parent.addChild(build(composerSpec(width)));
  const field = componentIn(composer, 'Field', EditBox);
  const send = () => {
    const text = field.text.trim();
    // Blank text sends nothing and leaves the panel open.
    if (!text) return;
    onSend(text);
    composer.destroy();
  };
  field.listen(field.node, 'text-return', send);
  onTap(field, composer.child('Send'), send);
  return composer;
}
