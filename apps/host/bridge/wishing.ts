import type { Fields } from '#framework/core/helpers/record';
import type { Action } from './messages';

/** Makes the actions that ask a game's server to bring something about; its routes `/stand-in/<game>/…` say what. */
export const wishing =
  <Name extends string>(game: string) =>
  (name: Name, body?: Fields): Action =>
  ({ room }) =>
    room.call(`/stand-in/${game}/${name}`, body);
