/** The popups that plots open, for whoever wants them as a group. So far nobody does. */
export { GardenPlantDetailPopup } from './GardenPlantDetailPopup';
export { GardenPlantFlowerSelectPopup } from './GardenPlantFlowerSelectPopup';
export { GardenPlantRecommendPopup } from './GardenPlantRecommendPopup';
