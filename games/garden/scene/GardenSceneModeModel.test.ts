import { expect, test } from 'vitest';
import { type GardenHomeData, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenSceneModeEvents, GardenSceneModeModel } from './GardenSceneModeModel';

const garden = (remainingHarvest?: number) =>
  ({ plots: [{ status: GardenPlotStatus.CanHarvest, remainingHarvest }] }) as unknown as GardenHomeData;
const friend = (userId: string) => ({ userId, memberInfoId: '', avatar: '', gardenName: '', level: 1 });

test('only another garden is announced, but coming home always is', () => {
  const model = new GardenSceneModeModel();
  const heard: string[] = [];
  model.on(GardenSceneModeEvents.ModeChanged, ({ mode, hostUserId }) => heard.push(`${mode} ${hostUserId}`));
  model.enterOwnerMode(garden());
  model.enterOwnerMode(garden(), { emitModeChanged: false });
  model.enterVisitorMode(garden(), friend('7'));
  model.setVisitorDailyQuotaLeft(0);
  model.enterVisitorMode(garden(), friend('?'));
  expect(model.visitorDailyQuotaLeft).toBeNull();
  model.enterOwnerMode(garden(), { emitModeChanged: false });
  expect(heard).toEqual(['owner null', 'visitor 7', 'visitor null', 'owner null']);
});

test('a visitor may pluck while there is something left for them', () => {
  const model = new GardenSceneModeModel();
  model.enterOwnerMode(garden(2));
  expect([model.can('canStealFromLand'), model.can('canBuild')]).toEqual([false, true]);
  model.enterVisitorMode(garden(), friend('7'));
  expect(model.can('canStealFromLand')).toBe(false);
  model.enterVisitorMode(garden(2), friend('7'));
  expect([model.can('canStealFromLand'), model.can('canBuild')]).toEqual([true, false]);
  model.setVisitorDailyQuotaLeft(0);
  expect(model.can('canStealFromLand')).toBe(false);
  model.setVisitorDailyQuotaLeft(3);
  model.setVisitorHostCanSteal(false);
  expect(model.can('canStealFromLand')).toBe(false);
});
