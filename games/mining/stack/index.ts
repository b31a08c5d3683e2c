export { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
export { LocalStackSession } from './LocalStackSession';
export { DEFAULT_STACK_CONFIG, StackEngine } from './StackEngine';
export { intersectStackBlock, sampleStackMotion } from './StackMath';
