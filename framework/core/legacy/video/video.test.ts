/*
 * Runs the alpha-video players, their caches and the zip loader against a faked page and network.
 * `start` puts a player on a new node and gives it a source; the test then moves the newest
 * `FakeVideo` by hand and lets the game run with `play`, so that the player can react. What
 * happened is read from the events, the calls of the material, the elements made and the log. The
 * lists of elements and files start empty for each test.
 */
import { strToU8, zipSync } from 'fflate';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { program } from '#framework/core/program';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';
import type { AlphaPlayerBase } from './AlphaPlayerBase';
import { EEventType, EResourceType, VideoAlphaPlayer } from './VideoAlphaPlayer';
import { VideoAlphaPlayer2 } from './VideoAlphaPlayer2';
import { VideoAlphaPlayer3 } from './VideoAlphaPlayer3';
import { VideoFrameSequenceCache } from './VideoFrameSequenceCache';
import { VideoTexture } from './VideoTexture';
import type { VideoEvent } from './videoTypes';
import { ZipLoader } from './ZipLoader';

/** A video element that the test moves by hand. */
class FakeVideo extends EventTarget {
  style = {};
  src = '';
  /**
   * Halving this size gives 640 × 720 side by side and 1280 × 360 one above the other, which the
   * size test expects.
   */
  videoWidth = 1280;
  videoHeight = 720;
  /**
   * In seconds. The tests of looping and seeking count on it.
   */
  duration = 2;
  currentTime = 0;
  readyState = 0;
  /**
   * Resolves like the real one but doesn't advance `currentTime`, so the position changes only
   * when a test or a player sets it.
   */
  play = vi.fn(async () => {});
  pause() {}
  load() {}
  remove() {}
  setAttribute() {}
  /**
   * Clears the source whichever attribute is named. An empty `src` thereby shows that a player has
   * let go of its element.
   */
  removeAttribute() {
    this.src = '';
  }
  /**
   * The values are set before the event goes out, so listeners already see the new state.
   */
  report(name: string, values: Partial<FakeVideo> = {}) {
    Object.assign(this, values).dispatchEvent(new Event(name));
  }
}

const resources = resourcesEachTest();
let videos: FakeVideo[];
/** By address; any other is not found. Each takes a second. */
let files: Record<string, Uint8Array<ArrayBuffer>>;

beforeEach(() => {
  videos = [];
  files = {};
  // `push` returns the new length, so one less is the index of the new element. Any other element
  // passes for a canvas without a context, on which `VideoTexture.upload` draws nothing.
  const createElement = (tag: string) =>
    tag === 'video' ? videos[videos.push(new FakeVideo()) - 1] : { getContext: () => null };
  vi.stubGlobal('document', { createElement, body: { append() {} } });
  program.fetch = async (url) => {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    return new Response(files[url], { status: files[url] ? 200 : 404 });
  };
});

const zip = (entries: Record<string, string>) =>
  zipSync(Object.fromEntries(Object.entries(entries).map(([path, text]) => [path, strToU8(text)]))).slice();
const play = (seconds: number) => resources.game.play(seconds);
const last = () => videos.at(-1)!;
/**
 * Level 4 is the highest `readyState`: enough data to play through.
 */
const becomeReady = () => last().report('canplaythrough', { readyState: 4 });

/**
 * The values are there when the component is added, the source comes after. Properties are
 * assigned in the order written, so the type and the material are in place before `url` is set.
 */
async function start<T extends AlphaPlayerBase>(
  Player: new () => T,
  values: Partial<T> = {},
  url = 'http://a.test/a.mp4',
) {
  const node = resources.game.root.addChild(new Node());
  const events: string[] = [];
  for (const name of Object.keys(EEventType))
    node.on(name.toLowerCase() as VideoEvent, () => events.push(name.toLowerCase()));
  // Hands the video back as the joined picture, so no WebGL is needed, and its calls count the
  // pictures made.
  const material = vi.fn((video: HTMLVideoElement) => video);
  const player = node.addComponent(Player, values);
  Object.assign(player, { resourceType: EResourceType.REMOTE, spriteMaterial: material, url });
  await play(0.05);
  // `frame` is a function because the sprite may not exist yet, and its frame changes while the
  // game runs.
  return { player, node, events, material, frame: () => node.getComponent(Sprite)?.frame };
}

