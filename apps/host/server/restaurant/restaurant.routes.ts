/*
 * Maps the restaurant's paths to the functions that do the work, and settles beforehand which
 * restaurant, order or cook each of them gets. The tables differ in that first argument: the
 * family named in the request, the caller's own family, or the caller as a cook. Routes about a
 * pot go through visited, since the caller may be standing in the rival's room. All restaurants
 * are fetched through restaurantNow. The tables are merged into one at the end.
 */
import { findPerson } from '#apps/host/server/people';
import { familyOf } from '#apps/host/server/room/families';
import { findMember } from '#apps/host/server/room/Room';
import { roomOf } from '#apps/host/server/room/roomOf';
import { type Request, type Route, routesOn } from '#apps/host/server/routes';
import { type Fields, toId } from '#framework/core/helpers/record';
import { addPlate, addRareFish, addSeasoning } from './additions';
import { buy, buyPreview, fishBag, propsBag } from './bag';
import { claim, deleteOrder, listOrders, putBack } from './board';
import { bugTargets, catchBug, putBug } from './bugs';
import { cookOf } from './Cook';
import { restaurantNow } from './cooking';
import { center, hallRewards, history, ranking } from './hub';
import { inviteList, inviteToMic, inviteToRescue } from './invitations';
import { type ClaimedOrder, isClaimed } from './Order';
import { answerEvent, rescue } from './potEvents';
import { findOrder, orderOf, ownOrder, type Restaurant } from './Restaurant';
import { badReview, clearCrisis, ratingReport, revengeOptions, rivalOf } from './rating';
import { refuse } from './refuse';
import { beFoundCooking } from './relatives';
import { panel, roomSeats } from './reports';
import { deliverBurst, sellRecipe } from './settling';
import { wishes } from './wishes';

// Who acts is always the signed-in member, whatever `member_id` a request carries.

const R = '/live/v1/qz_restaurant';

/** The restaurant of the family with this id; without one, the caller's own. */
function at(request: Request, id?: unknown): Restaurant {
  // Comes before anything is looked up, so every route that goes through at is refused while the
  // caller is cut off.
  if (request.world.isCutOff(request.person)) refuse('网络不给力');
  // An id that toId turns into something falsy counts as none and leads to the caller's family. A
  // room has the id of its family, which is why a family id can stand as room_id here. The query
  // is emptied so that roomOf sees only this choice.
  const body = { room_id: toId(id) || familyOf(request.person).id };
  return restaurantNow(roomOf({ ...request, query: {}, body }));
}

const homeOf = (request: Request) => at(request);

/**
 * The body is asked before the query, so one resolver serves both POST and GET routes.
 */
const named = (request: Request) => at(request, request.body.family_id ?? request.query.family_id);

/** Requests about a pot name no family: they mean the room that the caller is in. */
function visited(request: Request): Restaurant {
  // Being in the rival's room is what counts. A caller who is in neither room gets their own
  // restaurant.
  const home = homeOf(request);
  const rival = at(request, rivalOf(home.family).id);
  return findMember(rival.room, request.person) ? rival : home;
}

/**
 * Works as an expression because refuse never returns, so the result is a person for certain.
 */
const memberNamed = (id: unknown) => findPerson(id) ?? refuse('没有这个成员');

function panelAskedFor(there: Restaurant, { query, person }: Request): Fields {
  // With both ids given, order_id chooses the order, yet an unknown target_id is still refused
  // first.
  const owner = query.target_id ? memberNamed(query.target_id) : person;
  const order = query.order_id ? findOrder(there, query.order_id) : orderOf(there, owner);
  // An order that nobody has claimed gives an empty panel, just like no order at all.
  return panel(there, isClaimed(order) ? order : undefined);
}

function revenge(home: Restaurant, request: Request): Fields {
  const { query, person } = request;
  const rival = at(request, query.from_family_id);
  // Must run before the options are read, so that an order claimed just now can be among them. It
  // is skipped while the companions at home are asleep.
  if (home.room.areCompanionsAwake) beFoundCooking(rival, findPerson(query.from_member_id));
  return revengeOptions(rival, person, query.from_member_id);
}

/** A route about the caller's own order. */
const onOrder =
  (act: (home: Restaurant, order: ClaimedOrder, body: Fields) => unknown) =>
  (home: Restaurant, { person, body }: Request) =>
    act(home, ownOrder(home, person, body.order_id), body);

