/** On the bus: the host has entered a room again, the same or another, and the models tell of that one now. */
export const RESTAURANT_SESSION_REFRESHED = 'qz_restaurant_session_refreshed';
/** On the bus: the host has uncovered the room. Who may listen too late asks the bridge's latch. */
export const RESTAURANT_ROOM_DISPLAYED = 'restaurant_room_displayed';

declare module '#framework/core/EventManager' {
  interface BusEvents {
    [RESTAURANT_SESSION_REFRESHED]: null;
    [RESTAURANT_ROOM_DISPLAYED]: null;
  }
}
