import { Euler, MathUtils, type Quaternion } from 'three';

const { degToRad } = MathUtils;
const angles = new Euler();

/** Sets a rotation by degrees: about x first, then z, then y. */
export const setTurn = (rotation: Quaternion, x: number, y: number, z: number): Quaternion =>
  rotation.setFromEuler(angles.set(degToRad(x), degToRad(y), degToRad(z), 'YZX'));

/** A sine wave of so many swings a second. */
export const wave = (hz: number, seconds: number, phase = 0): number =>
  Math.sin(2 * Math.PI * hz * seconds + phase);

/** The value after a step towards the target, which it never passes. */
export const towards = (value: number, target: number, step: number): number =>
  value + MathUtils.clamp(target - value, -step, step);
