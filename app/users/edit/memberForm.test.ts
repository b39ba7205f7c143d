/*
 * Checks how a member record becomes form texts, which typed amounts are refused, and what is sent
 * for a change. The rest covers the access rules: what a switch of role or status takes away, and
 * who counts as another admin.
 */
import { expect, it, test } from 'vitest';
import { companyUser } from '#core/records/person.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { accessLoss, isLastAdmin } from './accessLoss.ts';
import { memberErrors, toMemberChanges, toMemberForm } from './memberForm.ts';

it('knows no rate, role or status that the server did not tell', () => {
  // Only three fields are given, so whatever the reader fills in for the others must show up as
  // empty text and not as a real value.
  const member = companyUser.read({ id: 7, name: 'Ines', color: '#123456' }, () => {}, '')!;
  expect(toMemberForm(member)).toMatchObject({
    name: 'Ines',
    color: '#123456',
    user_role: '',
    status: '',
    default_user_rate: '',
    default_multiplier: '',
  });
});

// Each row holds the changes, the expected errors and what is sent; undefined skips the check of
// what is sent. The phone "1,5" passes untouched because only the two amounts are parsed.
test.each([
  [{ default_user_rate: '$1,250.50' }, {}, { default_user_rate: '1250.50' }],
  [{ default_user_rate: '' }, {}, { default_user_rate: '' }],
  [{ default_user_rate: '90,10' }, { default_user_rate: 'Enter an amount like 87.50.' }, undefined],
  [{ default_multiplier: 'two' }, { default_multiplier: 'Enter a number like 1.25.' }, undefined],
  [{ name: '', phone: '1,5' }, {}, { name: '', phone: '1,5' }],
])('%o', (changes, errors, sent) => {
  // The rate 33.333 is there before any change, and rows that leave it alone must not be blamed
  // for it.
  const opened = toMemberForm(sampleCompanyUser({ default_user_rate: 33.333 }));
  expect(memberErrors({ ...opened, ...changes }, opened)).toEqual(errors);
  if (sent) expect(toMemberChanges(changes)).toEqual(sent);
});

// An active admin who becomes a guest still signs in but opens no vaults; becoming inactive takes
// all three.
test.each([
  ['admin', 'active', 'user', 'active', { admin: true, signIn: false, vaults: false }],
  ['admin', 'active', 'guest_user', 'active', { admin: true, signIn: false, vaults: true }],
  ['admin', 'active', 'admin', 'inactive', { admin: true, signIn: true, vaults: true }],
  ['user', 'active', 'worker', 'active', { admin: false, signIn: true, vaults: true }],
  ['admin', 'inactive', 'user', 'inactive', { admin: false, signIn: false, vaults: false }],
  ['guest_user', 'active', 'admin', 'active', { admin: false, signIn: false, vaults: false }],
])('%s, %s becomes %s, %s', (role, status, nextRole, nextStatus, lost) => {
  expect(accessLoss({ user_role: role, status }, { user_role: nextRole, status: nextStatus })).toEqual(lost);
});

it('counts neither former admins nor the person as another one', () => {
  const [me, former, other] = [1, 2, 3].map((id) => sampleCompanyUser({ id, user_role: 'admin' }));
  // Member 2 has the admin role but is inactive, so 1 is the last admin until 3 joins the list.
  const members = [me!, { ...former!, status: 'inactive' as const }];
  expect([isLastAdmin(members, 1), isLastAdmin([...members, other!], 1)]).toEqual([true, false]);
});
