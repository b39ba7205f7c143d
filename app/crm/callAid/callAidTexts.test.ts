import { expect, test } from 'vitest';
import { sampleLeadActivity } from '#testing/samples/lead.ts';
import { earlierRemarks } from './earlierRemarks.ts';
import { shortTitle } from './shortTitle.ts';

test.each([
  ['  Two\n lines ', 'Two lines'],
  ['a'.repeat(60), 'a'.repeat(60)],
  ['a'.repeat(80), `${'a'.repeat(58)}…`],
])('the title %j in one line', (title, expected) => {
  expect(shortTitle(title)).toBe(expected);
});

test('the six latest remarks count, what has no date last', () => {
  const types = ['note', 'call', 'email', 'meeting', 'note', 'sms', 'note', 'note', 'note', 'note'] as const;
  const activities = types.map((type, id) => {
    const occurred_at = id === 9 ? null : `2026-11-0${id + 1}`;
    return sampleLeadActivity({ id, type, occurred_at, body: id === 4 ? '  ' : `Words ${id}` });
  });
  expect(earlierRemarks(activities).map(({ id }) => id)).toEqual([8, 7, 6, 3, 1, 0]);
  expect(earlierRemarks(activities.slice(7)).map(({ id }) => id)).toEqual([8, 7, 9]);
});
