/** What every garden shows at once. Its buildings and flowers differ by player, and come with their own sheets. */
export const firstScreen = [
  ...['bar', 'bubble', 'dot', 'knob_gold', 'pill', 'sign_home', 'tag_'].map((name) => `common/${name}`),
  'daduzaru/butler/garden_butler_badge',
  'daduzaru/hud/',
  'daduzaru/map/',
  'daduzaru/platarea/garden_plot_',
  'daduzaru/signin/fishing_ticket',
  'daduzaru/visitor/',
  'spine/daduzaru/effects/mic_red_packet/',
  'spine/daduzaru/effects/planting/',
  'spine/daduzaru/effects/task_claim/',
];
