import type { Reply } from '#apps/host/bridge/messages';
import { textOf } from '#framework/core/helpers/record';

/** Answers a game's wish for one of the host's other pages: a sheet names it, and no address is loaded. */
export const namePage =
  (title: string): Reply =>
  (data, { sheets }) => {
    // The query may carry a token.
    const address = textOf(data, 'url', 'jump_route').replace(/[?#].*/s, '');
    sheets.show({
      title,
      text: `这个页面属于 App，试玩里没有。\n${address}`.trim(),
      groups: [{ look: 'buttons', choices: [{ label: '知道了', act: () => sheets.close() }] }],
    });
    return undefined;
  };
