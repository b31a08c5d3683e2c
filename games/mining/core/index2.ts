/**
 * The package entry, for code that embeds the mirrors, with the field's rules. The game's own files import each other
 * directly.
 */

export * from '#games/mining/match/MiningMath';
export { SWING_ANCHORS } from './MiningHookMotion';
export { isEmptyMiningState, MiningRemoteSession } from './MiningRemoteSession';
export { wireIntKey as mineWireIntKey, wireNs as mineWireNs } from './WireOrder';
