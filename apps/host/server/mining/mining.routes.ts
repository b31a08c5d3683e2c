/*
 * Maps the HTTP requests of the mining game to the modules that do the work. Requests of the game
 * client first pass a check that the room is a mining room and that the person's line is not cut;
 * the host's own questions and the test switches pass the first check alone. Tickets and relations
 * belong to persons and not to a room, so those routes work on the world directly. Handlers hold
 * no state and leave most checks of their input to the modules they call.
 */
import { findPerson } from '#apps/host/server/people';
import { memberOf } from '#apps/host/server/room/Room';
import { roomOf } from '#apps/host/server/room/roomOf';
import { fail, type Request, type Route, routesOn } from '#apps/host/server/routes';
import { movieFile } from '#art/build/movieFile';
import { listOf, numberOf, textOf, toCount, toFlag } from '#framework/core/helpers/record';
import { MINING_ROUND_SECONDS } from '#games/mining/match/MiningChallengePolicy';
import { openDoubles } from './books';
import { avatarFrame } from './catalogue';
import { avatarFrameMovie } from './frames.art';
import { search, searchState, summon, summonsState } from './guests';
import { takeInput } from './inputs';
import { pick, reportNoTickets, setReady } from './lobby';
import { isUnderWay, type Match, matchIn } from './Match';
import { catchUp } from './play';
import { bondOf, relationRecord } from './relations';
import { roomState } from './reports';
import { addTickets, ticketsOf } from './tickets';
import { endByFault, endStage, sendPartnerOff, takeSeat, tie } from './wishes';

function matchOf(request: Request) {
  const room = roomOf(request);
  return room.plan.game === 'mining' ? matchIn(room) : fail(7001, '这不是挖矿房间');
}

/**
 * The room is checked first, so a wrong room gives 7001 even on a cut line.
 */
function matchOnLine(request: Request) {
  const match = matchOf(request);
  return request.world.isCutOff(request.person) ? fail(7002, '网络不给力') : match;
}

/** A route whose answer is the room state after its deed. */
const withState = (act: (match: Match, request: Request) => void) => (match: Match, request: Request) => {
  // The deed comes first, so the answer shows its effect; if it fails, no state is sent. What it
  // returns is dropped.
  act(match, request);
  return roomState(match, request.person);
};

/**
 * Turns an unknown id into an error, so callers can count on having a person.
 */
const personWith = (id: unknown) => findPerson(id) ?? fail(7402, '找不到这个人');

/**
 * The keys are method and path, and all three groups are spread into one record, where a later
 * group would replace an equal key of an earlier one.
 */
export const routes: Record<string, Route> = {
  ...routesOn(matchOnLine, {
    'GET /live/v1/qz_mining/room_state': withState(catchUp),
    'POST /live/v1/qz_mining/ready': withState((match, { person, body }) =>
      setReady(match, person, toFlag(body.ready)),
    ),
    'POST /live/v1/qz_mining/mode': withState((match, { person, body }) => pick(match, person, body)),
    // Stands for the socket that a real host has for its realtime inputs.
    'POST /stand-in/mining/input': (match, { person, body }) =>
      takeInput(match, memberOf(match.room, person), textOf(body, 'payload')),
  }),

  // The mining game shares its tickets with the fishing event.
  'GET /v1/activity/qz_fishing/ticket/balance'({ world, person }) {
    // Asking for the balance has a side effect: at 0, the person is also told so in any mining
    // room where they sit as a player with no match under way.
    const available = ticketsOf(world, person);
    if (available === 0) reportNoTickets(world, person);
    return { ticket: { available } };
  },
  'GET /members/v1/members/relation_all': ({ world, query }) => ({
    relation_ship: relationRecord(bondOf(world, personWith(query.one_id), personWith(query.other_id))),
  }),
  'POST /members/v1/members/relation_onmic': ({ world, body }) => {
    // The first two ids make the pair, and further ones are not looked at. A list with fewer gives
    // an undefined id, which goes through the same search for a person.
    const uids = listOf(body, 'target_ids');
    const { intimacy } = bondOf(world, personWith(uids[0]), personWith(uids[1]));
    return [{ uids, intimacy_relation: intimacy, freeze_status: 0 }];
  },

  'POST /stand-in/mining/movie': ({ body }) =>
    body.name === avatarFrame.svga_name
      ? { base64: movieFile(avatarFrameMovie).toString('base64') }
      : fail(404, '没有这个动画'),

  ...routesOn(matchOf, {
    // What a real host asks of its own servers.
    'POST /stand-in/mining/playing': isUnderWay,
    'POST /stand-in/mining/doubles': (_, { world, person }) => ({ items: openDoubles(world, person) }),
    'POST /stand-in/mining/search_state': (match, { person }) => searchState(match, person),
    'POST /stand-in/mining/search': (match, { person, body }) => search(match, person, body.mic_num),
    'POST /stand-in/mining/summons_state': summonsState,
    'POST /stand-in/mining/summon': (match, { person, body }) => summon(match, person, body.mic_num),
    'POST /stand-in/mining/bond': (match, { person, body }) => tie(match, person, body),
    'POST /stand-in/mining/tickets': (_, { world, person, body }) =>
      addTickets(world, person, Math.trunc(numberOf(body, 'add'))),

    // The switches.
    'POST /stand-in/mining/seat': (match, { person, body }) =>
      takeSeat(match, memberOf(match.room, person), body.seat),
    'POST /stand-in/mining/round': (match, { body }) => {
      // A count of 0 falls through to the normal length, so sending 0 undoes the switch.
      match.roundSeconds = toCount(body.seconds) || MINING_ROUND_SECONDS;
    },
    'POST /stand-in/mining/disagree': (match, { body }) => {
      match.doPartnersDisagree = toFlag(body.on);
    },
    'POST /stand-in/mining/cut': (_, { world, person, body }) =>
      world.breakLine(person, 1000 * numberOf(body, 'seconds'), toFlag(body.lossy)),
    'POST /stand-in/mining/partner_leaves': (match, { person }) => sendPartnerOff(match, person),
    'POST /stand-in/mining/end': endStage,
    'POST /stand-in/mining/fault': (match, { body }) => endByFault(match, body.fault),
  }),
};
