import { type MovieFile, readMovie } from './readMovie';

/** A movie that can be drawn. */
export interface Movie extends Pick<MovieFile, 'params' | 'layers'> {
  /** The pictures, by the names under which the layers refer to them. */
  images: Map<string, ImageBitmap>;
}

export type MovieAnswer = { movie: Movie } | { error: string };

async function decode(packed: Uint8Array): Promise<Movie> {
  const { params, layers, images } = readMovie(packed);
  // The file's sounds lie among its images.
  const names = new Set(layers.flatMap(({ image, matte }) => [image, matte?.image]));
  const shown = images.filter(({ name }) => names.has(name));
  const decoded = shown.map(
    async ({ name, file }) => [name, await createImageBitmap(new Blob([file.slice()]))] as const,
  );
  return { params, layers, images: new Map(await Promise.all(decoded)) };
}

/** This file is the program of a worker: reading a movie would cost the game frames. */
addEventListener('message', async ({ data }: MessageEvent<Uint8Array>) => {
  const answer: MovieAnswer = await decode(data).then(
    (movie) => ({ movie }),
    (error) => ({ error: String(error) }),
  );
  postMessage(answer, { transfer: 'movie' in answer ? [...answer.movie.images.values()] : [] });
});
