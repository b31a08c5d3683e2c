/** The garden's scenes. The last two belong to an earlier game; nothing opens them. */
export const SceneName = {
  Entry: 'Entry',
  DaDuzaru: 'DaDuzaru',
  Battle: 'Battle',
  WorldMap: 'WorldMap',
} as const;
