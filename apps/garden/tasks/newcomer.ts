import { expect } from 'vitest';
import type { Player } from '#apps/garden/firstHour';
import { type GardenState, gardenAt } from '#apps/host/server/garden/GardenState';
import { beginAsNewcomer } from '#apps/host/server/garden/newcomer';
import { forgetSignIns } from '#apps/host/server/garden/signIn';
import { people } from '#apps/host/server/people';
import type { StandInServer } from '#apps/host/server/StandInServer';

// A newcomer's way along the guide, for the test in Node and the one in a browser to play alike.

/** Where the guide's hand points. */
export const FINGERTIP = 'TapRing';

export function makeNewcomer(server: StandInServer): GardenState {
  const garden = gardenAt(server, people[0]!);
  beginAsNewcomer(garden, server);
  forgetSignIns(server, people[0]!);
  return garden;
}

/** What the guide says at each step, and what the server has noted after the tap. */
const steps: { picture: string; sees: string[]; tap?: string; has: object }[] = [
  { picture: 'plant', sees: ['种花花～', '郁金香', '1.88红包'], has: { deeds: { plant: 1 } } },
  { picture: 'harvest', sees: ['收花花', '3步提现'], has: { flowers: { 1001: 3 } } },
  { picture: 'build', sees: ['完成建造即可领取1.88红包', '小喷泉', '3/3'], has: { redPacket: 188, exp: 30 } },
  { picture: 'withdraw', sees: ['快去提现吧～'], has: { redPacket: 0, isPaidOut: true } },
  { picture: 'sign-in', sees: ['每日花园签到，领红包'], tap: '签到得0.3元', has: {} },
];

export async function followGuide(
  player: Pick<Player, 'tap' | 'read' | 'settle' | 'shoot'>,
  garden: GardenState,
): Promise<void> {
  for (const { picture, sees, tap = FINGERTIP, has } of steps) {
    await player.settle(async () =>
      expect(await player.read('GuideLayer'), picture).toEqual(expect.arrayContaining(sees)),
    );
    await player.shoot?.(picture);
    await player.tap(tap);
    await player.settle(async () => expect(garden, picture).toMatchObject(has));
  }
}
