/*
 * Defines the mining game's messages as records that list each field with its protobuf number and
 * kind. A record reads and writes the wire form, and the type of the same name is derived from it,
 * so a changed field changes both. Points, ores, hooks, harvests and totals are the building
 * blocks; the state, the events and the end result are put together from them. The numbers are the
 * contract with the server: names may change here, numbers may not, and gaps in them are left as
 * they are.
 */
import {
  bool,
  double,
  type EventOf,
  type Field,
  id,
  list,
  number,
  oneOf,
  optional,
  PbRecord,
  part,
  type RecordOf,
  text,
  texts,
} from '#framework/core/protobuf/PbRecord';

/**
 * What the server of the mining game says. Names in "Ns" are nanoseconds of elapsed round time, points and
 * radii are field units, speeds field units per second.
 */

const ORE_KINDS = ['normal', 'gem', 'chest'] as const;

export const MiningPoint = new PbRecord({ x: double(1), y: double(2) });
export type MiningPoint = RecordOf<typeof MiningPoint>;

export const MotionRule = new PbRecord({ swingPeriodMs: number(1), extendSpeed: double(2) });
export type MotionRule = RecordOf<typeof MotionRule>;

/**
 * MiningOreMap files ores by oreId and skips those without one. The category, spec, kind and
 * radius together choose the local ore definition, whose own radius serves when the one given here
 * isn't positive.
 */
export const MiningOre = new PbRecord(
  {
    oreId: text(1),
    mineralId: id(2),
    kind: oneOf(3, ORE_KINDS),
    center: part(4, MiningPoint),
    radius: double(5),
    weight: double(6),
    coin: number(7),
    silver: number(8),
    status: oneOf(9, ['available', 'carried', 'collected', 'removed']),
    ownerMemberId: id(10),
    sceneEpoch: number(11),
    name: text(13),
    icon: text(14),
    rarity: number(15),
    slotId: number(16),
    category: number(17),
    spec: number(18),
  },
  { emptyIsNone: true },
);
export type MiningOre = RecordOf<typeof MiningOre>;

/**
 * MiningHookMotion works in milliseconds, so the "Ns" values are divided by 1e6 there: a
 * segmentEndsNs of 2500000000 turns the hook at 2500 ms. A 0 there means that the turn isn't
 * known, not that it is due at once.
 */
export const MiningHook = new PbRecord(
  {
    memberId: id(1),
    anchor: part(2, MiningPoint),
    position: part(3, MiningPoint),
    state: oneOf(4, ['swing', 'extend', 'retract']),
    angle: double(5),
    direction: part(6, MiningPoint),
    speed: double(7),
    targetOreId: text(8),
    captureId: text(9),
    segmentStartedNs: number(10),
    returnAtNs: number(11),
    swingStartedNs: number(12),
    /** When a hook that catches nothing turns back. */
    segmentEndsNs: number(13),
  },
  { emptyIsNone: true },
);
export type MiningHook = RecordOf<typeof MiningHook>;

const ChestGift = new PbRecord(
  { giftId: id(1), silver: number(2), name: text(3), icon: text(4) },
  { emptyIsNone: true },
);

const WireChestReward = new PbRecord(
  {
    chestId: id(1),
    name: text(2),
    extraKind: number(3),
    gift: optional(4, ChestGift),
    timeBonusMs: number(5),
  },
  { emptyIsNone: true },
);

/**
 * Without a gift, the gift's texts are empty and its silver is 0. The prefix keeps the gift's name
 * and the chest's own name apart.
 */
export interface ChestReward {
  chestId: string;
  name: string;
  extraKind: 0 | 1 | 2;
  giftId: string;
  giftSilver: number;
  giftName: string;
  giftIcon: string;
  timeBonusMs: number;
}

/** The record is flat, though the gift is a message of its own. */
function chestReward(no: number): Field<ChestReward | undefined> {
  const wire = optional(no, WireChestReward);
  return {
    read: (fields) => {
      const reward = wire.read(fields);
      if (!reward) return undefined;
      const { gift, extraKind, ...rest } = reward;
      // An extraKind outside the known ones becomes 0, so a 3 from the wire reads as 0 and would
      // also be written back as 0.
      return {
        ...rest,
        extraKind: extraKind === 1 || extraKind === 2 ? extraKind : 0,
        giftId: gift?.giftId ?? '',
        giftSilver: gift?.silver ?? 0,
        giftName: gift?.name ?? '',
        giftIcon: gift?.icon ?? '',
      };
    },
    write: (out, reward) => {
      if (!reward) return;
      const { giftId, giftSilver, giftName, giftIcon, ...rest } = reward;
      // Undoes the flattening of read. The gift is always built here, even from empty fields, so a
      // reward that was read without one is handed on with an empty gift.
      const gift = { giftId, silver: giftSilver, name: giftName, icon: giftIcon };
      wire.write(out, { ...rest, gift });
    },
  };
}

/**
 * MiningHarvestBook knows a harvest by its captureId, or by its oreId when that is empty. With
 * both empty it is never announced, and of several such harvests add keeps just the first.
 */
