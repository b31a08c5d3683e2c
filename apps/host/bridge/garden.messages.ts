import { VISIT_ROUTE } from '#apps/host/server/garden/visitRoute';
import { findPerson, people } from '#apps/host/server/people';
import { yuan } from '#framework/core/helpers/format';
import { asRecord, type Fields, listOf, numberOf, textOf } from '#framework/core/helpers/record';
import { gameEvent, type HostFacts, type MessagesFile, noted, relayed } from './messages';
import { namePage } from './sheets/pageSheet';

const gardenEvent = (event: string, more = {}) => gameEvent(`DaDuzaru_Native2Vantor_${event}`, more);

/** The hosts whose game started in a friend's garden, and hasn't been at home since. */
const startedAway = new WeakSet<HostFacts>();

function visit(host: HostFacts, id: string): void {
  host.target = id;
  host.restart();
}

/** The finest garden that has something to pluck, or else the finest of all. */
async function visitBestFriend(host: HostFacts): Promise<undefined> {
  const friends = listOf(await host.get('/live/v1/qz_garden/steal/friends'), 'friends')
    .map(asRecord)
    .sort((a, b) => numberOf(b, 'garden_level') - numberOf(a, 'garden_level'));
  visit(host, textOf(friends.find((friend) => friend.can_steal) ?? friends[0], 'user_id'));
}

export const replies: MessagesFile['replies'] = {
  PL_GetTargetShowEncryptedUserId: (_, host) => {
    const owner = findPerson(host.target);
    // A visit lasts for one start; the next one is at home again.
    host.target = '';
    if (owner) startedAway.add(host);
    return {
      type: 'GC_GetTargetShowEncryptedUserIdBack',
      data: { encrypted_user_id: owner?.uid ?? '', member_id: owner?.member_id ?? 0 },
    };
  },
  'DaDuzaru_Business_Event/qz_garden_jump_route': async (data, host) => {
    if (data.jump_route === VISIT_ROUTE) return visitBestFriend(host);
    const [, kind] = /come_from=(\w+_building)/.exec(textOf(data, 'jump_route')) ?? [];
    if (kind) {
      // The player comes back from the room with the relation that a building asked for.
      await host.post('/stand-in/relation-room', { kind });
      return gardenEvent('GardenVisible');
    }
    // The player is back from the room at once, with some minutes on the mic.
    if (textOf(data, 'jump_route').includes('mic_reward_popup')) {
      await host.post('/stand-in/mic', {});
      return gardenEvent('GardenVisible');
    }
    // Only the guides to the first payout name a guide; they go on as if it had been made on the host's page.
    if (!data.guide) return namePage('App 页面')(data, host);
    const cents = numberOf(await host.post('/stand-in/payout', {}), 'paid');
    if (cents > 0) host.sheets.toast(`${yuan(cents)}元已提现到账`);
    return gardenEvent('CashSuccess');
  },
  'DaDuzaru_Business_Event/qz_garden_add_playmate': async (data, host) => {
    const id = textOf(data, 'id');
    await host.post('/stand-in/playmate', { id });
    return gardenEvent('AddPlaymateResult', { id });
  },
  // A game that started away loads its butler and its pavilions only when it is told that the garden shows.
  'DaDuzaru_Business_Event/qz_garden_change_full_screen': (data, host) =>
    data.is_open === false && startedAway.delete(host) ? gardenEvent('GardenVisible') : undefined,
  ...noted(
    'DaDuzaru_Business_Event/qz_garden_open_cp_house',
    'DaDuzaru_Business_Event/qz_garden_steal_pluck_done',
    'qz_garden_dataStatics',
    'qz_garden_apmStatics',
  ),
};

export const notices: MessagesFile['notices'] = {
  'Garden shown': gardenEvent('GardenVisible'),
  'Garden hidden': gardenEvent('GardenInvisible'),
  'Garden tab shown': gardenEvent('GardenTabVisible'),
  'Open buildings': gardenEvent('OpenBuilding'),
  'Open butler': gardenEvent('OpenButler'),
  'Cash paid out': gardenEvent('CashSuccess'),
  'Signed in again': gardenEvent('LoginSuccess'),
  'Profile changed': gardenEvent('ProfileUpdated'),
  'Red packet received': relayed({ msgType: 'GARDEN_GET_RED_PACKET' }),
  'Playmate agreed': relayed({
    msgType: 'PAID_BUILD_RELATION_APPLYING',
    is_friend: true,
    nickname: '阿柚',
    avatar: '',
  }),
};

/** Changes the garden on the server, and has the game load it again. */
const change = (path: string, body: Fields) => async (host: HostFacts) => {
  await host.post(`/stand-in/${path}`, body);
  host.tell(gardenEvent('GardenVisible'));
};

const growth = (pace: string) => change('growth', { pace });

async function nextSignIn(host: HostFacts): Promise<void> {
  await host.post('/stand-in/next-sign-in', {});
  host.tell(gardenEvent('GardenVisible'));
}

const openWith = (id: string) => (host: HostFacts) => visit(host, id);

const refusal =
  (method: string, path: string, code: number, message = '') =>
  (host: HostFacts) =>
    host.post('/stand-in/refusal', { route: `${method} /live/v1/qz_garden/${path}`, code, message });

export const switches: MessagesFile['switches'] = {
  'Go to': {
    'own garden': openWith(''),
    ...Object.fromEntries(people.map((person) => [person.nickname, openWith(person.uid)])),
  },
  Growth: { 'under two minutes': growth('quick'), real: growth('real') },
  Gift: {
    nothing: () => {},
    'flowers for buildings': change('riches', { level: 1 }),
    'flowers and level 19': change('riches', { level: 19 }),
    'a red packet': (host) => host.post('/stand-in/red-packet', {}),
  },
  Relations: {
    'a close friend and a couple': change('relations', { state: 'some' }),
    'all: every building opens': change('relations', { state: 'all' }),
    'none: buildings go dull': change('relations', { state: 'none' }),
  },
};

async function beginAsNewcomer(host: HostFacts): Promise<void> {
  await host.post('/stand-in/newcomer', {});
  visit(host, '');
}

export const actions: MessagesFile['actions'] = {
  'My garden': {
    'begins anew, with the guide': beginAsNewcomer,
    'skips to the next sign-in': nextSignIn,
  },
};

export const faults: MessagesFile['faults'] = {
  'Refuse once': {
    nothing: () => {},
    'harvest: not ripe': refusal('POST', 'land/harvest', 5106),
    'build: too few flowers': refusal('POST', 'building/build', 5303),
    'direction: chosen already': refusal('POST', 'building/set_growth_direction', 5304),
    'shop: still loading': refusal('GET', 'shop/list', 5205),
    'purchase: bad id': refusal('POST', 'shop/purchase', 5100, 'ClientReqID is invalid'),
    'sale: too few flowers': refusal('POST', 'bag/sell', 5202),
    'butler: busy': refusal('POST', 'land/butler_batch_harvest', 5708),
    'butler: claim fails': refusal('POST', 'butler/pending/confirm', 5706),
    'pluck: none left today': refusal('POST', 'steal/pluck', 5511),
  },
};
