/*
 * Checks that the same figures come out as numbers for an admin and as words for others, and that
 * neither gets a label without a contract or a limit.
 */
import { expect, test } from 'vitest';
import { contractHeadroomLabel } from './contractHeadroomLabel.ts';

const hours = { limit: 40, used: 38, unit: 'h', headroom_pct: 0.05, contract_name: 'Acme retainer' };

test.each([
  [hours, '2.0h left on 40.0h Acme retainer', 'Over contract limit on Acme retainer'],
  [{ ...hours, used: 42.5 }, '2.5h over on 40.0h Acme retainer', 'Over contract limit on Acme retainer'],
  [
    { ...hours, unit: '$', used: 10.4, headroom_pct: 0.3, contract_name: null },
    '$30 left on $40 contract',
    'Approaching contract limit on contract',
  ],
  [{ ...hours, used: 10, headroom_pct: 0.75 }, '30.0h left on 40.0h Acme retainer', 'On track on Acme retainer'],
  [{ ...hours, limit: null }, undefined, undefined],
  [null, undefined, undefined],
])('%j', (headroom, admin, others) => {
  // The second call leaves the options out, so it also covers the default of not being an admin.
  expect([contractHeadroomLabel(headroom, { isAdmin: true }), contractHeadroomLabel(headroom)]).toEqual([
    admin,
    others,
  ]);
});
