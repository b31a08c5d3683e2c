import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import { seatBar } from '#apps/host/bridge/room/seatBar';
import { VOICE_PUSH } from '#apps/host/server/room/voicePush';
import { type Fields, listOf, recordOf, textOf } from '#framework/core/helpers/record';
import { choiceButton } from './choiceButton';
import { element, get } from './element';

const SHOWN_LINES = 2;
const RIPPLE = [{ boxShadow: '0 0 0 0 #b4f07ae0' }, { boxShadow: '0 0 0 0.7em #b4f07a00' }];

/** Keeps the host's own seats, and the last lines of the chat, drawn over a game that has none. */
export function drawSeatBar(room: HostRoom): void {
  const faces = new Map<string, Element | null>();
  const lines = get('#seatBar .lines');

  room.onChange = () => {
    const bar = seatBar(room);
    get('#seatBar').hidden = !bar;
    faces.clear();
    if (!bar) return;
    const seats = bar.seats.map((seat) => {
      const button = choiceButton(seat);
      button.classList.toggle('free', !seat.sitter);
      button.classList.toggle('mine', seat.sitter === room.me);
      button.classList.toggle('muted', seat.sitter?.isMuted === true);
      if (seat.sitter) faces.set(seat.sitter.id, button.querySelector('img'));
      return button;
    });
    get('#seatBar .seats').replaceChildren(...seats);
    get('#seatBar .tools').replaceChildren(...bar.buttons.map(choiceButton));
  };

  room.onPush = (push) => {
    if (push.msgType === VOICE_PUSH) faces.get(textOf(push, 'member_id'))?.animate(RIPPLE, 500);
    const line = lineOf(push);
    if (!line) return;
    lines.append(element('p', {}, element('b', {}, textOf(line.from, 'nickname')), line.text));
    if (lines.childElementCount > SHOWN_LINES) lines.firstElementChild?.remove();
  };
}

function lineOf(push: Fields): { from: unknown; text: string } | undefined {
  if (push.msgType === 'CHAT_MESSAGES')
    return { from: push.member, text: textOf(recordOf(push.chatMsg, 'meta'), 'content') || '[图片]' };
  if (push.msgType !== 'SEND_GIFT_BROADCAST') return undefined;
  const sent = recordOf(push, 'gift_send');
  const target = textOf(listOf(sent, 'targets')[0], 'nickname');
  return { from: sent.member, text: `送给 ${target} ${textOf(sent.gift, 'name')}` };
}