describe('archives', () => {
  // The number in a line is the step at which `loadRemoteZip` gave up. The last archive is sound,
  // but its `a.mp4/` is a folder, which the listing leaves out.
  test.each([
    ['is not found', undefined, 'loadRemoteZip 1 download failed with status 404'],
    ['is empty', new Uint8Array(), 'loadRemoteZip 2 invalid asset'],
    ['is no archive', strToU8('x'.repeat(40)).slice(), 'loadRemoteZip 3'],
    ['holds no MP4', zip({ 'a.mp4/': '', 'b.webm': 'b' }), 'No video file found in zip'],
  ])('one that %s is logged, and the previous source plays on', async (_, bytes, line) => {
    const { player } = await start(VideoAlphaPlayer);
    becomeReady();
    if (bytes) files['a.zip'] = bytes;
    player.url = 'a.zip';
    // The download takes a second, so the game is run again and again until the line is logged.
    await vi.waitFor(() => play(1).then(() => expect(resources.written()).toContain(line)));
    expect([player.isPlaying(), videos.length]).toEqual([true, 1]);
  });

  test('a video that is damaged inside a sound archive is logged, and nothing is loaded', async () => {
    // Only the data is spoilt, at offset 35. The directory at the archive's end stays whole, so
    // the listing succeeds and the error comes when the entry is read.
    files['a.zip'] = zip({ 'a.mp4': 'x'.repeat(200) });
    // The entry's data follows its header and name; these bits name no kind of block.
    files['a.zip'][30 + 'a.mp4'.length] = 0xff;
    await start(VideoAlphaPlayer, {}, 'a.zip');
    const line = 'Failed to load video file from zip';
    await vi.waitFor(() => play(1).then(() => expect(resources.written()).toContain(line)));
    expect(videos).toEqual([]);
  });

  test('the first MP4 is played from an address that ends with the player', async () => {
    // The archive keeps this order. `z.mp4.bak` counts as a video although `.mp4` isn't at its
    // end, and it wins by coming before `a.mp4`.
    files['a.zip'] = zip({ 'notes.txt': 'no', 'z.mp4.bak': 'first', 'a.mp4': 'second' });
    const { node } = await start(VideoAlphaPlayer, {}, 'a.zip');
    await vi.waitFor(() => play(1).then(() => expect(videos).toHaveLength(1)));
    const { src } = last();
    // This is the global `fetch`, which reads object addresses; only `program.fetch` is faked.
    // Once the node is destroyed the address is revoked, and the same call must reject.
    expect(await (await fetch(src)).text()).toBe('first');
    node.destroy();
    await expect(fetch(src)).rejects.toThrow();
  });

  test('one that arrives after a later source is dropped', async () => {
    files['a.zip'] = zip({ 'a.mp4': 'old' });
    const revoke = vi.spyOn(URL, 'revokeObjectURL');
    const { player } = await start(VideoAlphaPlayer, {}, 'a.zip');
    // Set while the archive is still under way. Its video must be revoked on arrival and never
    // reach an element.
    player.url = 'new.webm';
    await vi.waitFor(() => play(1).then(() => expect(revoke).toHaveBeenCalled()));
    expect(videos.map(({ src }) => src)).toEqual(['new.webm']);
  });

  test.each([
    ['{"a":"花"}', { a: '花' }, ''],
    ['', null, 'toJson text is empty'],
    ['{', null, 'toJson JSON parse error: '],
  ])('the entry %j as JSON', async (text, value, line) => {
    expect(await ZipLoader.toJson({ path: 'a', read: () => strToU8(text) })).toEqual(value);
    expect(resources.written()).toContain(line);
  });
});

