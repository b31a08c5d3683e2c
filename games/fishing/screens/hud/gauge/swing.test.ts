import { expect, test } from 'vitest';
import { angleAt, CENTRE, type Swing, swingOn } from './swing';

function after(seconds: number, speed = 1, from = CENTRE): Swing {
  let swing = from;
  for (let i = 0; i < 100; i++) swing = swingOn(swing, seconds / 100, speed);
  return swing;
}

test.each([
  [0.3675, 1, 1],
  [0.735, 1, 0.5],
  [1.1025, 1, 0],
  [1.47 + 0.3675, 1, 1],
  [0.55125, 2, 0],
])('after %d s at speed %d the marker is at %d', (seconds, speed, position) => {
  expect(after(seconds, speed).position).toBeCloseTo(position, 4);
});

test('a stalled frame moves it no further than a thirtieth of a second', () => {
  expect(swingOn(CENTRE, 0.1, 1).position).toBeCloseTo(after(1 / 30).position);
});

test('it goes on in its direction, and turns at an end that it was put on', () => {
  expect(after(0.05, 1, { position: 0.25, direction: -1 }).position).toBeLessThan(0.25);
  expect(after(0.3675, 1, { position: 1, direction: 1 }).position).toBeCloseTo(0.5);
  expect([0, 0.5, 1].map(angleAt)).toEqual([20.02, 0, -20.02]);
});
