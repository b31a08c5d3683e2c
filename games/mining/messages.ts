import { messagesOf } from '#framework/bridge/messages';

export {
  EWebGamePageEvent,
  HostEvent,
  MiningMessage,
  MiningMessageBack,
  MiningPush,
} from '#framework/bridge/messages';

/** The message names that this game shares with its host. */
export const { EWebGameEvent, EWebGameEventBack, EWebSocketMessageType } = messagesOf('M');
