/*
 * Downloads a zip archive, lists its files and turns single entries into text, JSON, base64,
 * object addresses or pictures. Listing inflates nothing; the bytes of an entry are inflated in
 * `convert`, where damage is caught too. A picture goes from base64 to a data address, through an
 * image element into `Pixels`, and from there into a `SpriteFrame`. The steps pass null along, so
 * one bad entry can log a line at more than one of them.
 */
import { strFromU8, unzipSync } from 'fflate';
import { withTimeLimit } from '#engine/assets/retried';
import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { GFM } from '#framework/core/GFM';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import { errorText } from '#framework/core/helpers/errorText';
import { program } from '#framework/core/program';

/** A file in an archive. It is inflated only when it is read, which throws if it is damaged. */
export interface ZipEntry {
  readonly path: string;
  /**
   * Inflates anew on each call, so keep the result if it is needed twice.
   */
  read(): Uint8Array;
}

type Entry = ZipEntry | null | undefined;

/** Fetches zip archives and converts their entries. Nothing here throws: a failure is logged and gives null. */
export class ZipLoader {
  /** The archive is the list of its files, in its own order. */
  static async loadRemoteZip(
    url: string,
  ): Promise<[error: null, archive: ZipEntry[]] | [error: string, archive: null]> {
    // Goes into the log to tell where it failed: 1 is the download, 2 an empty answer, 3 the
    // listing.
    let step = 1;
    try {
      const bytes = await withTimeLimit((signal) => download(url, signal));
      step = 2;
      if (bytes.length === 0) throw new Error('invalid asset');
      step = 3;
      return [null, entriesOf(bytes)];
    } catch (error) {
      fail(`loadRemoteZip ${step}`, errorText(error), ` url: ${url}`);
      return [errorText(error), null];
    }
  }

  static async toText(entry: Entry): Promise<string | null> {
    return convert('toText', entry, strFromU8);
  }

  static async toBase64(entry: Entry): Promise<string | null> {
    return convert('toBase64', entry, bytesToBase64);
  }

  /** An object address, which the caller revokes. */
  static async toVideo(entry: Entry): Promise<string | null> {
    return convert('toVideo', entry, (bytes) => URL.createObjectURL(new Blob([bytes.slice()])));
  }

  static async toJson(entry: Entry): Promise<unknown> {
    // A failed read has been logged by `toText` already and gets a second line here. A file that
    // holds the JSON value `null` gives the same result as a failure, but logs nothing.
    const text = await ZipLoader.toText(entry);
    if (!text) return fail('toJson', 'text is empty');
    try {
      return JSON.parse(text);
    } catch (error) {
      return fail('toJson', `JSON parse error: ${errorText(error)}`);
    }
  }

  static async toSpriteFrame(entry: Entry): Promise<SpriteFrame | null> {
    const address = await pictureAddress('toSpriteFrame', entry);
    return address ? ZipLoader.base64ToSpriteFrame(address) : null;
  }

  static async toTexture2D(entry: Entry): Promise<Pixels | null> {
    const address = await pictureAddress('Texture2D', entry);
    return address ? ZipLoader.base64ToTexture2D(address) : null;
  }

  static async base64ToSpriteFrame(address: string): Promise<SpriteFrame | null> {
    const pixels = await ZipLoader.base64ToTexture2D(address);
    return pixels && new SpriteFrame('zip', pixels);
  }

  /** Waits for the picture to be decoded, since pixels have their size for good. */
  static async base64ToTexture2D(address: string): Promise<Pixels | null> {
    // Outside a page there is no image element to decode with. This is the one null that isn't
    // logged.
    if (typeof document === 'undefined') return null;
    const image = Object.assign(document.createElement('img'), { src: address });
    try {
      await image.decode();
      return new Pixels(image.naturalWidth, image.naturalHeight, image);
    } catch (error) {
      return fail('Texture2D', errorText(error));
    }
  }
}

async function download(url: string, signal: AbortSignal): Promise<Uint8Array> {
  const answer = await program.fetch(url, { signal });
  // `fetch` rejects only when no answer arrives, so a 404 has to be turned into an error here.
  if (!answer.ok) throw new Error(`download failed with status ${answer.status}`);
  return new Uint8Array(await answer.arrayBuffer());
}

function entriesOf(archive: Uint8Array): ZipEntry[] {
  const paths: string[] = [];
  // The filter refuses every entry, so this walks the archive's directory for the names and
  // inflates nothing. Names that end with a slash are folders.
  unzipSync(archive, {
    filter({ name }) {
      if (!name.endsWith('/')) paths.push(name);
      return false;
    },
  });
  // Each entry keeps the whole compressed archive in memory for as long as it is referenced
  // itself.
  return paths.map((path) => ({
    path,
    // The path comes from this same archive, so the result is there. If two files share a name,
    // both entries read the later one.
    read: () => unzipSync(archive, { filter: ({ name }) => name === path })[path]!,
  }));
}

/**
 * Both the inflation and the conversion run inside the `try`, so an error of either ends as a log
 * line under the reader's name.
 */
function convert<T>(reader: string, entry: Entry, read: (bytes: Uint8Array) => T): T | null {
  if (!entry) return fail(reader, 'file is not valid');
  try {
    return read(entry.read());
  } catch (error) {
    return fail(reader, errorText(error));
  }
}

/** Labelled as PNG whatever it is: browsers go by the bytes. */
async function pictureAddress(reader: string, entry: Entry): Promise<string | null> {
  // An entry without bytes gives an empty string, which is treated like a failed read.
  const base64 = await ZipLoader.toBase64(entry);
  return base64 ? `data:image/png;base64,${base64}` : fail(reader, 'base64 is empty');
}

/**
 * Typed as null so that callers can log and return in one statement.
 */
function fail(...parts: string[]): null {
  GFM.LogMgr.error('ZipLoader', ...parts);
  return null;
}
