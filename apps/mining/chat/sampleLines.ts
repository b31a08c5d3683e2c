import { hostPicture } from '#apps/host/hostPicture';
import type { Fields } from '#framework/core/helpers/record';

/** For tests: a line of each kind as a host sends it, but for its id. `origin` is where the stand-in's pictures are. */
export function sampleLines(origin: string) {
  const picture = (name: string) => origin + hostPicture(name);
  const ayou = {
    id: 'ayou',
    member_id: 11,
    nickname: '阿柚',
    sex: 1,
    avatar_url: picture('common/avatar_4'),
  };
  const muzi = { id: 'muzi', member_id: 12, nickname: '木子', avatar_url: picture('common/avatar_3') };
  const decorated = {
    ...ayou,
    wealth_info: { wealth_lv: 36, wealth_class: 6 },
    medal: { medal_img: picture('common/star') },
    brand: {
      title: picture('common/crown'),
      color_nick: ['#7FE3FF', '#FF9AD5'],
      pendant: { image_url: muzi.avatar_url },
    },
    pk_tag: '常胜将军',
    naming_name: '木子的',
    naming_type: 'cp',
    naming_expire_at: 2 ** 40,
    show_accept_student: true,
  };
  const gift = {
    name: '小皇冠',
    price: 520,
    icon_url: picture('common/crown'),
    extra: { intimacy_relation: 1 },
  };
  const gift_send = { member: ayou, gift, targets: [{ ...muzi, gift_num: 2 }] };
  const buttons = (...texts: string[]) => ({
    nativeId: 'handle',
    actions: texts.map((text, i) => ({
      kind: text === '复制' ? 'copy' : `do${i}`,
      text,
      enabled: text !== '已过期',
    })),
  });
  const leader = { ...muzi, location: { province: '浙江' } };
  const room = {
    ext: { leader, game_card: { area: '一区', nickname: '挖矿小能手' } },
    online_avatar_list: [ayou.avatar_url, muzi.avatar_url],
  };

  return {
    tip: { metaType: 'tips' },
    text: { member: ayou, text: '@木子 快来挖矿', mentions: [{ id: 'muzi', start: 0, end: 3 }] },
    decorated: {
      member: decorated,
      text: '今天手气不错，一钩子就抓到了最大的那颗钻石！',
      bgColor: '#5FB9F0',
    },
    reply: { member: muzi, text: '来了', quote: { sender_nickname: '阿柚', meta_type: 'image' } },
    failed: { member: muzi, text: '没发出去', localMsgId: 'unsent', sendStatus: 3 },
    rejected: { member: muzi, text: '加我', localMsgId: 'risky', riskRejected: true },
    image: { member: ayou, metaType: 'image', meta: { url: picture('card_mining'), w: 240, h: 180 } },
    dice: { member: { ...muzi, is_meng_new: 1 }, metaType: 'dice', text: '5' },
    framed: { member: muzi, text: '我的气泡', chatFrameId: 2, nativeId: 'framed' },
    buttons: { member: ayou, text: '一起玩吗', ...buttons('同意', '已过期') },
    giftTip: { member: ayou, metaType: 'gift_tip', text: '送出小皇冠', gift_send },
    entry: { member: { ...muzi, wealth_info: { wealth_lv: 8 } }, metaType: 'join_room', relationType: 3 },
    gift: { metaType: 'send_gift', gift_send, selfUid: 'ayou' },
    keepsake: { metaType: 'keepsake_gift', gift_send },
    friend: { metaType: 'add_friend_apply', sender: ayou, receiver: muzi, showType: 1 },
    follow: { metaType: 'follow', member: ayou, ...buttons('回碰') },
    attention: { metaType: 'attention', member: muzi, ...buttons('关注') },
    task: {
      metaType: 'host_mic_reward_invite',
      host_mic_reward_invite: { member: muzi, on_live_mins: 5, reward_score: 30 },
      ...buttons('去邀请'),
    },
    invite: {
      metaType: 'invite_league_to_room',
      member: ayou,
      ext: { title_theme: '周末矿工局', desc: '就差你了', n_type: 7 },
      ...buttons('加入'),
    },
    fleet: { metaType: 'fleet_invite', room, ...buttons('复制') },
  } satisfies Record<string, Fields>;
}