export const MiningHarvest = new PbRecord(
  {
    captureId: text(1),
    oreId: text(2),
    memberId: id(3),
    mineralId: id(4),
    coin: number(5),
    silver: number(6),
    caughtAtNs: number(7),
    returnedAtNs: number(8),
    sceneEpoch: number(9),
    chestReward: chestReward(10),
    name: text(11),
    icon: text(12),
    kind: oneOf(13, ORE_KINDS),
    category: number(14),
    spec: number(15),
    rarity: number(16),
  },
  { emptyIsNone: true },
);
export type MiningHarvest = RecordOf<typeof MiningHarvest>;

/**
 * Holds sums, not increments: the harvest book puts a total from the server in place of its own
 * for that player, and ignores one for a member it doesn't know.
 */
export const PersonalTotal = new PbRecord(
  { memberId: id(1), coin: number(2), silver: number(3), count: number(4) },
  { emptyIsNone: true },
);
export type PersonalTotal = RecordOf<typeof PersonalTotal>;

/**
 * The two ore lists replace all that MiningOreMap held as available and carried. An empty harvest
 * list, however, leaves the harvest book's list as it was.
 */
export const MiningState = new PbRecord(
  {
    instanceTick: number(1),
    elapsedNs: number(2),
    deadlineNs: number(3),
    /** The map's revision; 0 means that there is no map. */
    sceneEpoch: number(4),
    availableOres: list(5, MiningOre),
    carriedOres: list(6, MiningOre),
    hooks: list(7, MiningHook),
    harvests: list(8, MiningHarvest),
    personalTotals: list(9, PersonalTotal),
    phase: oneOf(10, ['playing', 'ended', 'stopped']),
    refreshCount: number(12),
    generatedChestCount: number(13),
    basicAvailableCount: number(14),
    capturedChestCount: number(15),
    backgroundUrl: text(16),
    motionRule: optional(17, MotionRule),
    sfxVolume: double(18),
  },
  { emptyIsNone: true },
);
export type MiningState = RecordOf<typeof MiningState>;

export const HookFired = new PbRecord({
  memberId: id(1),
  acceptedInstanceTick: number(2),
  anchor: part(3, MiningPoint),
  direction: part(4, MiningPoint),
  speed: double(5),
  effectiveElapsedNs: number(6),
  hook: optional(7, MiningHook),
});
export type HookFired = EventOf<typeof HookFired>;

/**
 * The captureId turns up again in HookReturned and in the harvest, and so ties a catch to what it
 * brings home.
 */
export const OreCaught = new PbRecord({
  captureId: text(1),
  oreId: text(2),
  memberId: id(3),
  contactElapsedNs: number(4),
  position: part(5, MiningPoint),
  retractSpeed: double(6),
  sceneEpoch: number(7),
  hook: optional(8, MiningHook),
});
export type OreCaught = EventOf<typeof OreCaught>;

/**
 * The harvest, total and hook can each be undefined, so a reader has to check them one by one.
 */
export const HookReturned = new PbRecord({
  captureId: text(1),
  memberId: id(2),
  success: bool(3),
  harvest: optional(4, MiningHarvest),
  total: optional(5, PersonalTotal),
  /** The round's deadline after this return; 0 when it stays. */
  deadlineNs: number(6),
  returnedAtNs: number(7),
  hook: optional(8, MiningHook),
});
export type HookReturned = EventOf<typeof HookReturned>;

/**
 * MiningOreMap first drops the removed ids, then available ores of an older epoch, and adds the
 * new ones last, so an id that is both removed and added stays. With revision 3, an ore of epoch 2
 * goes but one of epoch 0 is kept. The four count fields bear the names of MiningOreCounts, which
 * lets the whole message be passed to takeCounts.
 */
export const MapRefreshed = new PbRecord({
  refreshCount: number(1),
  mapRevision: number(2),
  effectiveElapsedNs: number(3),
  addedOres: list(4, MiningOre),
  basicAvailableCount: number(5),
  generatedChestCount: number(6),
  removedOreIds: texts(7),
  capturedChestCount: number(8),
});
export type MapRefreshed = EventOf<typeof MapRefreshed>;

/**
 * Its harvests and personalTotals have the shape that takeLists of the harvest book accepts, just
 * as those of a state do.
 */
export const MiningEndResult = new PbRecord({
  instanceId: text(1),
  mineId: number(2),
  configVersion: number(3),
  ruleVersion: number(4),
  reason: oneOf(5, ['time_limit', 'all_collected']),
  harvests: list(6, MiningHarvest),
  personalTotals: list(7, PersonalTotal),
  finishedElapsedNs: number(8),
  deadlineNs: number(9),
  refreshCount: number(11),
  generatedChestCount: number(12),
  capturedChestCount: number(13),
});
export type MiningEndResult = RecordOf<typeof MiningEndResult>;

export const MiningEnded = new PbRecord({ result: optional(1, MiningEndResult) });

/**
 * Carries no angle or time, only the revision of the map.
 */
export const MiningFire = new PbRecord({ sceneEpoch: number(1) });
