import { AlphaFilter } from 'pixi.js';
import type { Material } from './capture';

/** A material for tests: it halves the opacity. */
export const halfClear = (): Material => new AlphaFilter({ alpha: 0.5 });
