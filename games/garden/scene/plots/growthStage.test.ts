import { expect, test } from 'vitest';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { growthStage, secondsToSecondStage } from './growthStage';

const { Planted, CanHarvest } = GardenPlotStatus;

test.each([
  ['just planted', Planted, 1000, 1100, 1000, 1, 50],
  ['right before its half', Planted, 1000, 1101, 1050, 1, 0.5],
  ['at its half', Planted, 1000, 1100, 1050, 2, 0],
  ['ripe by the clock, but not yet by the rules', Planted, 1000, 1100, 1101, 3, 0],
  ['ripe', CanHarvest, 1000, 1100, 1010, 3, 0],
  ['planted at an unknown time', Planted, undefined, 1100, 1050, 1, 0],
  ['without a time to ripen', Planted, 1000, 1000, 1050, 1, 0],
])('a plot %s', (_, status, plantedAt, matureAt, now, stage, seconds) => {
  const plot = { status, plantedAt, matureAt } as GardenPlot;
  expect([growthStage(plot, now), secondsToSecondStage(plot, now)]).toEqual([stage, seconds]);
});
