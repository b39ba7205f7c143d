/*
 * Checks promiseOf with a table of lead fields and the words expected from them, undefined where
 * the sequence already says the same. The cases share the steps and the next step below.
 */
import { expect, test } from 'vitest';
import { promiseOf } from './promiseOf.ts';

/**
 * The spaces around the first label prove that labels are trimmed before comparing. The channel
 * counts as well: "whatsapp" is compared as "Whatsapp".
 */
const STEPS = [
  { label: ' First call ', channel: 'call' },
  { label: 'Offer two dates', channel: 'whatsapp' },
] as const;
const NEXT = { label: 'Second look' };

test.each([
  ['nothing', {}, undefined],
  ['what and when', { next_activity: 'Send proposal', next_activity_at: '2026-11-13' }, 'Send proposal · Nov 13'],
  [
    'a time',
    { next_activity: 'Show two sites', next_activity_at: '2026-11-13', next_activity_time: '14:30' },
    'Show two sites · Nov 13 at 2:30pm',
  ],
  ['a time without a day', { next_activity: 'Send proposal', next_activity_time: '14:30' }, 'Send proposal'],
  ['a day alone', { next_activity_at: '2026-11-13' }, 'Follow up · Nov 13'],
  ["a step's label", { next_activity: 'First call', next_activity_at: '2026-11-13' }, undefined],
  ["a step's channel", { next_activity: ' Whatsapp ' }, undefined],
  ['a channel that no step uses', { next_activity: 'Email' }, 'Email'],
  ['the step that comes next', { next_activity: 'Second look' }, undefined],
])('%s is told as promised unless the sequence says it', (_, fields, told) => {
  // A case names only the fields it needs; the others stay null.
  const lead = { next_activity: null, next_activity_at: null, next_activity_time: null, ...fields };
  expect(promiseOf(lead, STEPS, NEXT)).toBe(told);
});
