import { App } from '#framework/core/App';
import type { DataCenterOf } from '#framework/core/DataCenter';
import { LayoutModel } from '#framework/ui/room/LayoutModel';

export const models = { layout: LayoutModel };

/** The running game's models. */
export const dataCenter = () => App.instance.dataCenter as DataCenterOf<typeof models>;
