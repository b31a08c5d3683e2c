import { LayoutModel } from '#framework/room/layout/LayoutModel';
import { ChatModel } from '#games/restaurant/chat/ChatModel';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { CookEventModel } from '#games/restaurant/session/cooking/CookEventModel';
import { CookSeatRoomModel } from '#games/restaurant/session/cooking/CookSeatRoomModel';
import { RestaurantModel } from '#games/restaurant/session/RestaurantModel';

export const models = {
  restaurant: RestaurantModel,
  layout: LayoutModel,
  chat: ChatModel,
  mic: MicModel,
  cookEvent: CookEventModel,
  cookSeatRoom: CookSeatRoomModel,
};

export { dataCenter } from '#games/restaurant/core/dataCenter';
