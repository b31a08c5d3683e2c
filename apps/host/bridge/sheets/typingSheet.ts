import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import { album } from '#apps/host/server/room/chatThings';
import { type Fields, isRecord, textOf } from '#framework/core/helpers/record';
import type { Sheet } from './Sheets';

const EMOJI = ['😄', '😂', '😍', '😮', '😭', '👍', '🎉'];

/** Typing a line. `wish` is the game's request: it may name a member to address and a line to quote. */
export function typingSheet(room: HostRoom, wish: Fields = {}): Sheet {
  const { sheets, chat } = room;
  const quote = isRecord(wish.quote) ? wish.quote : undefined;
  const addressed = textOf(wish, 'atName');
  const field: NonNullable<Sheet['field']> = {
    text: addressed && `@${addressed} `,
    quote: quote && `${textOf(quote, 'sender_nickname')}：${textOf(quote, 'preview')}`,
    send: (text) => text.trim() && sheets.closing(() => chat.send({ text: text.trim(), quote }))(),
  };
  const insert = (label: string, text = label) => ({
    label,
    act() {
      field.text += text;
      sheets.show(sheet);
    },
  });
  const photos = album.map(({ name, url }) => ({
    label: name,
    picture: url,
    act: sheets.closing(() => chat.send({ picture: name })),
  }));
  const onlyPictures = wish.mode === 'image';
  const sheet: Sheet = {
    title: onlyPictures ? '发图片' : '聊一聊',
    field: onlyPictures ? undefined : field,
    groups: onlyPictures
      ? [{ look: 'photos', choices: photos }]
      : [
          { look: 'chips', choices: room.others.map(({ name }) => insert(`@${name}`, `@${name} `)) },
          { look: 'chips', choices: EMOJI.map((emoji) => insert(emoji)) },
          { look: 'photos', choices: photos },
        ],
    // The game hides its input bar until it hears that the keyboard is gone.
    onClose: () => room.reportKeyboard(0, 0),
  };
  return sheet;
}