const ofNamedFamily = routesOn(named, {
  [`GET ${R}/orders`]: (there, { person, query }) => listOrders(there, person, query.tab),
  [`POST ${R}/orders/claim`]: (there, { person, body }) => claim(there, person, body),
  [`GET ${R}/cooking/room_seats`]: (there) => roomSeats(there),
  [`GET ${R}/cooking/invite_list`]: (there, { person }) => inviteList(there, person),
  // An unknown or absent member_id falls back to the caller instead of being refused.
  [`GET ${R}/center/home`]: (there, { person, query }) =>
    center(there, findPerson(query.member_id) ?? person),
  [`GET ${R}/rating`]: (there, { person }) => ratingReport(there, person),
  [`POST ${R}/pvp/clear_crisis`]: (there, { person }) => clearCrisis(there, person),
  'POST /v1/activity/qz_restaurant/hall_rewards': (there, { person }) => hallRewards(there, person),
});

/**
 * Routes wrapped in onOrder look up the caller's order through ownOrder before the handler runs.
 * Putting back and aborting share putBack, and differ only in its last argument.
 */
const ofOwnFamily = routesOn(homeOf, {
  [`POST ${R}/orders/put_back`]: onOrder((home, order) => putBack(home, order)),
  [`POST ${R}/orders/abort`]: onOrder((home, order) => putBack(home, order, true)),
  // Not wrapped in onOrder: the raw id is passed on, and deleteOrder does the looking up.
  [`POST ${R}/orders/delete`]: (home, { person, body }) => deleteOrder(home, person, body.order_id),
  [`GET ${R}/cooking/panel`]: (_, asked) => panelAskedFor(visited(asked), asked),
  [`POST ${R}/cooking/event`]: onOrder(answerEvent),
  [`POST ${R}/cooking/plate`]: onOrder(addPlate),
  [`POST ${R}/cooking/seasoning`]: onOrder(addSeasoning),
  [`POST ${R}/cooking/fish`]: onOrder(addRareFish),
  [`POST ${R}/cooking/invite`]: onOrder(inviteToMic),
  [`POST ${R}/cooking/rescue_invite`]: onOrder(inviteToRescue),
  // Gets two restaurants: the one where the pot stands, which may be the rival's, and the helper's
  // own.
  [`POST ${R}/cooking/rescue`]: (home, asked) => rescue(visited(asked), home, asked.person, asked.body),
  [`POST ${R}/cooking/burst_deliver`]: (home, { person, body }) => deliverBurst(home, person, body.order_id),
  [`POST ${R}/cooking/recipe_sell`]: (home, { person, body }) => sellRecipe(home, person, body.order_id),
  [`GET ${R}/pvp/put_bug_targets`]: (_, asked) => bugTargets(at(asked, asked.query.target_family_id)),
  // The target restaurant follows from the victim's family, so the client sends no family id. An
  // unknown member is refused before putBug is called.
  [`POST ${R}/pvp/put_bug`]: (home, asked) =>
    putBug(at(asked, familyOf(memberNamed(asked.body.target_member_id)).id), home, asked.person, asked.body),
  [`POST ${R}/pvp/catch_bug`]: (home, asked) =>
    catchBug(visited(asked), home, asked.person, asked.body.event_id),
  [`POST ${R}/pvp/bad_review`]: (_, asked) => badReview(at(asked, asked.body.target_family_id), asked.person),
  [`GET ${R}/pvp/revenge_options`]: revenge,
  'GET /v1/activity/qz_restaurant/rank': ({ world }, { person, query }) => ranking(world, person, query),
});

// The own restaurant is brought up to date first, since its pots take fish from the bag.
const ofCook = routesOn((request) => cookOf(homeOf(request).world, request.person), {
  [`GET ${R}/center/history`]: (cook, { query }) => history(cook, query.page),
  [`GET ${R}/fish_bag`]: (cook, { query }) => fishBag(cook, query),
  [`GET ${R}/props_bag`]: propsBag,
  [`GET ${R}/pvp/buy_preview`]: (cook, { query }) => buyPreview(cook, query.item_kind),
  'POST /member-asset/v1/goods_exchange': (cook, { body }) => buy(cook, body.gid),
});

/**
 * Each wish becomes a POST route of its own name. These don't pass through at, so its check for a
 * cut-off caller doesn't apply to them, and roomOf gets the request as it came.
 */
const ofSidePanel = Object.entries(wishes).map(([name, wish]): [string, Route] => [
  `POST /stand-in/restaurant/${name}`,
  (request) => wish(restaurantNow(roomOf(request)), request.person, request.body),
]);

/**
 * On an equal key the later table would win, so method and path must stay unique across all four.
 */
export const routes = { ...ofNamedFamily, ...ofOwnFamily, ...ofCook, ...Object.fromEntries(ofSidePanel) };
