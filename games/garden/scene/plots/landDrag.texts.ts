export const texts = {
  daduzaru_speed_prop_used_up: { zh: '{name}加速卡已用完', en: '{name} booster used up' },
};
