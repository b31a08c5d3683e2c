import { vi } from 'vitest';
import type { AssetsOptions } from '#engine/assets/Assets';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { installHost } from '#framework/bridge/hostFixture';
import type { BridgeMessage } from '#framework/bridge/NativeWebBridge';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { isRecord, withoutGaps } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';

/** Whole answers, or what makes them, now or later, from the request's body or query. */
type Answer = object | ((sent: unknown) => object | Promise<object>);

export interface GameFixture {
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

const SERVER = 'http://game.test';

/** The fields of a JSON body, a form or a query. */
const fieldsOf = (text: string): unknown =>
  text.startsWith('{') ? JSON.parse(text) : Object.fromEntries(new URLSearchParams(text));

export const ok = (data: unknown) => ({ code: 0, data });

/** An answer that takes a while. */
export const slowly = (answer: object) => () =>
  new Promise<object>((resolve) => setTimeout(() => resolve(answer), 300));

/** For tests: runs any game's services without screens, on made-up answers. Screens to be tested bring `assets`. */
export function startFixture(
  answers: GameFixture['answers'],
  profile: Partial<GameProfile> & Pick<GameProfile, 'designSize'>,
  assets: AssetsOptions = {},
): GameFixture {
  vi.restoreAllMocks();
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  const [width, height] = profile.designSize;
  const game = new TestGame({ width, height, assets });
  const asked: GameFixture['asked'] = [];
  const toasts: string[] = [];
  const opened: GameFixture['opened'] = [];

  GFM.reset({
    ...profile,
    fetch: async (address, init) => {
      const { pathname, searchParams } = new URL(address, SERVER);
      const path = Object.keys(answers).find((end) => pathname.endsWith(`/${end}`)) ?? pathname;
      const sent = fieldsOf(String(init?.body ?? searchParams));
      asked.push({ path, sent });
      const planned = answers[path];
      const answer = Array.isArray(planned) ? planned.shift() : planned;
      return Response.json(typeof answer === 'function' ? await answer(sent) : (answer ?? { code: 404 }));
    },
  });
  const toHost = installHost(({ type }) => {
    if (type !== 'PL_GetUserInfo') return;
    const data = { base_url: SERVER, access_token: 'secret', nickname: '', member_id: '7' };
    queueMicrotask(() => GFM.NativeWebBridge.onNativeMsg({ type: 'GC_GetUserInfoBack', data }));
  });
  const app = game.root.addChild(new Node('App')).addComponent(App);
  vi.spyOn(Toast, 'show').mockImplementation((text) => void toasts.push(text));
  vi.spyOn(app.uiManager, 'open').mockImplementation(async (...[screen, data]) => {
    opened.push([String(screen), isRecord(data) ? withoutGaps(data) : data]);
    return undefined as never;
  });
  return { game, answers, asked, toasts, opened, toHost };
}
