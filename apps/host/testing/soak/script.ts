import type { StorageTrouble } from './storage';
import type { Texts } from './texts';

/** A script is all that a run did, so that it can be played again, and with less. */
export interface Script {
  /** An index in `people`. */
  player: number;
  /** One of the game's `starts`. */
  start: string;
  /** The member whom the host names at the start. */
  target?: number;
  /** What members have written; see `TEXTS`. */
  texts?: Texts;
  /** What is wrong with the page's storage. */
  storage?: StorageTrouble;
  /** The first is the start. */
  steps: Step[];
}

/** What the random player does, and how often; some only where the climate says so. */
export const ACTS = {
  tap: 50,
  doubleTap: 7,
  twoFingers: 5,
  hold: 2,
  carry: 7,
  drag: 3,
  seek: 4,
  lostFinger: 1,
  back: 4,
  hide: 1,
  wait: 3,
  notice: 2,
  expireTokens: 1,
  resize: 0.5,
  away: 0,
  clock: 0,
};

export type Act = keyof typeof ACTS;

export interface Step {
  act: Act | 'start' | 'calm' | 'reopen';
  spots?: Spot[];
  what?: string;
  seconds?: number;
  /** Seconds that pass afterwards. */
  pause?: number;
  mishaps?: Mishap[];
}

/** A place in a node's box, from 0 to 1; in the screen where no node is named. */
export type Spot = [node: string, x: number, y: number];

/** What befalls the next thing of a route, after `skip` others. */
export interface Mishap {
  /** The end of a request's path, "push", the type of the host's answer, or a file's name. */
  route: string;
  skip?: number;
  /** Seconds on the way to where it comes from, and on the way back. */
  there?: number | 'lost';
  back?: number | 'lost';
  /** A code from 1000 on is the server's own refusal; one below is an HTTP status. */
  refuse?: number;
  /** "somewhere" until it is there to be spoilt. */
  spoil?: Damage | 'somewhere';
  /** Only the first half of a file comes. */
  cut?: true;
  /** The host answers a second time. */
  twice?: true;
}

/** Where an answer is spoilt, and with what; without a value the field is dropped. */
export type Damage = [path: string, value?: unknown];
