import type { Assets } from '#engine/assets/Assets';
import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import { eachProgram } from '#framework/core/program';

/** The bundle that is always there: all of the game's resources, by their whole paths. */
export const DEFAULT_BUNDLE = 'resources';

/** How the engine gives each kind of asset; null when there is none. */
const readers = {
  sprite: (assets: Assets, path: string) => assets.frame(path),
  spine: async (assets: Assets, path: string) => (await assets.skeleton(path)?.ask()) ?? null,
  /** The pictures of a folder, by their names. */
  atlas: (assets: Assets, folder: string) => {
    const names = namesIn(assets.paths().pictures, `${folder}/`);
    const frames = names.map((name) => [name, assets.frame(`${folder}/${name}`) as SpriteFrame] as const);
    return frames.length > 0 ? new Map(frames) : null;
  },
  json: (assets: Assets, path: string) => assets.loadJson(path),
  text: (assets: Assets, path: string) => assets.loadText(path),
  prefab: (assets: Assets, path: string) => assets.loadPrefab(path),
  audio: (assets: Assets, path: string) => assets.clip(path),
};

export type AssetKind = keyof typeof readers;
export type AssetOf<Kind extends AssetKind> = NonNullable<Awaited<ReturnType<(typeof readers)[Kind]>>>;
export type Progress = (finished: number, total: number) => void;

/** An asset of a folder, named by its path from there. */
export interface FolderItem {
  name: string;
  kind: AssetKind;
  asset: unknown;
}

/**
 * A top folder of the game's resources, such as "battle/", whose assets are named by their paths inside it.
 * Unlike the engine's `Assets`, a bundle fails for what it lacks. It frees nothing: pictures share their sheets.
 */
export class Bundle {
  private readonly _root: string;

  constructor(readonly name: string) {
    this._root = name === DEFAULT_BUNDLE ? '' : `${name}/`;
  }

  /** A bundle that has been loaded. */
  static get(name = DEFAULT_BUNDLE): Bundle | undefined {
    return loaded.get(name);
  }

  /** Fails when the game has no such folder. */
  static async load(name = DEFAULT_BUNDLE): Promise<Bundle> {
    const known = Bundle.get(name);
    if (known) return known;
    const bundle = new Bundle(name);
    if (bundle._list('').length === 0) throw new Error(`There is no bundle "${name}"`);
    loaded.set(name, bundle);
    return bundle;
  }

  static remove(name: string): void {
    if (name !== DEFAULT_BUNDLE) loaded.delete(name);
  }

  /** Settles when the asset can be shown, its pixels included. */
  async load<Kind extends AssetKind>(
    path: string,
    kind: Kind,
    onProgress?: Progress,
  ): Promise<AssetOf<Kind>> {
    const { assets } = Game.running;
    const asset = await readers[kind](assets, this._root + path);
    if (asset === null) throw new Error(`Bundle "${this.name}" has no ${kind} at "${path}"`);
    await assets.ready();
    onProgress?.(1, 1);
    return asset as AssetOf<Kind>;
  }

  /** All assets below a folder, or those of one kind. */
  async loadDir(folder: string, only?: AssetKind, onProgress?: Progress): Promise<FolderItem[]> {
    const wanted = this._list(`${folder}/`, only);
    let finished = 0;
    return Promise.all(
      wanted.map(async ({ name, kind }) => {
        const asset = await this.load(`${folder}/${name}`, kind);
        onProgress?.(++finished, wanted.length);
        return { name, kind, asset };
      }),
    );
  }

  private _list(folder: string, only?: AssetKind): Omit<FolderItem, 'asset'>[] {
    const { pictures, skeletons, sounds, data, prefabs } = Game.running.assets.paths();
    const inside = (paths: string[]) => namesIn(paths, this._root + folder);
    const names: Record<AssetKind, string[]> = {
      sprite: inside(pictures),
      spine: inside(skeletons),
      atlas: [...new Set(inside(pictures).flatMap((name) => /^.+(?=\/)/.exec(name) ?? []))],
      json: inside(data),
      text: inside(data),
      prefab: inside(prefabs),
      audio: inside(sounds),
    };
    // Atlases and JSON are other views of pictures and texts.
    const kinds = only ? [only] : (['sprite', 'spine', 'text', 'prefab', 'audio'] as const);
    return kinds.flatMap((kind) => names[kind].map((name) => ({ name, kind })));
  }
}

let loaded: Map<string, Bundle>;
eachProgram(() => {
  loaded = new Map([[DEFAULT_BUNDLE, new Bundle(DEFAULT_BUNDLE)]]);
});

function namesIn(paths: string[], folder: string): string[] {
  return paths.filter((path) => path.startsWith(folder)).map((path) => path.slice(folder.length));
}
