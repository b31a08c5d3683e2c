import { type Object3D, Vector3 } from 'three';

export const WATER_CENTER_Y = -527;
const TILT = Math.PI / 18;
const UP = new Vector3(0, 1, 0);

/** The water's surface. It rises towards the viewer, which shows more of it than a level one would. */
export class WaterPlane {
  readonly center = new Vector3(0, WATER_CENTER_Y, -566);
  readonly normal = new Vector3(0, Math.cos(TILT), -Math.sin(TILT));

  yAt(x: number, z: number): number {
    const { center, normal } = this;
    return center.y - (normal.x * (x - center.x) + normal.z * (z - center.z)) / normal.y;
  }

  /** Lays a level model into the surface. */
  place<O extends Object3D>(model: O): O {
    model.position.copy(this.center);
    model.quaternion.setFromUnitVectors(UP, this.normal);
    return model;
  }
}
