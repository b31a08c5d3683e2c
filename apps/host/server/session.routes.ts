/*
 * Signs a member in by id and code, and takes in a client's log without keeping it. Both routes
 * are open, since nobody has a token yet when they are asked.
 */
import { findPerson } from './people';
import { fail, type RoutesFile } from './routes';

export const openRoutes: RoutesFile['openRoutes'] = {
  /** Both the host and a game without one sign in here. */
  'POST /auth/v1/login': ({ body, world }) => {
    const person = findPerson(body.id);
    // An unknown id and a wrong code get the same answer, and no token is made for either.
    if (!person || person.code !== body.code) return fail(1001, 'Unknown member or code');
    const token = world.signIn(person);
    const { uid, member_id, nickname, avatar, sex } = person;
    return {
      token,
      user: {
        access_token: token,
        uid,
        member_id: String(member_id),
        nickname,
        avatar,
        sex,
        country: 'China',
        country_code: 'CN',
        currency_symbol: '¥',
        exchange_rate: '1.0',
        channel: 'stand-in',
        codetag: 'varno-3.0.703',
        api_key: '5eed0001',
      },
    };
  },
  'POST /v1/game_center/front_log': () => null,
};
