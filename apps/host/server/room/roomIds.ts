/** The voice rooms. A family's restaurant has the id of the family. */
export const ROOM_IDS = {
  restaurant: 1187,
  mining: 1188,
  fishing: 1189,
  rivalRestaurant: 1190,
  otherMining: 1191,
};
