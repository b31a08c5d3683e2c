/** The popups that plots open, for whoever wants them as a group. */
export { GardenPlantDetailPopup } from '#games/garden/flowers/GardenPlantDetailPopup';
export { GardenPlantFlowerSelectPopup } from '#games/garden/flowers/GardenPlantFlowerSelectPopup';
export { GardenPlantRecommendPopup } from '#games/garden/flowers/GardenPlantRecommendPopup';
