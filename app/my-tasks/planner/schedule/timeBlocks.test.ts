/*
 * Checks the placing, moving, stretching and drawing of blocks at the edges where snapping and
 * clamping matter. Times are written as hours and minutes through `at`, so each expectation reads
 * like a clock, with 24:00 as the latest end.
 */
import { expect, test } from 'vitest';
import type { TimeBlock } from '#core/records/planning.ts';
import { drawnBlock, droppedBlock, movedBlock, stretchedBlock } from './timeBlocks.ts';

const block = (startMin: number, endMin: number): TimeBlock => ({ taskId: 'a1', startMin, endMin });
const at = (hour: number, minute = 0) => hour * 60 + minute;

// The blocks are computed while the table is built, so the test body only compares minutes. The
// hour moved to 23:40 keeps its length and therefore starts at 23:00, while a late drop is cut
// short instead: 23:45 to 24:00.
test.each([
  ['a task dropped at 9:07', droppedBlock('a1', at(9, 7)), at(9), at(9, 30)],
  ['one dropped at 23:50', droppedBlock('a1', at(23, 50)), at(23, 45), at(24)],
  ['one dropped at the last minute', droppedBlock('a1', at(23, 59)), at(23, 45), at(24)],
  ['an hour moved below the day', movedBlock(block(at(9), at(10)), at(23, 40)), at(23), at(24)],
  ['an hour moved above it', movedBlock(block(at(9), at(10)), -30), 0, 60],
  ['a block stretched above its start', stretchedBlock(block(at(9), at(10)), at(8)), at(9), at(9, 15)],
  ['a block stretched below the day', stretchedBlock(block(at(9), at(10)), at(25)), at(9), at(24)],
])('%s', (_case, { startMin, endMin }, start, end) => {
  expect([startMin, endMin]).toEqual([start, end]);
});

test('drawing makes a free block from a quarter of an hour on, and none upwards', () => {
  expect(drawnBlock(at(10), at(10, 7))).toBeUndefined();
  expect(drawnBlock(at(10), at(8))).toBeUndefined();
  // 10:07:30 lies halfway between two steps and snaps up to 10:15, just enough for a block. A
  // minute value of 607 above snaps back to 10:00 and leaves nothing.
  expect(drawnBlock(at(10), at(10) + 7.5)).toEqual({ taskId: null, label: '', startMin: at(10), endMin: at(10, 15) });
});
