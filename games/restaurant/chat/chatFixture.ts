import type { Node } from '#engine/scene/Node';
import { findShown, textsIn } from '#engine/testing/shown';
import { ScrollView } from '#engine/view/ScrollView';
import type { Fields } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { startShell } from '#games/restaurant/shell/shellFixture';
import { AYOU } from '#games/restaurant/testing/madeUpRoom';
import { ChatPanelView } from './panel/ChatPanelView';
import { ChatImagePreviewPopup } from './preview/ChatImagePreviewPopup';

/** A text of 阿柚, as the server sends it. */
export const said = (id: number, more: Fields = {}): Fields => ({
  id,
  member: AYOU,
  content: `第${id}句`,
  ...more,
});

/** For tests: the shell of a made-up room, with ways to feed its chat and to read it. */
export async function startChat(answers: Parameters<typeof startShell>[0] = {}) {
  const room = await startShell(answers, { screens: { ChatImagePreviewPopup } });
  const panel = componentIn(room.shell.node, 'ChatPanel', ChatPanelView);
  const list = panel.virtualList;
  const cell = (id: number | string) => list.cellOf(String(id))!;
  return {
    ...room,
    panel,
    list,
    scroll: list.node.ensure(ScrollView),
    cell,
    readLine: (id: number | string) => textsIn(cell(id)),
    partOf: (id: number | string, name: string) => findShown(cell(id), name)!,
    say: (chatMsg: Fields) => room.roomPush('CHAT_MESSAGES', { chatMsg }),
    history: (msgs: Fields[], more: Fields = {}) =>
      room.hostSays('qz_restaurant_chat_history', { msgs, ...more }),
    /** A long press on the middle of a node. */
    async hold(node: Node) {
      const { x, y, width, height } = node.worldBounds();
      const at = { x: x + width / 2, y: y + height / 2 };
      await room.game.drag(at, at, 0.6);
    },
  };
}

export type ChatFixture = Awaited<ReturnType<typeof startChat>>;
