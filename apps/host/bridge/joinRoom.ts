import { textOf } from '#framework/core/helpers/record';
import type { Reply } from './messages';

/** The host joins the room for the game and hands on what the server says of it. */
export const joinRoom =
  (answer: string): Reply =>
  async (_, host) => {
    const user = await host.userInfo();
    const room = await host.post('/v1/room_intimate/join_room', {});
    return {
      type: answer,
      data: {
        code: room ? 0 : 2,
        msg: '',
        fromServer: true,
        degraded: false,
        data: room && {
          room,
          self_uid: textOf(user, 'uid'),
          self_member_id: textOf(user, 'member_id'),
          self_family_id: textOf(room, 'family_id'),
          relations: {},
        },
      },
    };
  };
