import { App } from '#framework/core/App';
import type { DataCenterOf } from '#framework/core/DataCenter';
import { LayoutModel } from '#framework/ui/room/LayoutModel';
import { MicModel } from '#games/mining/room/mic/MicModel';
import { MiningModel } from '#games/mining/session/model/MiningModel';

// WIRE(MiningChatModel): add `chat: MiningChatModel`
export const models = { mining: MiningModel, mic: MicModel, layout: LayoutModel };

/** The running game's models. */
export const dataCenter = () => App.instance.dataCenter as DataCenterOf<typeof models>;
