/*
 * Pins the texts and classes for a known type, for types that the table lacks and for none, as
 * well as the order of choices.
 */
import { expect, test } from 'vitest';
import {
  CONTRACT_TYPE_ORDER,
  contractTypeBadge,
  contractTypeBillingText,
  contractTypeHeaderPill,
  contractTypeLabel,
} from './contractTypes.ts';

// `constructor` is a name that plain objects inherit, so its row shows that only the table's own
// keys count as types.
test.each([
  ['at_cost', 'At Cost', 'badge-secondary', "Billed at each worker's own rate, with no markup."],
  ['barter', 'barter', 'badge-secondary', ''],
  ['constructor', 'constructor', 'badge-secondary', ''],
  [null, 'Contract', 'badge-secondary', ''],
])('contract type %s', (type, label, badge, billing) => {
  expect([contractTypeLabel(type), contractTypeBadge(type), contractTypeBillingText(type)]).toEqual([
    label,
    badge,
    billing,
  ]);
  expect(contractTypeHeaderPill(type).label).toBe(label);
});

test('the order of choices', () => {
  expect(CONTRACT_TYPE_ORDER).toEqual(['hourly', 'at_cost', 'retainer', 'milestone', 'fixed_price']);
});
