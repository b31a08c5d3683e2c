/** All that the board needs to show a server's round. */

export * from '#games/mining/match/MiningMath';
export { SWING_ANCHORS } from './MiningHookMotion';
export { isEmptyMiningState, MiningRemoteSession } from './MiningRemoteSession';
export { wireIntKey as mineWireIntKey, wireNs as mineWireNs } from './WireOrder';
