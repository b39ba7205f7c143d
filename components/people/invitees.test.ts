import { expect, test } from 'vitest';
import { countInvites, describeInvites, toInvitees } from './invitees.ts';

test('addresses that are known begin with one row each, the first as it was written', () => {
  expect(
    toInvitees([' Ann@a.test ', { email: 'ann@A.test', name: 'Ann' }, { email: 'bo@a.test', name: 'Bo' }, {}, ' ']),
  ).toEqual([
    { email: 'Ann@a.test', name: '', user_role: 'user' },
    { email: 'bo@a.test', name: 'Bo', user_role: 'user' },
  ]);
});

test.each([
  [
    { invited: 3, skipped_existing: 1 },
    '3 invited, 1 already in company',
    '3 invites sent. 1 skipped (already in company).',
  ],
  [{ invited: 1, invalid: 2 }, '1 invited, 2 invalid', '1 invite sent.'],
  [
    { failed: 2 },
    '2 failed',
    '0 invites sent. 2 failed — invite rows created but email send failed; use the Re-send action on /users.',
  ],
  [{}, 'Nothing to invite.', '0 invites sent.'],
])('%j reads "%s"', (totals, short, long) => {
  expect(countInvites(totals)).toBe(short);
  expect(describeInvites(totals)).toBe(long);
});
