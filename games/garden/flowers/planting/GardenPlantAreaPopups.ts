/** The popups that plots open, for whoever wants them as a group. */
export { GardenPlantDetailPopup } from './GardenPlantDetailPopup';
export { GardenPlantFlowerSelectPopup } from './GardenPlantFlowerSelectPopup';
export { GardenPlantRecommendPopup } from './GardenPlantRecommendPopup';
