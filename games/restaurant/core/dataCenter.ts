import { App } from '#framework/core/App';
import type { DataCenterOf } from '#framework/core/DataCenter';
import type { models } from '#games/restaurant/models';

/** The running game's models. It stands apart from their table, so that one model can read another without a cycle. */
export const dataCenter = () => App.instance.dataCenter as DataCenterOf<typeof models>;
