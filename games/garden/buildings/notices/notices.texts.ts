/**
 * Holds the Chinese and English words of the building reminders and of the mentor task help, by
 * text key. The reminder popup fills {name} with the building's name. The keys of the mentor steps
 * are put together at run time from the entries of MENTOR_STEPS and the endings _title and _desc,
 * so a search for a whole key finds no caller, and renaming a step means renaming its two keys
 * here too.
 */
export const texts = {
  daduzaru_build_reminder_title: { zh: '提醒', en: 'Reminder' },
  daduzaru_building_dusty_reminder_message: {
    zh: '你的【{name}】落灰了，快去组建关系让建筑重新光亮起来吧',
    en: 'Your [{name}] has gone dull. Build relationships to light it up again.',
  },
  daduzaru_building_dusty_reminder_ok: { zh: '知道了', en: 'Got it' },
  daduzaru_build_reminder_message: {
    zh: '{name}长满杂草，荒废中，快去建造打造你的专属花园吧',
    en: '{name} is overgrown and abandoned. Build it to create your own garden.',
  },
  daduzaru_build_reminder_view: { zh: '去查看', en: 'View' },
  daduzaru_mentor_task_help_title: { zh: '如何完成出师任务', en: 'How to Complete Mentorship' },
  daduzaru_mentor_task_step_mic_title: { zh: '进房上麦', en: 'Join the Mic' },
  daduzaru_mentor_task_step_mic_desc: { zh: '在房间与主持人互动', en: 'Interact with a host in a room' },
  daduzaru_mentor_task_step_family_title: { zh: '加入家族', en: 'Join a Family' },
  daduzaru_mentor_task_step_family_desc: { zh: '接受主持人邀请，加入家族', en: "Accept a host's invitation" },
  daduzaru_mentor_task_step_choose_title: { zh: '选择师傅', en: 'Choose a Mentor' },
  daduzaru_mentor_task_step_choose_desc: { zh: '选择一名主持人完成拜师', en: 'Choose a host as your mentor' },
  daduzaru_mentor_task_step_graduate_title: { zh: '完成出师', en: 'Graduate' },
  daduzaru_mentor_task_step_graduate_desc: {
    zh: '完成出师任务，解锁师徒堂',
    en: 'Complete tasks to unlock Mentor Hall',
  },
  daduzaru_mentor_task_go_room: { zh: '去房间找师傅', en: 'Find a Mentor' },
};
