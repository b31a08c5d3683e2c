import { eachProgram } from '#framework/core/program';

let seq: number;
eachProgram(() => {
  seq = 0;
});

/** The next number for an id that the game makes up, of an input request or of a chat line. The first is 1. */
export const nextBridgeSeq = (): number => ++seq;
