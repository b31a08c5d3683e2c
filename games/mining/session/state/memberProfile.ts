import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  numberOf,
  toCount,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import type { MicSeatInfo } from '#games/mining/room/mic/MicModel';
import { normalizeMemberSex } from '#games/mining/session/model/normalizeMemberSex';

/** What is unknown while it is empty or 0. */
const NO_LOOKS = {
  nickname: '',
  avatar: '',
  frameUrl: '',
  svgaName: '',
  namingName: '',
  namingType: '',
  namingExpireAt: 0,
  titleUrl: '',
  pendantUrl: '',
  nameColors: [] as readonly string[],
};
type Looks = typeof NO_LOOKS;

/** What is unknown while it is undefined, since 0 is an answer too. */
const TRAITS = ['sex', 'isMengNew', 'isFishingMengNew', 'canAcceptStudent'] as const;
type Traits = Pick<MicSeatInfo, (typeof TRAITS)[number]>;

/** How a member appears on a seat. */
export type MemberProfile = Looks & Traits;
type Source = Partial<MemberProfile> | null | undefined | false;

const isFilled = (value: unknown) =>
  typeof value === 'number'
    ? value > 0
    : (typeof value === 'string' || Array.isArray(value)) && value.length > 0;

/** Each field from the first source that knows it. Looks and traits may trust the sources in different orders. */
export function mergeProfiles(looks: Source[], traits = looks): MemberProfile {
  const valuesOf = (sources: Source[], name: string) => sources.map((source) => asRecord(source)[name]);
  return Object.fromEntries([
    ...Object.entries(NO_LOOKS).map(([name, none]) => [name, valuesOf(looks, name).find(isFilled) ?? none]),
    ...TRAITS.map((name) => [name, valuesOf(traits, name).find((value) => value !== undefined)]),
  ]);
}

/** The type and end of a naming say nothing without its name. */
export function hasContent({ namingType: _, namingExpireAt: __, ...profile }: MemberProfile): boolean {
  return Object.values(profile).some(isFilled) || TRAITS.some((name) => profile[name] !== undefined);
}

/** The record that holds a member's decorations. */
function brandOf(member: unknown): Fields {
  const { brand, state_info, stateInfo, avatar_frame, avatarFrame } = asRecord(member);
  return asRecord(
    brand ??
      firstOf(state_info, 'avatar_frame') ??
      firstOf(stateInfo, 'avatarFrame') ??
      avatar_frame ??
      avatarFrame,
  );
}

/** An address, given as such or in one of a record's fields. */
const addressOf = (value: unknown, ...names: string[]) =>
  toText(isRecord(value) ? firstOf(value, ...names) : value);

/** The avatar of the first record that names one. */
export function avatarOf(...records: unknown[]): string {
  const named = records
    .map((record) => firstOf(record, 'avatar', 'avatar_url'))
    .find((value) => value !== undefined);
  return sanitizeImageUrl(addressOf(named, 'url'));
}

/** By field: its names in the decorations' holder, and on the member itself. */
const NAMES = {
  avatar: [[], ['avatar', 'avatar_url']],
  namingName: [[], ['naming_name', 'namingName']],
  namingType: [[], ['naming_type', 'namingType']],
  namingExpireAt: [[], ['naming_expire_at', 'namingExpireAt']],
  frameUrl: [['decorate'], ['decorate']],
  svgaName: [['svga_name', 'svgaName'], []],
  titleUrl: [['title'], ['title']],
  pendantUrl: [['pendant'], ['pendant']],
  nameColors: [
    ['color_nick', 'colorNick', 'nickColors'],
    ['color_nick', 'nameColors'],
  ],
} satisfies Partial<Record<keyof Looks, [inBrand: string[], onMember: string[]]>>;

/** What a member's or a seat's record says by itself. */
export function readProfile(member: unknown): MemberProfile {
  const brand = brandOf(member);
  const field = (name: keyof typeof NAMES) =>
    firstOf(brand, ...NAMES[name][0]) ?? firstOf(member, ...NAMES[name][1]);
  const image = (value: unknown) => addressOf(value, 'url', 'image_url', 'image', 'decorate');
  const trait = (...names: string[]) => {
    const value = firstOf(member, ...names);
    const number = typeof value === 'boolean' ? Number(value) : toNumber(value, Number.NaN);
    return Number.isFinite(number) ? toCount(number) : undefined;
  };
  const colors = field('nameColors');
  return {
    nickname: toText(firstOf(member, 'nickname')),
    avatar: avatarOf(member),
    frameUrl: addressOf(field('frameUrl'), 'url', 'image', 'icon'),
    svgaName: toText(field('svgaName')),
    namingName: toText(field('namingName')),
    namingType: toText(field('namingType')),
    namingExpireAt: numberOf(member, NAMES.namingExpireAt[1]),
    titleUrl: image(field('titleUrl')),
    pendantUrl: image(field('pendantUrl')),
    nameColors: Array.isArray(colors) ? colors.map(toText).filter(Boolean) : [],
    sex: normalizeMemberSex(firstOf(member, 'sex')),
    isMengNew: trait('is_meng_new', 'isMengNew'),
    isFishingMengNew: trait('is_fishing_meng_new', 'isFishingMengNew'),
    canAcceptStudent: trait('can_accept_student', 'canAcceptStudent'),
  };
}

/** The fields that a member's record names, even as empty: that is how a decoration is taken off. */
export function namedLooks(member: Fields): Partial<Looks> {
  const brand = brandOf(member);
  const profile = readProfile(member);
  const named = Object.entries<string[][]>(NAMES).filter(
    ([, [inBrand = [], onMember = []]]) =>
      (member.brand === null && inBrand.length > 0) ||
      inBrand.some((name) => name in brand) ||
      onMember.some((name) => name in member),
  );
  return Object.fromEntries(named.map(([name]) => [name, Reflect.get(profile, name)]));
}

/** A profile as a seat carries it. */
export const onSeat = (profile: MemberProfile) => ({ ...profile, nickname: profile.nickname || undefined });
