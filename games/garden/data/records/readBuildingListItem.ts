/*
 * Reads an entry of the server's building list field by field into a `GardenBuildingListItem`.
 * Small readers each check one kind of value and give undefined for what doesn't fit, and
 * `withoutGaps` then takes those fields out of the record. Nested conditions, materials and
 * members go through the same two steps in readers of their own. `sentText` is also used outside
 * this module, for the descriptions of placed buildings.
 */
import {
  asRecord,
  type Fields,
  isRecord,
  optionalNumber,
  recordsOf,
  textOf,
  toText,
  withoutGaps,
} from '#framework/core/helpers/record';
import type {
  GardenBuildingListItem,
  GardenMaterialCostItem,
  GardenRelatedMember,
  GardenUnlockConditionInfo,
} from './GardenBuildingListItem';

// What is missing or damaged stays absent, since cards and map each have their own fallback for it.

const optionalText = (record: Fields, name: string) => textOf(record, name) || undefined;

/** An empty text counts too: a fallback is only for one that is missing. */
export function sentText(record: unknown, name: string): string | undefined {
  // `asRecord` lets callers pass undefined, as `GardenDataMapper.toBuildings` does for a category
  // with nothing placed.
  const value = asRecord(record)[name];
  // Just real strings count: a number sent here gives undefined, whereas `textOf` would turn it
  // into text.
  return typeof value === 'string' ? toText(value) : undefined;
}

/** 1 and 0 count too. */
function optionalFlag(record: Fields, name: string): boolean | undefined {
  const value = record[name];
  // The check comes before `Boolean`, which would make true of any non-empty text, even "false".
  // So 0 gives false, while "1", 2 and null give undefined.
  return typeof value === 'boolean' || value === 0 || value === 1 ? Boolean(value) : undefined;
}

/**
 * An empty array stays an empty list, so "sent but empty" can be told from "not sent", which gives
 * undefined.
 */
const optionalList = <T>(record: Fields, name: string, read: (entry: Fields) => T) =>
  Array.isArray(record[name]) ? recordsOf(record, name).map(read) : undefined;

/**
 * Expects a record, so callers have to check the entry first. It sets no defaults and doesn't test
 * whether the fields agree with one another.
 */
export function readBuildingListItem(item: Fields): GardenBuildingListItem {
  // A null `unlock_condition` is left out like a missing one. `redpacket_amount` is accepted under
  // either of two spellings. `cp` and `status` pass through unchecked, so whoever uses them must
  // test their type.
  return withoutGaps({
    category_id: optionalNumber(item, 'category_id'),
    level: optionalNumber(item, 'level'),
    config_id: optionalNumber(item, 'config_id'),
    name: optionalText(item, 'name'),
    icon_url: optionalText(item, 'icon_url'),
    desc: sentText(item, 'desc'),
    description: sentText(item, 'description'),
    sort_order: optionalNumber(item, 'sort_order'),
    unlock_level: optionalNumber(item, 'unlock_level'),
    next_unlock_level: optionalNumber(item, 'next_unlock_level'),
    building_id: optionalNumber(item, 'building_id'),
    placed: optionalFlag(item, 'placed'),
    display_status: optionalNumber(item, 'display_status'),
    display_status_desc: optionalText(item, 'display_status_desc'),
    building_type: optionalNumber(item, 'building_type'),
    unlock_condition: isRecord(item.unlock_condition) ? readCondition(item.unlock_condition) : undefined,
    unlock_condition_desc: optionalText(item, 'unlock_condition_desc'),
    material_cost_items: optionalList(item, 'material_cost_items', readMaterial),
    redpacket_amount: optionalNumber(item, 'redpacket_amount', 'redpacketAmount'),
    exp_reward: optionalNumber(item, 'exp_reward'),
    is_core_building: optionalFlag(item, 'is_core_building'),
    core_bonus_percent: optionalNumber(item, 'core_bonus_percent'),
    related_members: optionalList(item, 'related_members', readMember),
    cp: item.cp,
    status: item.status,
    enabled: optionalFlag(item, 'enabled'),
  });
}

/**
 * This reader and the two below are constants defined after the function that uses them. That
 * works because they are looked up when it runs; calling it while this module is still loading
 * would fail.
 */
const readCondition = (condition: Fields): GardenUnlockConditionInfo =>
  withoutGaps({
    condition_type: optionalText(condition, 'condition_type'),
    current_value: optionalNumber(condition, 'current_value'),
    required_value: optionalNumber(condition, 'required_value'),
    is_met: optionalFlag(condition, 'is_met'),
  });

/**
 * `count` and `final_count` are read separately: when one is missing, it isn't filled in from the
 * other.
 */
const readMaterial = (material: Fields): GardenMaterialCostItem =>
  withoutGaps({
    name: optionalText(material, 'name'),
    image_url: optionalText(material, 'image_url'),
    count: optionalNumber(material, 'count'),
    final_count: optionalNumber(material, 'final_count'),
    owned_count: optionalNumber(material, 'owned_count'),
  });

const readMember = (member: Fields): GardenRelatedMember =>
  withoutGaps({
    id: optionalText(member, 'id'),
    member_id: optionalNumber(member, 'member_id'),
    avatar_url: optionalText(member, 'avatar_url'),
  });
