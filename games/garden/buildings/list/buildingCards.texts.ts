export const texts = {
  daduzaru_building_cond_close_friends: { zh: '拥有{count}个密友', en: 'Have {count} close friends' },
  daduzaru_building_cond_mentor_task: { zh: '完成出师任务', en: 'Complete mentor task' },
  daduzaru_building_cond_cp: { zh: '解锁条件：组成CP关系', en: 'Unlock: Form a CP relationship' },
};
