import { BaseModel } from '#framework/core/BaseModel';
import { ButlerEntryStatus } from './ButlerTypes';

type Events = { 'butler:updated': [info: ButlerModel['info']] };

/** The owner's butler. Nobody loads it yet. */
export class ButlerModel extends BaseModel<Events> {
  readonly info: { unlocked: boolean; level: number } | null = null;
  readonly hosting: boolean = false;
  readonly quotaRemain: number = 0;
  readonly entryStatus: ButlerEntryStatus = ButlerEntryStatus.Hidden;
}
