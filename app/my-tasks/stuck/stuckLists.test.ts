import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { sampleStatus, sampleTask } from '#testing/samples/task.ts';
import { stuckLists } from './stuckLists.ts';

beforeEach(() => vi.setSystemTime(new Date('2026-11-12T12:00:00')));

const statuses = [sampleStatus({ value: 'live', bucket: 'done' })];
const ids = (items: readonly { readonly id: string }[]) => items.map(({ id }) => id).join(' ');

test('of all that slipped more than once, the six worst are stuck', () => {
  const slips = [2, 3, 4, 5, 6, 7, 8, 1];
  const tasks = slips.map((count) => sampleTask({ id: `t${count}` }));
  const counts = Object.fromEntries(slips.map((count) => [`t${count}`, count]));
  const overdue = sampleCommitment({ id: 1, due_date: '2026-11-11' });
  expect(ids(stuckLists(tasks, [overdue], counts, statuses).stuck)).toBe('t8 t7 t6 t5 t4 t3');
  expect(ids(stuckLists(tasks.slice(0, 1), [overdue], counts, statuses).stuck)).toBe('t2 commitment_1');
  expect(ids(stuckLists(tasks, [overdue], counts, statuses).quickWins)).toBe('t2 t1');
});

test('quick wins: what is due first, then by priority, then what was touched last', () => {
  const tasks = [
    sampleTask({ id: 'low', priority: 'low' }),
    sampleTask({ id: 'old', priority: 'high' }),
    sampleTask({ id: 'recent', priority: 'high', updated_at: '2026-11-01 09:00:00' }),
    sampleTask({ id: 'urgent', priority: 'urgent' }),
    sampleTask({ id: 'later', due_date: '2026-11-20 00:00:00' }),
    sampleTask({ id: 'undated', due_date: '0000-00-00 00:00:00' }),
    sampleTask({ id: 'held', priority: 'hold' }),
    sampleTask({ id: 'stopped', status: 'Hold' }),
    sampleTask({ id: 'done', status: 'done' }),
    sampleTask({ id: 'live', status: 'live' }),
  ];
  const promise = sampleCommitment({ id: 1, due_date: '2026-11-13' });
  const { stuck, quickWins } = stuckLists(tasks, [promise], { done: 5, live: 5 }, statuses);
  expect(ids(quickWins)).toBe('commitment_1 later recent old urgent low');
  expect(stuck).toEqual([]);
});
