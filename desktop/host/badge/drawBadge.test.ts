import { inflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { drawBadge } from './drawBadge.ts';

const CLEAR = [0, 0, 0, 0];
const RED = [207, 34, 80, 255];
const WHITE = [255, 255, 255, 255];

/** The colours of a PNG's pixels, by place. */
function read(png: Buffer) {
  const start = png.indexOf('IDAT') + 4;
  const rows = inflateSync(png.subarray(start, start + png.readUInt32BE(start - 8)));
  return (x: number, y: number) => [...rows.subarray(y * (1 + 128 * 4) + 1 + x * 4).subarray(0, 4)];
}

test('draws a white number in the middle of a red disc that fills the picture', () => {
  const at = read(drawBadge(0, 76.8));
  const along = [0, 64, 127].flatMap((y) => [0, 64, 127].map((x) => at(x, y)));
  expect(along.map((colour) => colour[3] === 0)).toEqual([true, false, true, false, false, false, true, false, true]);
  expect(at(2, 2)).toEqual(CLEAR);
  // Through the middle of the figure: its left side, the hole, its right side.
  expect([20, 47, 64, 80, 108].map((x) => at(x, 64))).toEqual([RED, WHITE, RED, WHITE, RED]);
  expect([20, 41, 64, 86, 108].map((y) => at(64, y))).toEqual([RED, WHITE, RED, WHITE, RED]);
});

test('cuts off a number that is too long', () => {
  const at = read(drawBadge(88888, 76.8));
  expect(
    [0, 127].map((x) => Array.from({ length: 128 }, (_, y) => at(x, y)).some((colour) => colour[1]! > 200)),
  ).toEqual([true, true]);
});
