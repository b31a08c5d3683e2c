/** Entries that write into the room's models. What they write stays until the server's own data replaces it. */
import { type Fields, recordsOf } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { Toast } from '#framework/ui/Toast';
import { MOCK_CHAT_AVATAR_URL } from '#games/restaurant/chat/ChatMessage';
import { MapMicLayerView } from '#games/restaurant/map/MapMicLayerView';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { isMemberInMic } from '#games/restaurant/mic/MicState';
import { dataCenter } from '#games/restaurant/models';
import { item, staying, telling } from './items';

/** Short, medium, of two lines, and too long. */
const NICKS = ['阿柚', '爱吃小鱼干', '深夜食堂的老板', '每天都要吃三碗饭的大厨'];
const SPEAKING_MS = 8000;
/** Well within the time after which the model takes a speaker for silent. */
const SPEAKING_TICK_MS = 300;

let speakingTimer: ReturnType<typeof setTimeout> | undefined;
eachProgram(() => {
  speakingTimer = undefined;
});

/** An entry that pushes an event for the first seat with somebody on it, or else for the first seat. */
const mapTip = (label: string, event: string, fieldsFor: (seat: MicSeatData) => Fields) =>
  item(label, () => {
    const { mic, cookEvent } = dataCenter();
    // Occupied means a non-empty `uid` here; a seat with just a `memberId` does not count, unlike
    // in `startSpeaking`.
    const seat = mic.seats.find(({ uid }) => uid) ?? mic.seats[0];
    // Refuses an empty seat list and also a seat whose `micNum` is 0, since the event is addressed
    // by that number.
    if (!seat?.micNum) Toast.show('当前没有可测试的地图麦位');
    else
      cookEvent.applyRestaurantEvent(event, {
        mic_num: seat.micNum,
        event_id: `mock-${Date.now()}`,
        ...fieldsFor(seat),
      });
  });

export const mapItems = [
  mapTip('地图提示·翻面', 'cook_event', () => ({ event_type: 1 })),
  mapTip('地图提示·加油', 'cook_event', () => ({ event_type: 2 })),
  mapTip('地图提示·关小火', 'cook_event', () => ({ event_type: 3 })),
  mapTip('地图提示·请求协助', 'cook_rescue', () => ({ state: 'ask' })),
  mapTip('地图提示·帮忙驱虫', 'bug_card', bugOn),
  item('麦位说话·音浪 8 秒', startSpeaking),
  item('地图昵称·两行', () => {
    const isShown = MapMicLayerView.instance?.applyMockNicks(NICKS, MOCK_CHAT_AVATAR_URL);
    Toast.show(isShown ? '地图昵称已换成短名 / 两行 / 超长' : '地图麦位未就绪');
  }),
  staying('牌匾·营业额飞字', flyRevenue),
];

export const audienceItem = telling('在线人数·999', '在线人数·999（公屏 Half）', fillAudience);

/**
 * The fields of a bug on this seat's pot. `order_id` stays undefined when the seat has no order,
 * and `memberId` steps in for an empty `uid`. The expiry is in whole seconds, three minutes ahead:
 * at 1,700,000,000,500 ms it is 1,700,000,180.
 */
function bugOn({ micNum, uid, memberId }: MicSeatData): Fields {
  return {
    order_id: dataCenter().cookSeatRoom.getByMic(micNum)?.orderId,
    member_id: uid || memberId,
    attacker_family_name: '隔壁厨房',
    attacker_nickname: '捣蛋鬼',
    attacker_avatar_url: MOCK_CHAT_AVATAR_URL,
    progress: 0,
    expire_at: Math.floor(Date.now() / 1000) + 180,
  };
}

/** Has all who sit on a seat speak. It outlasts the panel, and ends early when the seats are rebuilt. */
function startSpeaking(): void {
  // Ends the run before this one, so that a second tap starts the 8 seconds anew instead of
  // leaving two chains of ticks.
  clearTimeout(speakingTimer);
  const { mic } = dataCenter();
  const chosen = mic.seats.filter((seat) => !seat.levelLocked && (seat.memberId || seat.uid));
  const deadline = Date.now() + SPEAKING_MS;
  const tick = () => {
    // Compares seat objects, not ids: once the model has put new objects in its list, the chosen
    // ones are no longer found and the run ends.
    const kept = chosen.filter((seat) => mic.seats.includes(seat));
    // With a tick every 300 ms, the last to speak comes at about 7,800 ms; the one at 8,100 finds
    // the deadline passed and sets no further timer.
    if (kept.length === 0 || Date.now() > deadline) return;
    for (const seat of kept) mic.applyRtcSpeak(seat.memberId || seat.uid);
    speakingTimer = setTimeout(tick, SPEAKING_TICK_MS);
  };
  // The first tick runs at once. With nobody chosen it returns before it sets a timer, and just
  // the toast remains.
  tick();
  Toast.show(chosen.length > 0 ? '麦上用户模拟说话 8 秒，结束后自动恢复' : '请先让用户上麦，再测试说话音浪');
}

function flyRevenue(): void {
  const plaque = PlaqueRevenueView.instance;
  // The event carries the new total along with the gain. A plaque without its data yet counts as
  // 128,000, which gives 136,000 with a delta of 8,000.
  const [base, delta] = [plaque?.isHydrated ? plaque.revenue : 128000, 8000];
  dataCenter().cookEvent.applyRestaurantEvent('revenue_fly', {
    from_member: { member_id: 123 },
    family_amount: base + delta,
    delta,
  });
}

function fillAudience(): void {
  const { restaurant, layout } = dataCenter();
  // An explicit `isInMic` outranks `mic_state`, which decides just when the flag is neither true
  // nor false. The made-up rows below carry false, so a second run drops them from the snapshot
  // instead of piling up another 999.
  const seated = recordsOf(restaurant.roomSnapshot, 'member_list').filter(
    ({ isInMic, mic_state }) => isInMic === true || (isInMic !== false && isMemberInMic(mic_state)),
  );
  const audience = Array.from({ length: 999 }, (_, k) => ({
    id: `mock_aud_${k}`,
    member_id: `mock_aud_${k}`,
    avatar_url: k === 0 ? MOCK_CHAT_AVATAR_URL : '',
    isInMic: false,
    is_hidden: false,
    mic_state: 0,
  }));
  layout.setLayoutMode(LayoutMode.Half);
  // Seated members stay, ahead of the made-up ones, so the list is 999 longer than the number
  // seated. The other fields of the room are carried over.
  restaurant.replaceRoom({ ...restaurant.roomSnapshot, member_list: [...seated, ...audience] });
}
