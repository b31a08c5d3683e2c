/** One piece of a notice's rich text. */
export interface MiningChatRun {
  text?: string;
  /** White when absent. */
  color?: string;
  bold?: boolean;
  /** The body's own size when absent. */
  size?: number;
  /** A tap opens this member's profile. */
  uid?: string;
  name?: string;
  imageUrl?: string;
  /** A badge of the resources bundle; "relation_1" to "relation_4" are drawn as a capsule instead. */
  localImage?: string;
  badgeText?: string;
  width?: number;
  height?: number;
  round?: boolean;
}

/** A member's name in the message's text, from `start` up to `end` in UTF-16 units. */
export interface MiningChatLink {
  start: number;
  end: number;
  uid: string;
  name: string;
}

export interface MiningChatAction {
  kind: string;
  text: string;
  enabled: boolean;
}

export interface MiningChatQuote {
  msg_id: string;
  sender_nickname?: string;
  meta_type?: string;
  preview?: string;
}

/** A bubble that the host has drawn, as a PNG data URL. */
export interface MiningNativeBubble {
  width: number;
  height: number;
  image: string;
  color: string;
}

/** The host has further states of its own, which show as an ordinary message. */
export const SendStatus = { Delivered: 2, Failed: 3 } as const;

export type MiningChatCardStyle =
  '' | 'keepsake' | 'friend' | 'follow' | 'attention' | 'task' | 'invite' | 'fleet';

/**
 * One message of the room's chat. A field that is absent keeps its value when a newer copy of the message is
 * merged; one that is set but empty replaces it. Colours are #RRGGBB or #RRGGBBAA, times milliseconds.
 */
export interface MiningChatMessage {
  id: string;
  /** Given by the host before the server knows the message. */
  localId?: string;
  serverId?: string;
  /** Built from the content when the host gives no id. */
  wireId?: string;
  /** In lower case; absent means "text". */
  metaType?: string;
  roomId?: string;
  timestamp?: number;
  receivedAt?: number;

  text?: string;
  links?: MiningChatLink[];
  /** Shown in place of `text`. */
  runs?: MiningChatRun[];
  mentions?: Record<string, unknown>[];
  quote?: MiningChatQuote;
  imageUrl?: string;
  imageWidth?: number;
  imageHeight?: number;
  dice?: number;
  /** See `SendStatus`. */
  sendStatus?: number;
  riskRejected?: boolean;
  riskTip?: string;
  /** Made on this device without a host. */
  local?: boolean;

  name?: string;
  senderId?: string;
  /** Opens the sender's profile. */
  senderUid?: string;
  avatarUrl?: string;
  wealthLevel?: number;
  wealthClass?: number;
  medalUrl?: string;
  titleUrl?: string;
  pendantUrl?: string;
  nameColors?: string[];
  pkTag?: string;
  /** 1 female; null when the host doesn't say. */
  sex?: number | null;
  namingName?: string;
  namingType?: string;
  /** Seconds. */
  namingExpireAt?: number;
  newFlag?: boolean;
  fishingFlag?: boolean;
  acceptFlag?: boolean;

  notice?: boolean;
  rowLayout?: 'inline' | 'join' | 'card';
  cardStyle?: MiningChatCardStyle;
  cardTitle?: string;
  cardDescription?: string;
  cardImageUrl?: string;
  cardAvatar?: string;
  cardAvatars?: string[];
  cardSex?: number;
  inviteType?: number;
  /** Of an entering member to the viewer: 1 CP, 2 闺蜜, 3 铁铁, 4 知己, -1 none. */
  relationType?: number;
  giftIconUrl?: string;

  contentColor?: string;
  bgColor?: string;
  borderColor?: string;
  /** Other than 0, the host is asked to draw the bubble. */
  chatFrameId?: number;
  nativeBubble?: MiningNativeBubble;
  /** The host's own handle, sent back with taps. */
  nativeId?: string;
  actions?: MiningChatAction[];
  hasPet?: boolean;
  needShowColon?: boolean;
  showWealthLevel?: boolean;
}
