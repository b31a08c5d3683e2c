import { beginningOf } from '#engine/text/letters';
import { clamp } from '#framework/core/helpers/numbers';
import {
  asRecord,
  type Fields,
  ifPresent,
  isRecord,
  listOf,
  parsed,
  toId,
  toNumber,
  withoutGaps,
} from '#framework/core/helpers/record';
import { buildMiningChatRuns } from './buildMiningChatRuns';
import { giftOf, giftTargets, plainText } from './chatValues';
import type { MiningChatAction, MiningChatMessage, MiningChatQuote } from './MiningChatMessage';
import { findMiningChatLinks, linksOfRuns } from './miningChatLinks';

const NOTICE_KINDS = new Set([
  'tips',
  'tips2',
  'hint_text',
  'join_room',
  'follow',
  'follow_operate',
  'attention',
  'gift_tip',
  'send_gift',
  'blind_box_send_gift',
  'keepsake_gift',
  'add_friend_apply',
  'invite_league_to_room',
  'skill',
  'fleet_invite',
  'invite_add_playmate_tip',
  'add_playmate_tip',
  'host_mic_reward_invite',
]);

/** Text for media without words. */
const MEDIA_TEXT = new Map([
  ['image', '[图片]'],
  ['gif', '[表情]'],
]);

/** "" for everything by which the host says that there is no id. */
export function normalizeMiningChatId(value: unknown): string {
  const id = plainText(value).trim();
  return ['0', 'null', 'undefined'].includes(id) ? '' : id;
}

/** The host writes #AARRGGBB, the text renderer reads #RRGGBBAA. Anything but such a colour gives none. */
export function normalizeMiningChatColor(value: unknown, translucent = false): string | undefined {
  const [, alpha, color] = /^#([0-9a-f]{2})?([0-9a-f]{6})$/i.exec(plainText(value)) ?? [];
  if (!color) return undefined;
  return `#${color}${alpha ?? (translucent ? '33' : '')}`;
}

/**
 * Reads a chat message in any of the shapes in which the host relays it: a record or its JSON text. Nothing when
 * there is no way to tell the message from others.
 */
export function parseMiningChatMessage(source: unknown): MiningChatMessage | undefined {
  const input = parsed(source);
  if (!isRecord(input)) return undefined;
  const meta = asRecord(input.meta);
  const sender = senderOf(input);
  const givenKind = input.metaType ?? input.meta_type;
  const kind = plainText(givenKind ?? 'text').toLowerCase();
  const content =
    input.text ??
    meta.content ??
    asRecord(input.content).text ??
    (typeof input.content === 'string' ? input.content : undefined);
  const timestamp = toNumber(input.timestamp_ms) || 1000 * toNumber(input.created_timestamp);
  const ids = idsOf(input, kind, content, timestamp, sender);
  if (!ids.id) return undefined;

  const rejected = input.riskRejected === true || input.status === 2;
  const extra = asRecord(input.extra);
  const mentions = input.mentions ?? extra.mentions;
  const message = withoutGaps({
    ...ids,
    metaType: ifPresent(givenKind, () => kind),
    roomId: filled(input.roomId ?? input.room_id),
    timestamp: timestamp > 0 ? timestamp : undefined,
    text: ifPresent(content, (text) => beginningOf(plainText(text), 2000)) ?? MEDIA_TEXT.get(kind),
    ...mediaOf(input, kind, content),
    ...senderFieldsOf(input, sender),
    notice: NOTICE_KINDS.has(kind) || undefined,
    sendStatus: rejected ? 3 : Number.isFinite(input.sendStatus) ? Number(input.sendStatus) : undefined,
    riskRejected: ifPresent(input.riskRejected ?? input.status, () => rejected),
    riskTip: filled(input.riskTip ?? input.risk_tip ?? extra.risk_tip),
    quote: quoteOf(input),
    mentions: Array.isArray(mentions) ? mentions.filter(isRecord) : undefined,
    giftIconUrl: giftIconOf(input, kind),
    contentColor: normalizeMiningChatColor(input.contentColor),
    bgColor: normalizeMiningChatColor(input.bgColor, true),
    borderColor: normalizeMiningChatColor(input.bgColor),
    chatFrameId: ifPresent(input.chatFrameId, (id) => Math.max(0, toNumber(id))),
    nativeId: filled(input.nativeId),
    actions: Array.isArray(input.actions) ? actionsOf(input.actions) : undefined,
    hasPet: ifPresent(asRecord(input.pet).pet_id, () => true),
    needShowColon: ifPresent(input.needShowColon, (shown) => shown !== false),
    showWealthLevel: ifPresent(input.showWealthLevel, (shown) => shown !== false),
  });

  const notice = buildMiningChatRuns({ input, kind, sender, viewer: plainText(input.selfUid), message });
  if (notice) {
    const text = notice.runs.map((run) => run.text ?? '').join('');
    return { ...message, ...notice, text, links: linksOfRuns(notice.runs) };
  }
  const people = [
    ...giftTargets(giftOf(input)),
    input.sender,
    input.receiver,
    asRecord(input.skillInfo).target,
  ];
  const links = findMiningChatLinks(message.text ?? '', message.mentions ?? [], people.filter(isRecord));
  return links.length > 0 ? { ...message, links } : message;
}

