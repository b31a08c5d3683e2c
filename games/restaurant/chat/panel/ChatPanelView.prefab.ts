import { component, type NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { row } from '#framework/ui/kit/Layout';
import { everywhere } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { ChatPanelView } from './ChatPanelView';
import { ChatVirtualList } from './ChatVirtualList';
import { OlderChatPager } from './OlderChatPager';

const art = RestaurantUiPaths.chat;

/** It fills its parent, whose mask also cuts off the list. */
export const chatPanel: NodeSpec = {
  name: 'ChatPanel',
  pin: everywhere,
  with: [ChatPanelView],
  children: [
    {
      name: 'List',
      pin: everywhere,
      with: [component(ScrollView, { elastic: true }), ChatVirtualList, OlderChatPager],
      children: [{ name: 'Content' }],
    },
    row(
      'NewMsgTip',
      [
        { name: 'TipLabel', label: { fontSize: 22, lineHeight: 40, bold: true } },
        { name: 'TipArrow', sprite: art.newMsgArrow },
      ],
      { gap: 6, padding: [20, 6], sprite: art.newMsgTip, pin: { bottom: 18 }, button: 1, active: false },
    ),
  ],
};

export const prefabs: Record<string, NodeSpec> = { [RestaurantPrefabPaths.chatPanel]: chatPanel };
