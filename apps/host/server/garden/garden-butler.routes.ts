/*
 * Connects the butler's requests to the code that runs him, and supplies what his screens need
 * about people: progress on the mic, candidates for playmates, and the switch that makes someone a
 * playmate. A new playmate lands in butler.playmates, from which his level and quota follow.
 */
import { findPerson, people } from '#apps/host/server/people';
import { fail, routesOn } from '#apps/host/server/routes';
import {
  butlerInfo,
  confirmPending,
  harvestFor,
  MIC,
  micBonus,
  pendingHarvest,
  startHosting,
  stopHosting,
} from './butler';
import { gardenAt, levelOf } from './GardenState';
import { gardenOf } from './gardenOf';

/** How long someone takes to agree to become a playmate. */
const AGREE_MS = 3000;

/**
 * In mic_progress all playmates show the same figures, as the garden keeps one count of minutes.
 * With 17 minutes one bonus is granted and 7 minutes count towards the next. The live and online
 * marks among the recommended people come from their place in the list.
 */
export const routes = routesOn(gardenOf, {
  'GET /live/v1/qz_garden/butler/info': butlerInfo,
  'POST /live/v1/qz_garden/butler/start': (garden, { world }) => startHosting(garden, world),
  'POST /live/v1/qz_garden/butler/stop': stopHosting,
  'GET /live/v1/qz_garden/butler/pending': pendingHarvest,
  'POST /live/v1/qz_garden/butler/pending/confirm': (garden, { body }) =>
    confirmPending(garden, body.request_id),
  'POST /live/v1/qz_garden/land/butler_batch_harvest': (garden, { body }) =>
    harvestFor(garden, body.land_ids),
  'GET /live/v1/qz_garden/butler/mic_progress': (garden) => ({
    items: people
      .filter((person) => garden.butler.playmates.includes(person.member_id))
      .map(({ member_id, nickname, avatar }) => ({
        peer_member_id: member_id,
        nickname,
        avatar,
        minutes: garden.today.micMinutes - MIC.minutes * micBonus(garden),
        target_minutes: MIC.minutes,
        granted_times: micBonus(garden),
        peer_daily_limit: MIC.eachPlaymate,
      })),
  }),
  'GET /live/v1/match/playmate/recommend': ({ owner, butler }, { world }) => ({
    members: people
      .filter((person) => person !== owner && !butler.playmates.includes(person.member_id))
      .map((person, i) => ({
        id: person.uid,
        member_id: person.member_id,
        nickname: person.nickname,
        avatar_url: person.avatar,
        is_live: i % 3 === 0,
        is_online: i % 2 === 0,
        sex: person.sex,
        identity: '',
        garden_level: levelOf(gardenAt(world, person)),
      })),
  }),
  /** The host asks someone to be the player's playmate; they agree a little later. */
  'POST /stand-in/playmate': ({ butler, push }, { body, world }) => {
    // Looked up before the timer starts, so an unknown id fails at once with 404. The check for a
    // duplicate waits until the timer fires, so two requests within three seconds add the friend
    // once, though both send the message.
    const friend = findPerson(body.id) ?? fail(404, 'Unknown member');
    world.after(AGREE_MS, () => {
      if (!butler.playmates.includes(friend.member_id)) butler.playmates.push(friend.member_id);
      const { nickname, avatar } = friend;
      push({ msgType: 'PAID_BUILD_RELATION_APPLYING', is_friend: true, nickname, avatar });
    });
  },
});
