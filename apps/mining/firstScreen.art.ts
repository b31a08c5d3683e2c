/** What the room shows at once, by the beginnings of the paths. */
export const firstScreen: string[] = [];
