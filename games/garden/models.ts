import { App } from '#framework/core/App';
import type { DataCenterOf } from '#framework/core/DataCenter';
import { GardenModel } from '#games/garden/data/model/GardenModel';
import { strategyModels } from '#games/garden/legacy/strategyModels';
import { GardenSceneModeModel } from '#games/garden/scene/GardenSceneModeModel';
import { ButlerModel } from '#games/garden/social/butler/ButlerModel';
import { SignMicModel } from '#games/garden/social/signIn/SignMicModel';
import { GardenTaskModel } from '#games/garden/tasks/GardenTaskModel';

export const models = {
  ...strategyModels,
  garden: GardenModel,
  gardenTask: GardenTaskModel,
  gardenSceneMode: GardenSceneModeModel,
  butler: ButlerModel,
  signMic: SignMicModel,
};

/** The running game's models. */
export const dataCenter = () => App.instance.dataCenter as DataCenterOf<typeof models>;
