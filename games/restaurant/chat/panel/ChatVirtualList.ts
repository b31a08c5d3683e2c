import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { MeasuredList } from '#engine/view/MeasuredList';
import { prefabs as bugHelpPrefabs } from '#games/restaurant/chat/bugHelp/ChatBugHelpCell.prefab';
import { ChatCellMetrics } from '#games/restaurant/chat/ChatCellMetrics';
import { type ChatMessage, ChatMessageType } from '#games/restaurant/chat/ChatMessage';
import { ChatCellBase } from '#games/restaurant/chat/cells/ChatCellBase';
import { prefabs } from '#games/restaurant/chat/cells/cells.prefab';
import { RestaurantPrefabPaths as paths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { estimateHeight } from './estimateHeight';

const CELLS: Record<ChatMessageType, NodeSpec | undefined> = {
  [ChatMessageType.Text]: prefabs[paths.chatTextCell],
  [ChatMessageType.Quote]: prefabs[paths.chatTextCell],
  [ChatMessageType.Image]: prefabs[paths.chatImageCell],
  [ChatMessageType.Notice]: prefabs[paths.chatNoticeCell],
  [ChatMessageType.Gift]: prefabs[paths.chatGiftCell],
  [ChatMessageType.BugHelp]: bugHelpPrefabs[paths.chatBugHelpCell],
};
const BLANK: NodeSpec = { name: 'Blank', anchor: [0, 1] };

/** The chat's lines as a list with a cell for each kind. A line of any other kind stays blank. */
export class ChatVirtualList extends MeasuredList<ChatMessage> {
  override gap = ChatCellMetrics.gap;
  override padding = [16, 16] as const;
  override buffer = 3;
  override poolSize = 12;
  override followWithin = 80;
  override restsOn = 'bottom' as const;

  override onLoad(): void {
    super.onLoad();
    this.bind({
      keyOf: ({ id }) => id,
      kindOf: ({ type }) => type,
      estimate: estimateHeight,
      make: ({ type }) => build(CELLS[type] ?? BLANK),
      show: (node, line) => this._show(node, line),
      hide: (node) => node.getComponent(ChatCellBase)?.unBind(),
    });
  }

  private _show(node: Node, line: ChatMessage): number {
    const cell = node.getComponent(ChatCellBase);
    if (!cell) return estimateHeight(line);
    // The list centres its cells, so on a wide screen they must grow to begin at the left edge.
    node.width = Math.max(ChatCellMetrics.width, this.node.width - 2 * ChatCellMetrics.paddingX);
    cell.onHeightChanged = () => this.refresh(line.id);
    cell.bind(line);
    return cell.measureHeight();
  }
}
