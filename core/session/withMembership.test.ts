import { expect, test } from 'vitest';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { companyUser, type CompanyUser, withName } from '../records/person.ts';
import { withMembership } from './withMembership.ts';

const session = sampleUserData({
  name: 'Ada Byron',
  email: 'ada@home.test',
  image_url: null,
  companyUser: { id: 7, name: 'Ada', email: 'ada@work.test', feed_review_cycle_business_days: 30 },
});
const told = (fields: Partial<CompanyUser>) =>
  companyUser.read({ id: 7, user_role: 'admin', ...fields }, () => {}, '')!;
const user = { id: 1, name: 'Ada Lovelace', image_url: '/a.png', email: 'ada@new.test' };

test('the list of members tells a person how they are known by now, here and in all their companies', () => {
  const own = told({ name: 'Ada L.', email: 'al@work.test', color: '#112233', image_url: '/a.png', user });
  expect(withMembership(session, [sampleCompanyUser(), own])).toEqual({
    ...session,
    name: 'Ada Lovelace',
    email: 'ada@new.test',
    image_url: '/a.png',
    companyUser: {
      ...session.companyUser,
      name: 'Ada L.',
      email: 'al@work.test',
      color: '#112233',
      image_url: '/a.png',
    },
  });
});

test.each<[string, Partial<CompanyUser>, string, number | null]>([
  ['an address that only the company uses signs nobody in', { email: 'typo@work.test' }, 'ada@home.test', 30],
  ['no cycle is one too', { feed_review_cycle_business_days: null }, 'ada@home.test', null],
])('%s', (_, fields, email, cycle) => {
  const next = withMembership(session, [told(fields)]);
  expect([next.email, next.companyUser.feed_review_cycle_business_days]).toEqual([email, cycle]);
});

test('a list without news leaves the session as it is, also where it names somebody who has no name', () => {
  expect(withMembership(session, [withName(told({}))])).toBe(session);
});
