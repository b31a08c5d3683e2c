import { asRecord, type Fields, parsed, toNumber } from '#framework/core/helpers/record';
import { avatarRuns, GOLD, imageRuns, isViewer, personRun, RELATION_NAMES } from './chatRunPieces';
import { giftTargets, plainText } from './chatValues';
import type { MiningChatRun } from './MiningChatMessage';

/** What a gift message says. `send` is the host's record of who gave what to whom. */
export function giftRuns(kind: string, send: Fields, viewer: string, blessing: boolean): MiningChatRun[] {
  const giver = asRecord(send.member);
  const gift = asRecord(send.gift);
  const targets = giftTargets(send);
  const icon = imageRuns(gift.icon_url || gift.icon, 40);
  const name = { text: plainText(gift.name) };
  const selfWord = kind === 'keepsake_gift' ? plainText(giver.nickname) || '用户' : '我';
  const opening = [...avatarRuns(giver), personRun(giver, viewer, selfWord, ' ')];

  if (kind === 'keepsake_gift') {
    const relation = RELATION_NAMES[toNumber(asRecord(gift.extra).intimacy_relation)] ?? '';
    return [
      ...opening,
      { text: '向' },
      ...targetRuns(targets, viewer, false),
      { text: '赠送了' },
      ...icon,
      { ...name, bold: true },
      { text: '，\n' },
      { text: `发送${relation}申请`, color: GOLD },
    ];
  }

  const total = targets.reduce((sum, target) => sum + countOf(target), 0);
  if (kind === 'blind_box_send_gift') {
    const won = asRecord(send.blind_box_gift);
    const box = plainText(send.blind_box_name ?? 'Orvessa');
    const wealth = wealthGain(send, viewer, total, true);
    return [
      ...opening,
      { text: `从【${box}】开出价值${toNumber(won.price)}银币的 ` },
      { text: plainText(won.name) },
      ...icon,
      { text: '送给了' },
      ...targetRuns(targets, viewer, true),
      ...(wealth ? [{ text: '\n我的' }, { text: `财富值 +${wealth}`, color: GOLD }] : []),
      ...sharedSilver(targets, viewer),
    ];
  }

  const wealth = wealthGain(send, viewer, blessing ? targets.length : total, false);
  return [
    ...opening,
    { text: blessing ? '给 ' : '送给 ' },
    ...targetRuns(targets, viewer, !blessing),
    ...(blessing ? [{ text: '送上祝福 ' }] : []),
    name,
    ...icon,
    ...(blessing ? [{ text: 'x1' }] : []),
    ...(wealth ? [{ text: `\n我的 财富值 +${wealth}`, color: GOLD }] : []),
  ];
}

function countOf(target: Fields): number {
  return toNumber(target.gift_num) || 1;
}

function targetRuns(targets: Fields[], viewer: string, withCounts: boolean): MiningChatRun[] {
  return targets.flatMap((target, index) => [
    personRun(target, viewer, plainText(target.nickname) || '我'),
    ...(withCounts ? [{ text: ` x${countOf(target)}` }] : []),
    { text: index < targets.length - 1 ? '、' : ' ' },
  ]);
}

/** The wealth that the viewer gained by giving; 0 when there is none to show. */
function wealthGain(send: Fields, viewer: string, count: number, anyCurrency: boolean): number {
  const gift = asRecord(send.gift);
  const hidden = asRecord(parsed(gift.extendParsed ?? gift.extend)).no_show_wealth === true;
  if (hidden || !isViewer(asRecord(send.member), viewer)) return 0;
  if (!anyCurrency && toNumber(gift.cost_type) === 1) return 0;
  return Math.max(0, toNumber(gift.price)) * count;
}

function sharedSilver(targets: Fields[], viewer: string): MiningChatRun[] {
  const share = toNumber(targets.find((target) => isViewer(target, viewer))?.sharing_balance);
  return share > 0 ? [{ text: '\n我获得' }, { text: `${Math.floor(share / 10)}银币`, color: GOLD }] : [];
}
