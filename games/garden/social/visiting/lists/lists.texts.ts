export const texts = {
  daduzaru_friend_playing_title: { zh: '好友在玩', en: 'Friends Playing' },
  daduzaru_friend_playing_playmate_section: { zh: '推荐玩伴', en: 'Recommended Playmates' },
  daduzaru_friend_playing_playmate_subtitle: {
    zh: '添加玩伴后，就可以偷Ta的花啦～',
    en: 'Add a playmate to steal their flowers~',
  },
  daduzaru_visitor_record_title: { zh: '访客记录', en: 'Visitor Records' },
};
