/*
 * Checks which status is proposed for what a payment leaves: nothing, too little, or more than was
 * owed.
 */
import { expect, test } from 'vitest';
import { proposedStatus } from './proposedStatus.ts';

// `as const` keeps each status a literal, so that it fits the parameter's type. One cent left is
// enough to keep "sent".
test.each([
  ['a sent one that is settled', 'sent', 0, 'paid'],
  ['an open one that got too much', 'open', -5, 'paid'],
  ['a sent one of which something is left', 'sent', 0.01, 'sent'],
  ['an open one of which something is left', 'open', 200, 'open'],
  ['a paid one of which something is left', 'paid', 1162.5, 'sent'],
  ['a voided one', 'voided', 0, 'voided'],
] as const)('%s', (_, status, rest, expected) => {
  expect(proposedStatus(status, rest)).toBe(expected);
});
