import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { TextRun } from '#engine/text/TextRun';
import { build } from '#engine/view/build';
import { Mask } from '#engine/view/Mask';
import { RichText } from '#engine/view/RichText';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { GOLD } from '#games/mining/room/chat/chatRunPieces';
import { plainText } from '#games/mining/room/chat/chatValues';
import type { MiningChatMessage, MiningChatRun } from '#games/mining/room/chat/MiningChatMessage';
import { badgeText, type ChatMember, chatPicture, openChatMember } from './rowPieces';

const WHITE = '#FFFFFF';

/**
 * The words in a bubble: a text with its quote and the members that it names, or the runs of a notice with their
 * pictures. They reach the rich text as runs and never as markup, so nothing that members write is read as a tag.
 */
export class MiningChatBody extends Component {
  /** Whom the tappable runs stand for; a run's `tap` is an index. */
  private _members: ChatMember[] = [];

  override onLoad(): void {
    this.listen(this.node, 'text-tap', (tap) => {
      const member = this._members[Number(tap)];
      if (member) openChatMember(member);
    });
  }

  /** Gives the size that the words take; 0 by 0 where there are none. */
  show(message: MiningChatMessage, maxWidth: number): { width: number; height: number } {
    this.clear();
    const runs = message.runs ?? ordinaryRuns(message);
    if (runs.every((run) => !run.text && !isPicture(run))) return { width: 0, height: 0 };
    const text = this.node.ensure(RichText);
    text.set({ maxWidth, runs: runs.map((run) => this._textRun(run, message)) });
    for (const { run, picture } of text.boxes) {
      const source = runs[text.runs.indexOf(run)];
      if (picture && source) showInlineImage(picture, source);
    }
    return text.block;
  }

  clear(): void {
    this._members = [];
    this.node.ensure(RichText).runs = [];
  }

  private _textRun(run: MiningChatRun, message: MiningChatMessage): TextRun {
    const { uid, text = '', name = text, color = WHITE, bold, size, width = 36, height = 36 } = run;
    const sent = message.runs && uid === message.senderUid ? message : undefined;
    const tap = uid ? String(this._members.push({ uid, name, sent }) - 1) : undefined;
    return isPicture(run) ? { picture: null, width, height, tap } : { text, color, bold, size, tap };
  }
}

const isPicture = ({ imageUrl, localImage }: MiningChatRun) => Boolean(imageUrl || localImage);

/** The quote above, the text with its links in gold, and below it why it was rejected. */
function ordinaryRuns(message: MiningChatMessage): MiningChatRun[] {
  const color = message.nativeBubble?.color ?? message.contentColor;
  const plain = (text: string) => ({ text, color, bold: true });
  const text = message.imageUrl || message.dice ? '' : (message.text ?? '');
  const runs: MiningChatRun[] = [plain(quoteHeader(message))];
  let done = 0;
  for (const { start, end, uid, name } of message.links ?? []) {
    if (start < done || end > text.length) continue;
    runs.push(plain(text.slice(done, start)), { ...plain(text.slice(start, end)), color: GOLD, uid, name });
    done = end;
  }
  const risk = message.riskRejected ? `\n${message.riskTip || '该消息涉及违规内容，仅你可见'}` : '';
  return [...runs, plain(text.slice(done) + risk)];
}

function quoteHeader({ quote }: MiningChatMessage): string {
  if (!quote) return '';
  const isText = (plainText(quote.meta_type) || 'text') === 'text';
  const preview = plainText(quote.preview) || (isText ? '' : '[图片/表情]');
  return `回复 ${plainText(quote.sender_nickname) || '用户'}：${preview}\n`;
}

/** A run has its size before its picture is there, so nothing moves when that arrives. */
function showInlineImage(
  node: Node,
  { imageUrl, localImage = '', round, badgeText: words }: MiningChatRun,
): void {
  if (round) node.addComponent(Mask, { shape: 'ellipse' });
  if (words)
    node.addChild(build(badgeText(words, node.width, node.height, !localImage.startsWith('relation_'))));
  if (!imageUrl) void setPicture(node, chatPicture(localImage));
  else void setPicture(node, round ? withOssImageFill(imageUrl, 'w_96', 'h_96') : imageUrl);
}
