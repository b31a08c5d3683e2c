import { withoutGaps } from '#framework/core/helpers/record';
import { type MiningChatMessage, SendStatus } from '#games/mining/room/chat/MiningChatMessage';

/** Copies that come further apart are two messages that happen to read alike. */
const ECHO_MS = 15_000;

/**
 * A member's own message comes twice, in either order: as the host's local copy and as the server's broadcast, with
 * no id in common. This gives the later copy an id of the earlier one, so that merging makes one message of them.
 */
export function joinEcho(
  message: MiningChatMessage,
  stored: readonly MiningChatMessage[],
  isSelf: boolean,
): MiningChatMessage {
  const { localId, serverId, wireId, riskRejected } = message;
  const isOwn = isSelf || localId || stored.some((other) => other.localId && haveSameSender(message, other));
  if (!isOwn) return message;
  const isKnown = (id: 'localId' | 'serverId' | 'wireId') =>
    message[id] && stored.some((other) => other[id] === message[id]);
  const twins = stored.filter((other) => mayBeCopyOf(message, other));
  const joined = (ids: Partial<MiningChatMessage>) =>
    withoutGaps({ ...message, ...ids, sendStatus: riskRejected ? message.sendStatus : SendStatus.Delivered });

  if (localId) {
    const broadcast = twins.find(
      (other) => !other.localId && other.receivedAt && (other.wireId || other.serverId),
    );
    if (!broadcast || isKnown('localId')) return message;
    return joined({ wireId: broadcast.wireId, serverId: serverId ?? broadcast.serverId });
  }
  if (!(serverId || wireId) || isKnown('serverId') || isKnown('wireId')) return message;
  const localCopy = twins.find((other) => other.localId && !other.wireId);
  return localCopy ? joined({ localId: localCopy.localId }) : message;
}

function haveSameSender({ senderId, senderUid }: MiningChatMessage, other: MiningChatMessage): boolean {
  return Boolean((senderId && senderId === other.senderId) || (senderUid && senderUid === other.senderUid));
}

function mayBeCopyOf(message: MiningChatMessage, other: MiningChatMessage): boolean {
  const { serverId, metaType = 'text', imageUrl, text } = message;
  return (
    haveSameSender(message, other) &&
    (!serverId || !other.serverId || serverId === other.serverId) &&
    other.sendStatus !== SendStatus.Failed &&
    !other.riskRejected &&
    Date.now() - (other.receivedAt ?? other.timestamp ?? 0) < ECHO_MS &&
    metaType === (other.metaType ?? 'text') &&
    (imageUrl ? imageUrl === other.imageUrl : text !== undefined && text === other.text)
  );
}
