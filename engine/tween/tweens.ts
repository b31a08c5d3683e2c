interface Running {
  readonly target: object;
  advance(seconds: number): boolean;
  stop(): void;
}

/** The running tweens, in the order in which they were started. */
export const tweens = new Set<Running>();

export function stopTweens(target: object): void {
  for (const tween of [...tweens]) if (tween.target === target) tween.stop();
}