/** The text of a value that is neither missing nor empty. */
function filled(value: unknown): string | undefined {
  return value ? plainText(value) || undefined : undefined;
}

function senderOf(input: Fields): Fields {
  const member = asRecord(input.member);
  if (member.nickname || member.member_id) return member;
  return asRecord(
    input.sender ??
      asRecord(input.giftSend).member ??
      asRecord(input.gift_send).member ??
      input.attentionMember ??
      asRecord(input.skillInfo).member,
  );
}

function idsOf(input: Fields, kind: string, content: unknown, timestamp: number, sender: Fields) {
  const localId = normalizeMiningChatId(input.localMsgId ?? input.localId);
  const numericId = typeof input.id === 'string' && /^\d+$/.test(input.id) ? input.id : undefined;
  const serverId = normalizeMiningChatId(input.serverMsgId ?? input.serverId ?? numericId ?? input.msg_id);
  const author = filled(input.memberId ?? input.senderId ?? sender.member_id ?? sender.uid ?? sender.id);
  let wireId = normalizeMiningChatId(input.wireId);
  if (!wireId && timestamp > 0 && author) {
    const image = input.imageUrl ?? asRecord(input.meta).url;
    wireId = `wire:${JSON.stringify([author, timestamp, kind, plainText(content), plainText(image)])}`;
  }
  return {
    id: localId || normalizeMiningChatId(input.id) || serverId || wireId,
    localId: localId || undefined,
    serverId: serverId || undefined,
    wireId: wireId || undefined,
  };
}

function mediaOf(input: Fields, kind: string, content: unknown): Partial<MiningChatMessage> {
  if (kind === 'dice') return { dice: clamp(Math.floor(toNumber(content)), 1, 6) };
  if (!MEDIA_TEXT.has(kind)) return {};
  const meta = asRecord(input.meta);
  const size = (value: unknown) => Math.max(1, toNumber(value) || 120);
  return {
    imageUrl: filled(input.imageUrl ?? meta.url),
    imageWidth: size(meta.w ?? input.imageWidth),
    imageHeight: size(meta.h ?? input.imageHeight),
  };
}

function senderFieldsOf(input: Fields, sender: Fields): Partial<MiningChatMessage> {
  const name = filled(input.name ?? input.nickname ?? sender.name ?? sender.nickname);
  return {
    name: name && beginningOf(name, 40),
    senderId:
      filled(input.memberId ?? sender.member_id) ??
      filled(input.senderId ?? sender.userId ?? sender.member_id),
    senderUid: filled(toId(input.uid ?? sender.uid ?? sender.id)),
    avatarUrl: filled(input.avatarUrl ?? sender.avatar_url ?? sender.avatar),
    ...(input.member || input.sender ? decorationsOf(sender) : {}),
  };
}

function decorationsOf(sender: Fields): Partial<MiningChatMessage> {
  const wealth = asRecord(sender.wealth_info);
  const brand = asRecord(sender.brand);
  return {
    wealthLevel: ifPresent(wealth.wealth_lv, toNumber),
    wealthClass: ifPresent(wealth.wealth_class, toNumber),
    medalUrl: plainText(asRecord(sender.medal).medal_img),
    titleUrl: plainText(brand.title),
    pendantUrl: plainText(asRecord(brand.pendant).image_url),
    nameColors: listOf(brand, 'color_nick').map(plainText),
    pkTag: plainText(sender.pk_tag),
    sex: ifPresent(sender.sex, toNumber) ?? null,
    namingName: plainText(sender.naming_name),
    namingType: plainText(sender.naming_type),
    namingExpireAt: toNumber(sender.naming_expire_at),
    newFlag: toNumber(sender.is_meng_new) > 0,
    fishingFlag: sender.show_fishing_new === true,
    acceptFlag: sender.show_accept_student === true,
  };
}

function quoteOf(input: Fields): MiningChatQuote | undefined {
  const quote = input.quote ?? asRecord(input.extra).quote;
  if (isRecord(quote)) return { ...quote, msg_id: normalizeMiningChatId(quote.msg_id) };
  return ifPresent(input.quoteSummary, (preview) => ({
    msg_id: normalizeMiningChatId(input.quoteMsgId),
    sender_nickname: plainText(input.quoteSenderNickname),
    meta_type: plainText(input.quoteMetaType),
    preview: plainText(preview),
  }));
}

function giftIconOf(input: Fields, kind: string): string | undefined {
  const send = asRecord(giftOf(input));
  const gift = asRecord(kind === 'blind_box_send_gift' ? send.blind_box_gift : send.gift);
  return filled(gift.icon_url) ?? filled(gift.icon);
}

function actionsOf(actions: unknown[]): MiningChatAction[] {
  return actions
    .filter(isRecord)
    .flatMap(({ kind, text, enabled }) =>
      typeof kind === 'string' && typeof text === 'string'
        ? [{ kind, text: text.slice(0, 20), enabled: enabled !== false }]
        : [],
    )
    .slice(0, 3);
}
