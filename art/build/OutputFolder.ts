import { createHash, randomUUID } from 'node:crypto';
import { mkdir, readdir, rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';

/**
 * A folder of files that are named after their content: one that is there is up to date, and browsers may
 * keep it for ever.
 */
export class OutputFolder {
  readonly #folder: string;
  readonly #present: Set<string>;
  readonly #wanted = new Set<string>();

  static async open(folder: string): Promise<OutputFolder> {
    await mkdir(folder, { recursive: true });
    return new OutputFolder(folder, new Set(await readdir(folder)));
  }

  private constructor(folder: string, present: Set<string>) {
    this.#folder = folder;
    this.#present = present;
  }

  /** A file with this content: its name, once it is there. */
  async add(name: string, type: string, content: Buffer | string): Promise<string> {
    return this.make(name, type, content, async () => content);
  }

  /** A file made from `source`: made only when there is none from the same source. */
  async make(
    name: string,
    type: string,
    source: Buffer | string,
    content: (() => Promise<Buffer | string>) | null,
  ): Promise<string> {
    const hash = createHash('sha1').update(source).digest('hex').slice(0, 10);
    const file = `${path.posix.basename(name)}-${hash}${type}`;
    this.#wanted.add(file);
    if (content && !this.#present.has(file)) await this.write(file, await content());
    return file;
  }

  /** Others may be reading the folder or building into it, so a file appears whole. */
  async write(file: string, content: Buffer | string): Promise<void> {
    const draft = path.join(this.#folder, `${file}.${randomUUID()}.draft`);
    await writeFile(draft, content);
    await rename(draft, path.join(this.#folder, file));
    this.#present.add(file);
    this.#wanted.add(file);
  }

  /** Removes what earlier builds left. Drafts may belong to a build that is under way. */
  async sweep(): Promise<void> {
    const old = [...this.#present].filter((file) => !this.#wanted.has(file) && !file.endsWith('.draft'));
    await Promise.all(old.map((file) => rm(path.join(this.#folder, file), { force: true })));
  }
}
