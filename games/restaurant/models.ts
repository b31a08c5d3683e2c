import { App } from '#framework/core/App';
import type { DataCenterOf } from '#framework/core/DataCenter';
import { LayoutModel } from '#framework/ui/room/LayoutModel';
import { ChatModel } from '#games/restaurant/chat/ChatModel';
import { MicModel } from '#games/restaurant/mic/MicModel';

export const models = { layout: LayoutModel, chat: ChatModel, mic: MicModel };

/** The running game's models. */
export const dataCenter = () => App.instance.dataCenter as DataCenterOf<typeof models>;
