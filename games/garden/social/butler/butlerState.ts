import { FetchedState } from '#framework/core/helpers/FetchedState';
import { type Fields, firstOf } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { DaDuzaruAPI, type GardenPath } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { QzGardenErrorCode } from '#games/garden/data/calls/QzGardenErrorCode';
import { dataCenter } from '#games/garden/models';
import { ButlerDataMapper } from './ButlerDataMapper';
import { type ButlerInfo, type ButlerPendingSummary, QUOTA_NOT_GIVEN } from './ButlerTypes';

// What the server says of the butler. The answers to his actions, and pushes about him, are news of both states.

const info = new FetchedState(fetchInfo, (fetched) => dataCenter().butler.updateFromServer(fetched));
const stored = new FetchedState(fetchStored, ({ pending }) =>
  dataCenter().butler.updateFromPush(pending, QUOTA_NOT_GIVEN),
);

eachProgram(() => {
  info.forget();
  stored.forget();
});

export function noteButlerNews(): void {
  info.noteNews();
  stored.noteNews();
}

/** Sends one of his actions. */
export async function butlerPost(path: GardenPath, body: Fields): Promise<unknown> {
  const isOvertaken = info.watch();
  const answer = await gardenPost(path, body);
  // Then what it says of him may be older than what came meanwhile.
  const isReloadDue = isOvertaken();
  noteButlerNews();
  if (isReloadDue) void info.refresh();
  return answer;
}

/** Null when it fails, and then none is held. */
export async function loadButlerInfo(): Promise<ButlerInfo | null> {
  const { butler } = dataCenter();
  // Whoever asks may know of a change that came after a load under way had begun.
  info.noteNews();
  if (!(await info.refresh())) butler.updateFromServer(null);
  return butler.info;
}

/** What the butler harvested while the owner was away; also null if that is nothing. */
export async function loadStoredHarvest(): Promise<ButlerPendingSummary | null> {
  await stored.refresh();
  return stored.taken?.pending ?? null;
}

async function fetchInfo(): Promise<ButlerInfo | null> {
  const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_BUTLER_INFO);
  return ButlerDataMapper.toInfo(await gardenApiCall(request, '管家信息加载失败'));
}

/** A failure counts as nothing stored. */
async function fetchStored(): Promise<{ pending: ButlerPendingSummary | null }> {
  const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_BUTLER_PENDING);
  const isNothing = (code: number) => code === QzGardenErrorCode.Butler5705;
  const data = await gardenApiCall(request, '暂存收益加载失败', isNothing);
  return { pending: ButlerDataMapper.toPendingSummary(firstOf(data, 'pending_summary') ?? data) };
}
