import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { eachProgram } from '#framework/core/program';

type Position = readonly [x: number, y: number];

/** By path, also those that failed: they aren't asked for again. */
let loads: Map<string, Promise<NodeSpec | null>>;
eachProgram(() => {
  loads = new Map();
});

/** Keeps the garden's first frame quick: parts are fetched early, made when they are needed, and each only once. */
export class GardenDeferredPrefabLoader {
  /** The parts of the garden; each node is named like its file. */
  static readonly PATH = {
    PlantArea: 'prefab/daduzaru/map/GardenPlantArea',
    BuildingArea: 'prefab/daduzaru/map/GardenBuildingArea',
    TaskEntry: 'prefab/daduzaru/hud/GardenTaskEntry',
    SignPavilion: 'prefab/daduzaru/map/GardenSignPavilion',
    MicPavilion: 'prefab/daduzaru/map/GardenMicPavilion',
    VisitorOverlay: 'prefab/daduzaru/visitor/GardenVisitorOverlay',
    GuestFriendBar: 'prefab/daduzaru/visitor/GardenGuestFriendBar',
    OneClickPluck: 'prefab/daduzaru/visitor/GardenOneClickPluckButton',
  } as const;

  /** Where they stand in their parent; the others stand as their prefab says. */
  static readonly ROOT_POS: { readonly [Part in keyof typeof GardenDeferredPrefabLoader.PATH]?: Position } = {
    PlantArea: [-11.967, 184.426],
    BuildingArea: [0, 244.775],
    TaskEntry: [-184, -824],
    SignPavilion: [-2.185, 765.019],
    MicPavilion: [333.783, 739.297],
    OneClickPluck: [-9.967, -32.628],
  };

  static get deferredPaths(): string[] {
    return Object.values(GardenDeferredPrefabLoader.PATH);
  }

  /** Those that are fetched first, which is all of them. */
  static get phase1Paths(): string[] {
    return GardenDeferredPrefabLoader.deferredPaths;
  }

  static prefetch(paths: readonly string[]): void {
    for (const path of paths) void GardenDeferredPrefabLoader._load(path);
  }

  /** The parent's child of that name, made if need be; null when there is no parent or no prefab. */
  static async ensure(
    path: string,
    parent: Node | null,
    name: string,
    position?: Position,
  ): Promise<Node | null> {
    if (!parent?.isValid) return null;
    const there = parent.child(name);
    if (there) return there;
    const prefab = await GardenDeferredPrefabLoader._load(path);
    if (!prefab || !parent.isValid) return null;
    // Somebody who asked earlier may have made it meanwhile.
    const made = parent.child(name);
    if (made) return made;
    const node = build({ ...prefab, name });
    if (position) node.setPosition(...position);
    return parent.addChild(node);
  }

  private static _load(path: string): Promise<NodeSpec | null> {
    const load = loads.get(path) ?? GardenDeferredPrefabLoader._fetch(path);
    loads.set(path, load);
    return load;
  }

  private static async _fetch(path: string): Promise<NodeSpec | null> {
    const prefab = await Game.running.assets.loadPrefab(path);
    if (!prefab) console.error(`[GardenDeferredPrefabLoader] load failed: ${path}`);
    return prefab;
  }
}
