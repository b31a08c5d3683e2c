/*
 * Plays a series of host messages to one entry and checks the clock, the ring and the taps after
 * each. The view keeps its angle and total between messages, so the order of the rows matters.
 */
import { afterEach, expect, test } from 'vitest';
import { CircleProgressBar } from '#framework/ui/kit/CircleProgressBar';
import { type ShellFixture, startShell } from '#games/restaurant/shell/shellFixture';

let room: ShellFixture;
afterEach(() => room.game.dispose());

test("the entry mirrors each of the host's states, and takes taps only while it shows", async () => {
  room = await startShell();
  // A progress of 90 degrees out of 360 leaves 45 of 60 seconds and a ring of 0.25. Totals that
  // are negative or text are ignored and the last good one stays, as does the angle on a pause.
  const story: [sync: object, shown: [time: string, ring: number] | null][] = [
    [{ action: 'RUNNING', progress: 90, totalSec: 60 }, ['00:45', 0.25]],
    [{ action: 'running', progress: 500 }, ['00:00', 1]],
    [{ action: 'running', progress: -20, totalSec: -5 }, ['01:00', 0]],
    [{ action: 'running', progress: 180 }, ['00:30', 0.5]],
    [{ action: 'running', progress: '90', totalSec: '30' }, ['00:30', 0.5]],
    [{ action: 'pause', progress: 0 }, ['00:30', 0.5]],
    [{ action: 'exploded' }, null],
    [{ action: 'resume', totalSec: 90.9 }, ['01:30', 0]],
    [{ action: 'limit', progress: 180, totalSec: 6000 }, ['100:00', 0]],
    [{ remainSec: 3 }, null],
  ];
  const { node } = room.shell.room!.views.redPacketEntry;
  const ring = node.child('Ring')!.ensure(CircleProgressBar);
  for (const [sync, shown] of story) {
    room.hostSays('qz_restaurant_red_packet_sync', sync);
    const seen = room.part('RedPacketEntry') && [...room.read('RedPacketEntry'), ring.getProgress()];
    expect(seen, JSON.stringify(sync)).toEqual(shown);
    // The tap is also made while the entry is hidden, where it must not count; eight of the ten
    // states are shown, so eight taps are expected.
    await room.game.drag(node.toWorld(), node.toWorld());
  }
  expect(room.told('qz_restaurant_open_red_packet')).toHaveLength(story.filter(([, shown]) => shown).length);
});
