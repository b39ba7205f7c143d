/*
 * Sorts one set of samples into the three lists and compares the whole result, so a row that is
 * missing, doubled or in the wrong place fails the test.
 */
import { expect, test } from 'vitest';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { todayRows } from './todayRows.ts';

/**
 * Written as year, month and day, these compare as text in the order of the calendar, which the
 * sorting relies on.
 */
const [YESTERDAY, TODAY, TOMORROW] = ['2026-11-09', '2026-11-10', '2026-11-11'] as const;

/**
 * Being planned counts before the due date: b is due tomorrow and commitment 1 was due yesterday,
 * yet both belong to Planned. Task c is planned for tomorrow only, so it stays under Due. The
 * entries "gone" and "commitment_9" match nothing and drop out, as do d and commitment 4, which
 * are due later, and e, whose date is no real day.
 */
const lists = todayRows({
  today: TODAY,
  plan: {
    [TODAY]: ['b', 'lead_4', 'commitment_1', 'gone', 'commitment_9'].map((id) => ({ id })),
    [TOMORROW]: [{ id: 'c' }],
  },
  tasks: [
    sampleTask({ id: 'a', title: 'Pins', due_date: `${YESTERDAY} 23:59:59` }),
    sampleTask({ id: 'b', title: 'Map', due_date: `${TOMORROW} 00:00:00` }),
    sampleTask({ id: 'c', title: 'Legend', due_date: `${TODAY} 00:00:00` }),
    sampleTask({ id: 'd', title: 'Later', due_date: `${TOMORROW} 00:00:00` }),
    sampleTask({ id: 'e', title: 'Whenever', due_date: '0000-00-00 00:00:00' }),
  ],
  commitments: [
    sampleCommitment({ id: 1, description: 'Call @[Sam](7)', due_date: YESTERDAY }),
    sampleCommitment({ id: 2, description: '' }),
    sampleCommitment({ id: 3, description: 'Send it', due_date: `${TODAY} 23:00:00` }),
    sampleCommitment({ id: 4, due_date: TOMORROW }),
  ],
  leads: [{ id: 'lead_4', title: 'Saltmarsh', who: 'Nadia', lead_id: 4 }],
});

test('what is planned for today stands there once, in the order of the plan; all else that is due follows', () => {
  // Rows have a date and lateness only under Due. Pins was due on the 9th and is late on the 10th,
  // while Legend is due that same day and isn't.
  expect(lists).toEqual({
    Planned: [
      { id: 'b', kind: 'task', title: 'Map', taskId: 'b' },
      { id: 'lead_4', kind: 'lead', title: 'Saltmarsh', sub: 'Nadia' },
      { id: 'commitment_1', kind: 'commitment', title: 'Call Sam' },
    ],
    Commitments: [
      { id: 'commitment_2', kind: 'commitment', title: 'Commitment' },
      { id: 'commitment_3', kind: 'commitment', title: 'Send it' },
    ],
    Due: [
      { id: 'a', kind: 'task', title: 'Pins', taskId: 'a', due: 'Nov 9', isLate: true },
      { id: 'c', kind: 'task', title: 'Legend', taskId: 'c', due: 'Nov 10', isLate: false },
    ],
  });
});
