/*
 * Checks which contract holds for a timer, and whether picking one may replace the client rate
 * already typed. Both functions depend on their arguments alone, so tables of inputs and outcomes
 * are enough.
 */
import { expect, test } from 'vitest';
import type { Contract } from '#core/records/contract.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { contractInForce, rateStep } from './chosenContract.ts';

const contract = (id: number, fields: Partial<Contract> = {}) =>
  sampleContract({ id, name: 'Care plan', type: 'retainer', ...fields });

test.each([
  [1, 1],
  [3, 3],
  [null, 2], // the default
  [9, 2], // of another project
])('contract %s chosen: %s is in force', (chosen, inForce) => {
  const own = [contract(1)];
  const ofClient = [contract(2, { is_default: true }), contract(3)];
  expect(contractInForce({ own, ofClient }, chosen)?.id).toBe(inForce);
  // A contract that is not a default does not hold by itself, even when it is the only one.
  expect(contractInForce({ own, ofClient: [] }, null)).toBeUndefined();
});

// An empty or zero rate gives way without a question. Unreadable text asks, so it must not count
// as 0.
test.each([
  [120, '', 'take'],
  [120, '0.00', 'take'],
  [120, '120.00', 'keep'],
  [120, '$120', 'keep'],
  [120, '100', 'ask'],
  [120, '$95', 'ask'],
  [120, '90,10', 'ask'], // no amount
  [null, '100', 'keep'],
] as const)('a contract at $%s an hour beside a client rate of "%s": %s', (contractRate, clientRate, step) => {
  expect(rateStep(contractRate, clientRate)).toBe(step);
});
