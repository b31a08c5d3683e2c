/** The garden's sounds, for `App.instance.audioManager`. */
export const AudioID = { SFX_BuildingBuild: 'sfx/garden_building_build' } as const;
