/*
 * Registers the game's model as fishing and types the app's data centre by that same map, with a
 * cast that checks nothing at run time.
 */
import { App } from '#framework/core/App';
import type { DataCenterOf } from '#framework/core/DataCenter';
import { FishingModel } from '#games/fishing/core/FishingModel';

export const models = { fishing: FishingModel };

/** The running game's models. */
export const dataCenter = () => App.instance.dataCenter as DataCenterOf<typeof models>;
