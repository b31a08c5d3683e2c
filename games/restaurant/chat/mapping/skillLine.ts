/*
 * Builds the notice for a skill that one member releases on another. skillLineOf finds the room
 * and the skill, familyPrefix tells whether the caster is from the home family, and skillName
 * finds words for the skill. composeWithMentions then joins these with the two members, so that
 * the mention ranges fit the final text.
 */
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  numberOf,
  optionalNumber,
  recordOf,
  textOf,
  toId,
  toNumber,
} from '#framework/core/helpers/record';
import { type ChatMessage, ChatMessageType } from '#games/restaurant/chat/ChatMessage';
import { nextBridgeSeq } from '#games/restaurant/host/nextBridgeSeq';
import { dataCenter } from '#games/restaurant/models';
import { composeWithMentions } from './lineFields';

const FAMILY_RESTAURANT_MODE = 31;
const MODE = ['mode', 'room_mode', 'room_type'];
const DESCRIPTION = ['skill_desc', 'skillDesc', 'desc', 'description'];
const DURATION = ['effect_duration_second', 'effectDurationSecond', 'duration_second', 'durationSecond'];

/** The notice that one member has used a skill on another; null for another kind of room. */
export function skillLineOf(envelope: Fields): ChatMessage | null {
  // The room held locally is preferred; the envelope's room serves when there is none.
  const room = dataCenter().restaurant.roomSnapshot ?? asRecord(envelope.room);
  // Here the envelope's own mode comes first, and the local room fills in when it has none.
  const mode = toNumber(firstOf(envelope.room, ...MODE) ?? firstOf(room, ...MODE));
  const skill =
    firstOf(envelope, 'skill_data', 'skillData') ??
    firstOf(envelope.data, 'skill_data', 'skillData') ??
    envelope.data;
  if ((mode !== 0 && mode !== FAMILY_RESTAURANT_MODE) || !isRecord(skill)) return null;

  const caster = recordOf(skill, 'member', 'source', 'from_member');
  const prefix = familyPrefix(envelope, room, skill, caster);
  return {
    id:
      textOf(envelope, 'msg_id', 'msgId') ||
      textOf(skill, 'msg_id', 'event_id', 'release_id') ||
      `skill_release_${Date.now()}_${nextBridgeSeq()}`,
    type: ChatMessageType.Notice,
    noticeStyle: 'fraud',
    sourceMetaType: 'hint',
    timestampMs: Date.now(),
    ...composeWithMentions([
      prefix && `${withoutTags(prefix)} `,
      caster,
      ' 向 ',
      recordOf(skill, 'target', 'to_member'),
      ` 释放技能「${withoutTags(skillName(skill))}」`,
    ]),
  };
}

/** A tag in a name would make markup of the whole notice, links included. */
const withoutTags = (name: string) => name.replaceAll('<', '＜');

function familyPrefix(envelope: Fields, room: Fields, skill: Fields, caster: Fields): string {
  const family = [caster.family, caster.belong_family, caster.belongFamily, skill.member_family].find(
    isRecord,
  );
  // The first usable id wins, and the family record goes before the caster's flat fields.
  const id = firstFamilyId(family?.id, family?.family_id, caster.family_id, caster.familyId);
  const homeId = firstFamilyId(
    dataCenter().restaurant.selfFamilyId,
    envelope.family_id,
    envelope.familyId,
    ...[asRecord(envelope.room), room].flatMap((record) => [record.id, record.family_id, record.familyId]),
  );
  const name = textOf(family, 'title_theme', 'family_name', 'name') || textOf(caster, 'family_name');
  const homeName = textOf(room, 'title_theme', 'family_name', 'familyName');
  // Makes a name with the suffix equal to the same name without it.
  const bare = (text: string) => text.replace(/家族$/, '');
  // An id settles the matter alone; names are compared only when the caster's family has no id. A
  // family with neither id nor name gets no prefix.
  const isHome = id ? id === homeId : name && homeName && bare(name) === bare(homeName);
  return isHome ? '同家族' : name && `【${name}】`;
}

/**
 * Passes over empty ids and -1, so that two missing families never count as the same one.
 */
const firstFamilyId = (...ids: unknown[]) => ids.map(toId).find((id) => id && id !== '-1');

/** A skill without a name is described by what it does. */
function skillName(skill: Fields): string {
  const info = recordOf(skill, 'skill', 'skill_info', 'skillInfo');
  const buff = recordOf(skill, 'buff_data', 'buffData', 'buff');
  const records = [skill, info, buff];
  // Both records are tried for a name before any description is considered.
  const given = [
    ...[skill, info].map((record) => textOf(record, 'skill_name', 'skillName')),
    ...records.map((record) => textOf(record, ...DESCRIPTION)),
  ].find(Boolean);
  if (given) return given;
  const durations = records.flatMap((record) => DURATION.map((name) => numberOf(record, name)));
  // A stated duration above zero wins over the buff's lifetime. Released at 10 with a deadline of
  // 40, a buff lasts 30 seconds; zero or less leaves the duration out.
  const seconds = Math.round(durations.find((duration) => duration > 0) ?? lifetimeOf(buff));
  return seconds > 0 ? `使头像变为猪头，持续${seconds}秒` : '使头像变为猪头';
}

function lifetimeOf(buff: Fields): number {
  const from = optionalNumber(buff, 'release_timestamp', 'releaseTimestamp');
  const to = optionalNumber(buff, 'deadline_timestamp', 'deadlineTimestamp');
  return from === undefined || to === undefined ? 0 : to - from;
}
