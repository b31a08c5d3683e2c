/**
 * The drawing order. The water writes no depth, so the school, which swims below it, is seen through it. The unseen
 * waterline then cuts off whatever is drawn later, such as the line and the bobber.
 */
export const SCENE_LAYER = {
  background: 0,
  water: 1,
  shade: 5,
  school: 10,
  waterline: 50,
  plants: 60,
  bobber: 100,
  splash: 110,
  line: 200,
  ship: 210,
  reelCrank: 215,
  reelWheel: 216,
  rod: 220,
  hookedFish: 230,
} as const;
