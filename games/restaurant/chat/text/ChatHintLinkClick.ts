import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { ChatAtBodyClick } from './ChatAtBodyClick';

/** On a notice's text: besides its mentions, its links can be tapped. */
export class ChatHintLinkClick extends ChatAtBodyClick {
  override onLoad(): void {
    super.onLoad();
    this.onTextTap('onHintLinkClick', RestaurantBridge.navigate);
  }
}