describe('pictures in archives', () => {
  const entry = (text: string) => ({ path: 'a.jpg', read: () => strToU8(text) });

  // An image element that knows one picture, and its size only once that is decoded.
  beforeEach(() => {
    // This hook runs after the outer one and replaces its `document`, so no video can be made in
    // this group.
    const createElement = () => ({
      src: '',
      async decode() {
        await Promise.resolve();
        // The whole data address has to match, PNG label included, even though the entry is called
        // `a.jpg`.
        if (this.src !== `data:image/png;base64,${btoa('photo')}`) throw new Error('undecodable');
        Object.assign(this, { naturalWidth: 30, naturalHeight: 20 });
      },
    });
    vi.stubGlobal('document', { createElement });
  });

  test('become a frame or a texture of their own size', async () => {
    expect(await ZipLoader.toSpriteFrame(entry('photo'))).toMatchObject({ width: 30, height: 20 });
    expect(await ZipLoader.toTexture2D(entry('photo'))).toMatchObject({
      width: 30,
      height: 20,
      image: { naturalWidth: 30 },
    });
  });

  // Each row fails at a different depth: null has no entry to read, while `rubbish` converts to
  // base64 without trouble and fails only when the image is decoded.
  test.each([
    ['toSpriteFrame', null, 'toBase64 file is not valid'],
    ['toSpriteFrame', '', 'toSpriteFrame base64 is empty'],
    ['toTexture2D', '', 'ZipLoader Texture2D base64 is empty'],
    ['toSpriteFrame', 'rubbish', 'undecodable'],
  ] as const)('%s of %j gives null, and says why', async (reader, text, line) => {
    expect(await ZipLoader[reader](text === null ? null : entry(text))).toBeNull();
    expect(resources.written()).toContain(line);
  });

  test('without a page there is none, and no error', async () => {
    vi.stubGlobal('document', undefined);
    expect([await ZipLoader.toTexture2D(entry('photo')), resources.written()]).toEqual([null, '']);
  });
});

describe('the plain player', () => {
  // The check minds upper and lower case, and a query after the ending is enough to fail it.
  test.each(['a.MP4', 'a.mp4?v=1'])('refuses %s', async (url) => {
    await start(VideoAlphaPlayer, {}, url);
    expect([videos, resources.written()]).toEqual([[], expect.stringContaining('Invalid video url')]);
  });

  test.each([
    [true, 640, 720],
    [false, 1280, 360],
  ])('is ready at level 4, not 3; side by side %s gives %i × %i', async (isHorizontal, width, height) => {
    // With `playOnWake` off, the first address makes no element. Setting another one afterwards
    // does, and the player then shows its picture without playing.
    const { player, frame } = await start(VideoAlphaPlayer, { isHorizontal, playOnWake: false });
    expect(videos).toEqual([]);
    player.url = 'http://a.test/b.mp4';
    last().report('canplay', { readyState: 3 });
    expect(frame()).toBeUndefined();
    becomeReady();
    expect([frame()?.width, frame()?.height, player.isPlaying()]).toEqual([width, height, false]);
  });

  test('shows the first picture of a source as soon as it is ready', async () => {
    const { material } = await start(VideoAlphaPlayer);
    // A seek takes the picture away for a while, even to where the element stands.
    Object.defineProperty(last(), 'currentTime', {
      get: () => 0,
      set() {
        this.readyState = 1;
      },
    });
    becomeReady();
    expect(material).toHaveBeenCalledOnce();
  });

  test('loops just before the end, until it stalls; without a loop it completes', async () => {
    const { player, events } = await start(VideoAlphaPlayer);
    becomeReady();
    // Moves the video, runs the game briefly and tells where the player has left it.
    const positionAfter = async (currentTime: number) => {
      last().currentTime = currentTime;
      await play(0.1);
      return last().currentTime;
    };
    // Of 2 seconds, 1.8 is left alone and 1.9 goes back to 0, so the jump comes shortly before the
    // end. After `stalled` the same 1.9 stays. The jump tells no `completed`; that comes only from
    // `ended` without a loop.
    expect([await positionAfter(1.8), await positionAfter(1.9)]).toEqual([1.8, 0]);
    last().report('stalled');
    expect(await positionAfter(1.9)).toBe(1.9);
    player.loop = false;
    last().report('ended');
    expect(events).toEqual(['preparing', 'completed']);
  });
});

