import type { HostFacts } from '#apps/host/bridge/messages';
import { album, mentionsIn, RISKY_LINE } from '#apps/host/server/room/chatThings';
import { asRecord, type Fields, textOf } from '#framework/core/helpers/record';
import { ChatSendStatus } from '#games/restaurant/chat/ChatMessage';

/** What the player wrote: a text, perhaps with a quote, or the name of a picture in the album. */
export interface Draft {
  text?: string;
  quote?: Fields;
  picture?: string;
}

/** Sends the player's lines. The game sees each at once as being sent, and then how that ended. */
export class RoomChat {
  private _sent = 0;
  private readonly _failed = new Map<string, Draft>();

  constructor(
    private readonly _host: Pick<HostFacts, 'ask' | 'tell' | 'userInfo'>,
    private readonly _roomId: () => number,
    /** The message that shows a game the player's own line; none for a game without a chat. */
    private readonly _upsertType?: string,
  ) {}

  async send(draft: Draft, localMsgId = `local_${++this._sent}`): Promise<void> {
    const roomId = this._roomId();
    const line = { localMsgId, roomId: String(roomId), ...ownLine(draft, await this._host.userInfo()) };
    this._show({ ...line, sendStatus: ChatSendStatus.Sending });
    const { code, error, data } = await this._host.ask('/stand-in/room/chat', { room_id: roomId, ...draft });
    if (code === 0) {
      this._show({ ...line, sendStatus: ChatSendStatus.Success, serverMsgId: textOf(data, 'id') });
      return;
    }
    const riskRejected = code === RISKY_LINE;
    if (!riskRejected) this._failed.set(localMsgId, draft);
    const riskTip = riskRejected ? error : undefined;
    this._show({ ...line, sendStatus: ChatSendStatus.Failed, riskRejected, riskTip });
  }

  async retry(localMsgId: string): Promise<void> {
    const draft = this._failed.get(localMsgId);
    this._failed.delete(localMsgId);
    if (draft) await this.send(draft, localMsgId);
  }

  /** The page of lines before the one with this id; "0" is the newest page. */
  async history(beforeId = '0'): Promise<Fields> {
    const roomId = this._roomId();
    const { error, data } = await this._host.ask('/stand-in/room/history', {
      room_id: roomId,
      before_id: beforeId,
    });
    return { roomId: String(roomId), beforeId, error, ...asRecord(data) };
  }

  private _show(data: Fields): void {
    if (this._upsertType) this._host.tell({ type: this._upsertType, data });
  }
}

function ownLine({ text, quote, picture }: Draft, user: Fields): Fields {
  const url = album.find(({ name }) => name === picture)?.url;
  return {
    memberId: user.member_id,
    uid: user.uid,
    nickname: user.nickname,
    avatarUrl: user.avatar,
    metaType: url ? 'image' : 'text',
    imageUrl: url && textOf(user, 'base_url') + url,
    text,
    mentions: mentionsIn(text ?? ''),
    quoteMsgId: quote?.msg_id,
    quoteSenderNickname: quote?.sender_nickname,
    quoteMetaType: quote?.meta_type,
    quoteSummary: quote?.preview,
  };
}
