/*
 * Builds the pond's scene from a camera, a water plane and named pivots, then fills it with the
 * models that have come. The pivots exist as soon as the stage is constructed, before load() has
 * run. load() fetches the parts side by side, gives them their look and drawing order, and hangs
 * rod, reel, bobber and splash on their pivots. A part that comes back null is skipped.
 */
import {
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PerspectiveCamera,
  PlaneGeometry,
  Scene,
} from 'three';
import { WaterPlane } from '#games/fishing/pond/water/WaterPlane';
import { loadPart } from './loadModel';
import { dress, flat, materialsIn, paint } from './materials';
import { applyFishingSceneLayers, SCENE_LAYER } from './sceneLayers';
import { setTurn } from './space';

/** Where the line meets the water. */
export const CAST_SPOT = { x: 80, z: 2100 } as const;

/**
 * Results come back in the order of the names, so the two lists must be changed together.
 */
const loadModels = async () => {
  const names = ['background', 'plants', 'ship', 'rod', 'reel', 'bobber', 'splash'];
  const [background, plants, ship, rod, reel, bobber, splash] = await Promise.all(names.map(loadPart));
  return { background, plants, ship, rod, reel, bobber, splash };
};

/** The pond's 3D scene with the places that its presenters move. It needs no WebGL. A model that is missing is left out. */
export class PondStage {
  /**
   * Has to come before the fields that call add(), which hangs their objects on it. The water in
   * turn comes before the pivots, whose height depends on it.
   */
  readonly scene = Object.assign(new Scene(), { name: 'FishingRoom' });
  readonly water = new WaterPlane();
  readonly camera = this.add('Main Camera', new PerspectiveCamera(90, 720 / 1600, 100, 12_000));
  readonly rodPivot = this.add('RodPivot', new Group());
  readonly fishPivot = this._onWater('FishPivot', 60, 80);
  readonly bobberPivot = this._onWater('BobberPivot', CAST_SPOT.x, 27);
  readonly splashPivot = this._onWater('CastWaterFx', CAST_SPOT.x, 17);
  readonly school = this.add('FishSchool', new Group());
  rod: Object3D | null = null;
  /** Beside the rod, not below it, or the rod's skin would land on it too. */
  reel: Object3D | null = null;

  constructor() {
    this.camera.position.set(0, 1600, 3300);
    setTurn(this.camera.quaternion, -40, 0, 0);
    setTurn(this.splashPivot.quaternion, -24, 0, 0);
    this.splashPivot.scale.setScalar(70);
    this.fishPivot.visible = false;
    // It ends before the boat, whose floor lies below the surface.
    const sheet = new PlaneGeometry(6400, 3046).rotateX(-Math.PI / 2).translate(0, 0, 1590);
    // Writes depth but no colour, so it hides what is drawn later and lies beneath it. It is
    // transparent because three sorts opaque objects apart, and its render order has to count
    // among the pond's other materials.
    const waterline = new Mesh(sheet, new MeshBasicMaterial({ colorWrite: false, transparent: true }));
    this.water.place(this.add('waterline', waterline)).renderOrder = SCENE_LAYER.waterline;
  }

  add<O extends Object3D>(name: string, object: O, parent: Object3D = this.scene): O {
    object.name = name;
    parent.add(object);
    return object;
  }

  /** Brings all models but the water and the fish. Scenery and rod stand where their files put them. */
  async load(): Promise<void> {
    const { background, plants, ship, rod, reel, bobber, splash } = await loadModels();
    if (background) this.add('background', paint(background, SCENE_LAYER.background, flat));
    if (plants) this._addPlants(plants);
    if (ship) this.add('ship', dress(ship, SCENE_LAYER.ship, { outline: 2.5, gloss: 0.25 }));
    if (rod) this._addRod(rod);
    if (rod && reel)
      this.reel = this.add(
        'FishingRodReel',
        dress(reel, SCENE_LAYER.reelCrank, { outline: 2 }),
        this.rodPivot,
      );
    if (bobber)
      this.add(
        'FishingBobber3D',
        dress(bobber, SCENE_LAYER.bobber, { outline: 2 }),
        this.bobberPivot,
      ).scale.setScalar(500);
    if (splash) this.splashPivot.add(dress(splash, SCENE_LAYER.splash, { gain: 1.3 }));
    // Comes last because it looks objects up by name. It sets the whole rod to 220 and then its
    // line back to 200.
    applyFishingSceneLayers(this.scene);
  }

  private _addPlants(plants: Object3D): void {
    this.add(
      'plants',
      dress(plants, SCENE_LAYER.plants, { outline: 1.8, gloss: 0.2 }, { shade: SCENE_LAYER.shade }),
    );
    const shade = plants.getObjectByName('shade');
    // Works only after dress(), which puts in the materials that have this uniform.
    for (const { uniforms } of shade ? materialsIn(shade) : []) uniforms.transparencyFactor!.value = 0.3;
  }

  private _addRod(model: Object3D): void {
    dress(model, SCENE_LAYER.rod, { outline: 2 }, { line: SCENE_LAYER.line });
    // add() moves this node out of the loaded root, where the clips are kept, so they are handed
    // over to it first.
    const rod = model.getObjectByName('fishing_rod') ?? model;
    rod.animations = model.animations;
    this.rod = this.add('fishing_rod', rod, this.rodPivot);
  }

  /**
   * The height is taken from the water once, at the spot's z; `above` is added to it.
   */
  private _onWater(name: string, x: number, above: number): Group {
    const pivot = this.add(name, new Group());
    pivot.position.set(x, this.water.yAt(x, CAST_SPOT.z) + above, CAST_SPOT.z);
    return pivot;
  }
}
