import { afterEach, beforeEach, vi } from 'vitest';
import { inSight, readInSight } from '#apps/host/testing/inSight';
import { profile } from '#apps/mining/profile';
import { testArt } from '#art/build/testArt';
import { Node } from '#engine/scene/Node';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { FillScreen } from '#engine/view/Pin';
import { Sprite } from '#engine/view/Sprite';
import { hostSays, installHost } from '#framework/bridge/hostFixture';
import { type GameFixture, startFixture } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { type FakeSvgaPlayer, fakeSvga } from '#framework/ui/svga/svgaFixture';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import type { MicSeatInfo } from '#games/mining/room/mic/MicModel';
import { MiningLiveRoomShell } from '#games/mining/room/shell/MiningLiveRoomShell';

export const ROOM_ID = 88;
/** Its pictures are 60 by 20; those with "broken" in their address fail, and those with "silent" never come. */
export const CDN = 'https://cdn.test';

export interface ShellFixture extends GameFixture {
  shell: MiningLiveRoomShell;
  players: FakeSvgaPlayer[];
  /** The addresses of the pictures that were asked of `CDN`. */
  fetched: string[];
}

/** Keeps the game's sheets that haven't come yet from coming, until what it returns is called. */
export function holdSheets(): () => void {
  const { image } = nodeLoader;
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  vi.spyOn(nodeLoader, 'image').mockImplementation((address) => released.then(() => image(address)));
  return release;
}

/** For tests: the room's shell alone, without a match or a session. The test plays the host and sets the models. */
export function mountRoomEachTest() {
  const room = {} as ShellFixture;
  const node = (what: string) => inSight(what) ?? room.game.root.child(`Canvas/MiningLiveRoom/${what}`);
  beforeEach(async () => {
    Object.assign(room, await mountRoom());
  });
  afterEach(() => {
    room.game.dispose();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
  return Object.assign(room, {
    /** By a name or text in sight, or by its path in the room. */
    node,
    read: readInSight,
    isShown: (what: string) => node(what)?.activeInHierarchy ?? false,
    pictureOn: (what: string) => node(what)?.getComponent(Sprite)?.frame?.name ?? null,
    async tap(what: string, seconds = 0.3) {
      await room.game.tap(node(what));
      await room.game.play(seconds);
    },
    async hostSays(type: string, data: Fields) {
      hostSays(type, data);
      await room.game.play(0.05);
    },
    /** The payloads of the messages of this type that the host has got. */
    sent: (type: string) => room.toHost.filter((message) => message.type === type).map(({ data }) => data),
  });
}

export async function mountRoom(prefabs = profile.prefabs): Promise<ShellFixture & { isBuilt: boolean }> {
  const fetched: string[] = [];
  const image = async (address: string) => {
    if (!address.startsWith(CDN)) return nodeLoader.image(address);
    fetched.push(address);
    if (address.includes('broken')) throw new Error('404');
    if (address.includes('silent')) return new Promise<never>(() => {});
    return { width: 60, height: 20, image: null };
  };
  const manifest = await testArt('mining');
  const assets = { manifest, prefabs, base: '.cache/art/mining/', loader: { ...nodeLoader, image } };
  // Before the program starts, or it would take itself for a local preview.
  installHost();
  const fixture = startFixture({}, { ...profile, designSize: [720, 1600] }, assets);
  const players = fakeSvga();
  const canvas = fixture.game.root.addChild(new Node('Canvas'));
  canvas.addComponent(FillScreen);
  MiningBridge.bind();
  enterRoom();
  const shell = canvas.addChild(new Node('Flow')).addComponent(MiningLiveRoomShell);
  const isBuilt = await shell.mount(canvas);
  await fixture.game.play(0.05);
  return { ...fixture, shell, players, fetched, isBuilt };
}

/** The own member is "me", and "boss" owns the room unless `fields` say otherwise. */
export function enterRoom(fields: Fields = {}): void {
  const snapshot = { id: ROOM_ID, owner: { id: 'boss', nickname: '晚风' }, ...fields };
  dataCenter().mining.applyJoinRoomSnapshot({ room: snapshot, self_uid: 'me', self_member_id: '7' });
}

/** Sets all six seats; a text is the encrypted id and the name of a member. */
export function seat(members: Record<number, string | Partial<MicSeatInfo>>): void {
  const { mic } = dataCenter();
  const seats = [1, 2, 3, 4, 5, 6].map((micNum): MicSeatInfo => {
    const member = members[micNum];
    if (!member) return { micNum, state: 'empty' };
    const given = typeof member === 'string' ? { encId: member, nickname: member } : member;
    return { micNum, state: 'occupied', memberId: `member${micNum}`, ...given };
  });
  mic.applySeats(seats);
  mic.setSelfMicNum(mic.seatOf('me')?.micNum ?? -1);
}
