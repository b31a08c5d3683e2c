import type { ResourceId } from './GardenTaskModel';

/** What the dialog of resource tasks shows, and which tasks it lists. */
export interface ResourceTaskDialogOpenData {
  /** "flower_coin", "fragment", "prop", "flower" or "red_packet"; "prop" where nothing is said. */
  resourceType?: string;
  /** Lists only the tasks for one kind of fragment or prop. */
  id?: ResourceId;
  resourceName?: string;
  ownedCount?: number;
  /** The name of a picture under "daduzaru/warehouse/", for when the address gives none. */
  iconResource?: string;
  iconUrl?: string;
  description?: string;
}
