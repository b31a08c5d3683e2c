import type { Component } from '#engine/scene/Component';

export enum EResourceType {
  LOCAL = 1,
  REMOTE = 2,
}

/** The players' node events are named after these, in lower case. */
export enum EEventType {
  PREPARING = 1,
  LOADED = 2,
  READY = 3,
  COMPLETED = 4,
  ERROR = 5,
  PLAYING = 6,
  PAUSED = 7,
  STOPPED = 8,
  BUFFER_START = 9,
  BUFFER_UPDATE = 10,
  BUFFER_END = 11,
}

export type VideoEvent = Lowercase<keyof typeof EEventType>;

declare module '#engine/scene/Node' {
  interface OwnNodeEvents extends Record<VideoEvent, [player: Component]> {}
}

export enum VideoState {
  ERROR = -1,
  IDLE = 0,
  PREPARING = 1,
  PREPARED = 2,
  PLAYING = 3,
  PAUSED = 4,
  COMPLETED = 5,
}
