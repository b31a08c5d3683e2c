/*
 * Names the model classes of this game and gives typed access to their instances. The accessor
 * reads App.instance on each call, so don't call it before the app is there.
 */
import { App } from '#framework/core/App';
import type { DataCenterOf } from '#framework/core/DataCenter';
import { LayoutModel } from '#framework/room/layout/LayoutModel';
import { MiningChatModel } from '#games/mining/room/chat/model/MiningChatModel';
import { MicModel } from '#games/mining/room/mic/MicModel';
import { MiningModel } from '#games/mining/session/model/MiningModel';

export const models = { mining: MiningModel, mic: MicModel, chat: MiningChatModel, layout: LayoutModel };

/** The running game's models. */
export const dataCenter = () => App.instance.dataCenter as DataCenterOf<typeof models>;