describe('the cached player', () => {
  test('tells each step, and uploads only for new positions', async () => {
    const { player, events, material } = await start(VideoAlphaPlayer2);
    last().report('loadedmetadata');
    becomeReady();
    // Being ready uploads nothing here: this player waits for a reported position.
    await play(1);
    expect(material).not.toHaveBeenCalled();
    // Three reports but two positions, hence two uploads.
    for (const currentTime of [0.2, 0.2, 0.4]) {
      last().report('timeupdate', { currentTime });
      await play(0.2);
    }
    expect(material).toHaveBeenCalledTimes(2);
    player.pause();
    // Beyond the end, so it lands on the duration of 2.
    player.seekTo(9);
    expect(player.getCurrentTime()).toBe(2);
    player.stop();
    // Position 0 would be new, but a stopped player must not upload it.
    last().report('timeupdate');
    await play(0.2);
    expect([player.getCurrentTime(), material.mock.calls.length]).toEqual([0, 2]);
    expect(events).toEqual(['preparing', 'loaded', 'playing', 'ready', 'paused', 'stopped']);
  });

  // Follows the holders of one texture: first player and cache, cache alone, cache and second
  // player, second player alone. The image has to survive each of these and go with the last.
  test('a texture outlives its player, and a cleared cache as long as it is shown', async () => {
    const first = await start(VideoAlphaPlayer2);
    becomeReady();
    const { pixels } = first.frame()!;
    first.node.destroy();
    const second = await start(VideoAlphaPlayer2);
    becomeReady();
    VideoAlphaPlayer2.clearTextureCache();
    // The same object, so the second player took the cached texture and made none of its own.
    expect(second.frame()?.pixels).toBe(pixels);
    expect(pixels.image).not.toBeNull();
    second.node.destroy();
    expect(pixels.image).toBeNull();
  });
});

describe('the recording player', () => {
  // Records the positions 0, 0.5 and 1, each shown for many ticks, then ends the video, which
  // stores the frames and closes the element.
  async function record(values: Partial<VideoAlphaPlayer3>) {
    const started = await start(VideoAlphaPlayer3, values);
    becomeReady();
    for (const currentTime of [0.5, 1]) {
      last().currentTime = currentTime;
      await play(0.5);
    }
    last().report('ended');
    return started;
  }

  test('records each position once; the next player needs no element, and completes once', async () => {
    const { player } = await record({});
    expect([player.getCacheInfo().totalFrames, last().src]).toEqual([3, '']);
    const onComplete = vi.fn();
    // The fragment makes this a different address that leads to the same recording.
    const next = await start(VideoAlphaPlayer3, { loop: false, onComplete }, 'http://a.test/a.mp4#again.mp4');
    // A sequence advances one frame per tick, so three frames are over early. The remaining ticks
    // must not complete it again.
    await play(1);
    // The only element is the recorder's, and without one there is no `preparing`.
    expect([next.events, videos.length, onComplete.mock.calls.length]).toEqual([
      ['ready', 'completed'],
      1,
      1,
    ]);
  });

  test('without `playOnWake` it loads its source when it is played, recorded or not', async () => {
    const waiting = await start(VideoAlphaPlayer3, { playOnWake: false });
    expect([videos.length, waiting.player.isPlaying()]).toEqual([0, false]);
    waiting.player.play();
    becomeReady();
    expect([videos.length, waiting.player.isPlaying()]).toEqual([1, true]);

    // The waiting player never reached its end, so nothing is stored yet and this makes the second
    // element. The third player must add none.
    await record({});
    const next = await start(VideoAlphaPlayer3, { playOnWake: false });
    next.player.play();
    expect([videos.length, next.player.isPlaying(), next.events]).toEqual([2, true, ['ready']]);
  });

  test('a recording too large for the cache empties it, but frames that are shown stay', async () => {
    const { node, frame } = await record({});
    // Fetched before the cache is emptied, to follow the same frames afterwards.
    const shown = VideoFrameSequenceCache.get('http://a.test/a.mp4')!.map(({ texture }) => texture.frame);
    // 8000 × 8000 × 4 is 256,000,000 bytes, above the limit of 209,715,200. The recording is
    // dropped and this one stored all the same.
    VideoFrameSequenceCache.set('huge', [{ texture: new VideoTexture(8000, 8000), timestamp: 0 }]);
    expect(VideoFrameSequenceCache.getMemoryInfo()).toMatchObject({ count: 1, used: 256e6 });
    await play(1);
    expect(shown).toContain(frame());
    // The cache has given up its holds, so the player's own keep all three alive until its node is
    // destroyed.
    expect(shown.filter(({ pixels }) => pixels.image)).toHaveLength(3);
    node.destroy();
    expect(shown.filter(({ pixels }) => pixels.image)).toEqual([]);
  });
});
