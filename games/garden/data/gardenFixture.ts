import { vi } from 'vitest';
import type { AssetsOptions } from '#engine/assets/Assets';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { installHost } from '#framework/bridge/hostFixture';
import type { BridgeMessage } from '#framework/bridge/NativeWebBridge';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { isRecord } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { dataCenter, models } from '#games/garden/models';
import { ButlerDataMapper } from '#games/garden/social/butler/ButlerDataMapper';

/** Whole answers, or what makes them, now or later, from the request's body or query. */
type Answer = object | ((sent: unknown) => object | Promise<object>);

export interface GardenFixture {
  game: TestGame;
  /** By the last parts of the path, as "land/plant". A list gives one answer after the other. */
  answers: Record<string, Answer | Answer[]>;
  /** What the server was asked, in turn. */
  asked: { path: string; sent: unknown }[];
  toasts: string[];
  /** Screens that were opened, with their data. */
  opened: [screen: string, data: unknown][];
  toHost: BridgeMessage[];
}

export const ok = (data: unknown) => ({ code: 0, data });

/** Runs the garden's services without screens, on made-up answers. Screens that are to be tested bring `assets`. */
export function startGarden(
  answers: GardenFixture['answers'] = {},
  profile: Partial<GameProfile> = {},
  assets: AssetsOptions = {},
): GardenFixture {
  vi.restoreAllMocks();
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  const game = new TestGame({ width: 828, height: 1840, assets });
  const asked: GardenFixture['asked'] = [];
  const toasts: string[] = [];
  const opened: GardenFixture['opened'] = [];
  const fixture = { game, answers, asked, toasts, opened, toHost: [] as BridgeMessage[] };

  GFM.reset({
    strictAnswers: true,
    models,
    ...profile,
    fetch: async (address, init) => {
      const { pathname, searchParams } = new URL(address, 'http://garden.test');
      const path = Object.keys(answers).find((end) => pathname.endsWith(`/${end}`)) ?? pathname;
      const sent = init?.body ? JSON.parse(String(init.body)) : Object.fromEntries(searchParams);
      asked.push({ path, sent });
      const planned = answers[path];
      const answer = Array.isArray(planned) ? planned.shift() : planned;
      return Response.json(typeof answer === 'function' ? await answer(sent) : (answer ?? { code: 404 }));
    },
  });
  fixture.toHost = installHost(({ type }) => {
    if (type !== 'PL_GetUserInfo') return;
    const data = { base_url: 'http://garden.test', access_token: 'secret', nickname: '', member_id: '7' };
    queueMicrotask(() => GFM.NativeWebBridge.onNativeMsg({ type: 'GC_GetUserInfoBack', data }));
  });
  const app = game.root.addChild(new Node('App')).addComponent(App);
  // While he is locked, every planting and harvest would ask for news of him.
  dataCenter().butler.updateFromServer(ButlerDataMapper.toInfo({ unlocked: true }));
  vi.spyOn(Toast, 'show').mockImplementation((text) => void toasts.push(text));
  vi.spyOn(app.uiManager, 'open').mockImplementation(async (...[screen, data]) => {
    opened.push([String(screen), isRecord(data) ? withoutGaps(data) : data]);
    return undefined as never;
  });
  return fixture;
}

const withoutGaps = (record: object) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined));
