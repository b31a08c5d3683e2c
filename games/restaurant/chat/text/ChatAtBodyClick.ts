import { Component } from '#engine/scene/Component';
import { parseAtClickParam } from '#games/restaurant/chat/ChatMention';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';

/** On a rich text: a tap on a mention opens the member's profile. */
export class ChatAtBodyClick extends Component {
  override onLoad(): void {
    this.onTextTap('onAtNameClick', (param) => {
      const member = parseAtClickParam(param);
      if (member?.memberId) RestaurantBridge.openMemberProfile(member);
    });
  }

  /** Tappable runs are named "handler:parameter". */
  protected onTextTap(handler: string, work: (param: string) => void): void {
    this.listen(this.node, 'text-tap', (name) => {
      if (name.startsWith(`${handler}:`)) work(name.slice(handler.length + 1));
    });
  }
}
