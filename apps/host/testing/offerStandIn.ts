import { HostStandIn } from '#apps/host/bridge/HostStandIn';
import { offerHost } from '#apps/host/bridge/offerHost';
import { people } from '#apps/host/server/people';
import { StandInServer } from '#apps/host/server/StandInServer';

/**
 * Gives a game that runs in this process its host and its servers, without a network: the globals that it looks
 * for, and `fetch`. Call it before the game boots, and `end` afterwards.
 */
export function offerStandIn(game: string, player = people[0]!) {
  const baseUrl = 'http://stand-in';
  const server = new StandInServer();
  const host = new HostStandIn({
    game,
    baseUrl,
    login: { id: player.uid, code: player.code },
    fetch: server.fetch,
  });
  offerHost(host, globalThis as never);
  server.listen(player.uid, (push) => host.push(push), game);
  const { fetch } = globalThis;
  globalThis.fetch = server.fetch;

  return {
    server,
    host,
    player,
    /** Asks the server as the game would, past the game. */
    call: async (path: string, body?: object) => {
      const { access_token, uid } = (await host.userInfo()) as Record<string, string>;
      const response = await server.fetch(baseUrl + path, {
        method: body ? 'POST' : 'GET',
        headers: { 'Content-Type': 'application/json', Authorization: access_token!, MEMBERID: uid! },
        body: body && JSON.stringify(body),
      });
      return response.json();
    },
    end: () => {
      server.close();
      globalThis.fetch = fetch;
      for (const name of ['GameState', 'GameEvent', 'GameError', 'nativeWebBridge'])
        Reflect.deleteProperty(globalThis, name);
    },
  };
}
