/** The package entry, for code that embeds the stacking game. The game's own files import each other directly. */

export { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
export { LocalStackSession } from './LocalStackSession';
export { DEFAULT_STACK_CONFIG, StackEngine } from './StackEngine';
export { intersectStackBlock, sampleStackMotion } from './StackMath';
export { StackGame } from './view/game/StackGame';
export { calculateStackLayout } from './view/game/StackLayout';
export { getStackViewport } from './view/game/StackViewport';
