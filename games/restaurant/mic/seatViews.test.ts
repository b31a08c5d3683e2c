import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { textsIn } from '#engine/testing/shown';
import { build, type NodeSpec } from '#engine/view/build';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { dataCenter } from '#games/restaurant/models';
import type { CookEventTip } from '#games/restaurant/session/cooking/CookEventTip';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { OnlineAudienceEntryView } from './audience/OnlineAudienceEntryView';
import { MicModel } from './MicModel';
import { micSeatCell, micStrip, onlineAudienceEntry } from './mic.prefab';
import { formatMicReleaseLabel } from './seat/MicReleaseBubbleView';
import { MicSeatCellView } from './seat/MicSeatCellView';
import { buildMicStripSeats } from './strip/MicStripSeats';
import { MicStripView } from './strip/MicStripView';

let room: RoomFixture;
beforeEach(async () => {
  room = await startRoom();
});
afterEach(() => room.game.dispose());

const show = (spec: NodeSpec) => room.game.root.addChild(build({ ...spec, x: 360, y: 800 }));

/** Seats from 1 on, taken by the members 101 and so on. */
const seatsOf = (count: number) =>
  MicModel.projectSeats({
    mic_areas: Array.from({ length: count }, (_, i) => ({
      mic_num: i + 1,
      mic_cook_type: 1,
      uid: `u${101 + i}`,
      member_id: 101 + i,
    })),
  });

describe('a cell', () => {
  const flipOn = (mic_num: number) =>
    room.push('cook_event', { mic_num, event_id: 5, event_type: 1, expire_at: Date.now() + 3000 });

  it('shows the tip of its own seat, also one that came while it was hidden, until its time is over', async () => {
    const node = show(micSeatCell());
    const [first, second] = seatsOf(2);
    node.ensure(MicSeatCellView).bind(first!);
    node.active = false;
    flipOn(1);
    node.active = true;
    expect(textsIn(node)).toEqual(['炸', '快翻面']);
    node.ensure(MicSeatCellView).bind(second!);
    expect(textsIn(node)).toEqual(['炸']);
    node.ensure(MicSeatCellView).bind(first!);
    await room.game.play(3.5);
    expect(textsIn(node)).toEqual(['炸']);
    expect(dataCenter().cookEvent.tips).toEqual([]);
  });

  it('shows none where its host does, and nothing of its sitter once it is emptied', () => {
    const node = show(micSeatCell({ cookEventTipEnabled: false }));
    node.ensure(MicSeatCellView).bind({ ...seatsOf(1)[0]!, speaking: true });
    flipOn(1);
    const shown = () =>
      node.children.filter((child) => child.active && child.width > 0).map(({ name }) => name);
    expect(textsIn(node)).toEqual(['炸']);
    expect(shown()).toEqual(['SpeakWave', 'Avatar', 'AvatarRing', 'AvatarFrame', 'Tag', 'SpeakBadge']);
    node.ensure(MicSeatCellView).unbind();
    expect(shown()).toEqual(['Empty', 'AvatarFrame']);
  });

  it.each([
    [61_200, '1:02'],
    [400, '0:01'],
    [600_000, '10:00'],
  ])('writes %i ms until the release as %s', (left, clock) => {
    expect(formatMicReleaseLabel(1000 + left, 1000)).toBe(`${clock}麦位释放`);
  });
});

