/** The pictures that the room shows at its start, by the beginnings of their paths. */
export const firstScreen = ['restaurant/ui/top/ic_', 'restaurant/ui/sheet/'];