describe('the strip', () => {
  function stripOf(count: number) {
    const strip = show(micStrip).ensure(MicStripView);
    const clicked = vi.fn();
    strip.setSeatClickHandler((seat) => clicked(seat.micNum));
    strip.setSeats(seatsOf(count));
    const swipe = (x: number, dx: number, dy = 0) =>
      room.game.drag({ x, y: 800 }, { x: x + dx, y: 800 + dy });
    const offset = () => 0 - strip.node.find('content')!.toWorld().x;
    return { strip, clicked, swipe, offset };
  }

  it('lists the viewer, then who needs help, then by closeness and number', () => {
    const tip = (type: CookEventTip['type'], micNum: number, more = {}) => ({
      type,
      micNum,
      expireAtMs: 0,
      ...more,
    });
    const seats = seatsOf(8).map((seat) => (seat.micNum === 8 ? { ...seat, uid: undefined } : seat));
    dataCenter().restaurant.applyJoinRoomSnapshot({
      room: { member_list: [{ uid: 'u104', intimacy_relation: 1 }] },
      self_uid: '',
      self_member_id: '107',
      relations: { 103: { is_friend: true } },
    });
    const tips = [
      tip('bug', 6),
      tip('rescue', 16, { memberId: '105' }),
      tip('flip', 2),
      tip('rescue', 2, { expireAtMs: Date.now() - 1 }),
    ];
    expect(buildMicStripSeats({ seats, tips }).map(({ micNum }) => micNum)).toEqual([7, 5, 6, 4, 3, 1, 2]);
  });

  it.each([
    ['a slip of 10', 216, -10, 0, [[2]]],
    ['a drag of 13', 216, -13, 0, []],
    ['a release 13 higher', 216, 0, 13, []],
    ['the padding near the first', 30, 0, 0, [[1]]],
    ['the room after the last', 560, 0, 0, []],
  ])('tells taps from others: %s', async (_, x, dx, dy, calls) => {
    const { clicked, swipe } = stripOf(4);
    await swipe(x, dx, dy);
    expect(clicked.mock.calls).toEqual(calls);
  });

  it('scrolls to its end with few cells, each on its own seat, and keeps its place within a shorter list', async () => {
    const { strip, clicked, swipe, offset } = stripOf(24);
    await swipe(700, -5000);
    expect(offset()).toBeCloseTo(2400);
    expect(strip.activeCellCount + strip.pooledCellCount).toBeLessThanOrEqual(11);
    const cells = strip.node.find('content')!.children.filter((node) => node.active);
    for (const node of cells)
      expect(node.x).toBe(88 + 128 * (node.ensure(MicSeatCellView).data!.micNum! - 1));
    await swipe(632, 0);
    expect(clicked.mock.calls).toEqual([[24]]);
    strip.setSeats(seatsOf(6));
    expect([offset(), strip.activeCellCount]).toEqual([96, 6]);
  });

  it('leaves the place under the red packet free, and gives it back', async () => {
    const { strip, clicked, swipe, offset } = stripOf(5);
    const packet = room.game.root.addChild(new Node('Packet'));
    packet.setSize(84, 84);
    const places = () => strip.node.find('content')!.children.map(({ x }) => (x - 88) / 128);
    const standAt = (y: number) => {
      packet.setPosition(360, y);
      strip.keepClearOf(packet);
      return places();
    };
    expect([standAt(905), standAt(895)]).toEqual([
      [0, 1, 2, 3, 4],
      [0, 1, 3, 4, 5],
    ]);
    for (const x of [216, 344, 472]) await swipe(x, 0);
    expect(clicked.mock.calls).toEqual([[2], [3]]);
    await swipe(700, -500);
    expect([offset(), standAt(895), standAt(1500), offset()]).toEqual([
      96,
      [0, 1, 3, 4, 5],
      [0, 1, 2, 3, 4],
      0,
    ]);
  });

  it('marks speakers by who they are, not by their place', () => {
    const { strip } = stripOf(3);
    strip.applySpeaking(
      seatsOf(3)
        .map((seat, i) => ({ ...seat, speaking: i === 0 }))
        .reverse(),
    );
    const badges = strip.node.find('content')!.children.map((cell) => cell.find('SpeakBadge')!.active);
    expect(badges).toEqual([true, false, false]);
  });
});

it('counts the audience, and gives way to the full sheet, the station and the top bars', () => {
  const entry = show(onlineAudienceEntry).ensure(OnlineAudienceEntryView);
  entry.applyFromMemberList([
    { mic_state: 3 },
    { mic_state: 1, isInMic: false },
    { mic_state: 3, is_hidden: 1 },
    { mic_state: 2 },
    { mic_state: 3, isInMic: true },
    null,
  ]);
  expect(textsIn(entry.node)).toEqual(['2在线']);
  for (const count of [3, 999, 12_345]) {
    entry.applyFromMemberList(Array.from({ length: count }, () => ({ mic_state: 3 })));
    const [badge, words] = ['BadgeBg', 'CountLabel'].map((name) => entry.node.find(name)!.worldBounds());
    expect(words!.x + words!.width).toBeLessThanOrEqual(badge!.x + badge!.width - 8);
  }
  const shownIn = () =>
    Object.values(LayoutMode).filter((mode) => {
      entry.applyLayoutMode(mode);
      return entry.node.active;
    });
  expect(shownIn()).toEqual(['half', 'mini']);
  entry.setCookStationOpen(true);
  expect(shownIn()).toEqual(['half']);

  // A keyboard lifts the sheet: first to right below the rating, then further.
  const room = LayoutMetrics.visibleHeight - LayoutMetrics.topChromeHeight - entry.node.height;
  const shownAbove = [room - 4, room].map((sheetTop) => {
    entry.applyLayoutMode(LayoutMode.Half, 500, sheetTop - 500);
    return entry.node.active;
  });
  expect(shownAbove).toEqual([true, false]);
});
