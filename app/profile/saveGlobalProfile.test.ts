/*
 * Checks what `saveGlobalProfile` sends and what it leaves in the store, with a real store and
 * mocked calls to the server. `save` sets what the list of members says by now, runs one save, and
 * hands back its outcome with the store. The session stands for what this window knew before, so a
 * test differs from it just in what it passes as `own` and `typed`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { CompanyUser } from '#core/records/person.ts';
import { withStandIns } from '#core/records/record.ts';
import { loadUsers, updateGlobalProfile } from '#core/services/members.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { ME, sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { saveGlobalProfile } from './saveGlobalProfile.ts';
import type { Typed } from './useTypedField.ts';

vi.mock('#core/services/members.ts', () => ({ loadUsers: vi.fn(), updateGlobalProfile: vi.fn() }));

const session = sampleUserData({ name: 'Mara', email: 'mara@home.test', image_url: '/mara.png' });
/**
 * The first of `former` is what stood in the field as typing began; further ones are what the
 * person has sent or read since.
 */
const over = (text: string, ...former: readonly string[]): Typed => ({ text, over: former });

// `void` matters: Vitest calls a function returned from `beforeEach` as clean-up, and the mock
// returned by this chain is one.
beforeEach(() => void vi.mocked(updateGlobalProfile).mockReset().mockResolvedValue({ success: true }));

/** Saves while the server's list of members says this of the person. */
function save(own: Partial<CompanyUser>, typed: { readonly name?: Typed; readonly email?: Typed }, isRemoved?: true) {
  // `own` comes last, so that it wins over the values that agree with the session.
  const member = sampleCompanyUser({ id: ME, user_id: 1, name: 'Mara', email: 'mara@home.test', ...own });
  vi.mocked(loadUsers).mockResolvedValue({ success: true, users: [member], pending_invites: [] });
  const store = createAppStore({ userData: session });
  const changes = { name: typed.name, email: typed.email, picture: isRemoved ? { isRemoved } : {} };
  return saveGlobalProfile(store, changes).then((saving) => ({ saving, store }));
}
/**
 * The fields alone, without the picture file that is the second argument.
 */
const sent = () => vi.mocked(updateGlobalProfile).mock.calls.map(([fields]) => fields);

/**
 * The account behind a member. Its address is the one that signs in, and may differ from the
 * `email` the company has for them.
 */
const signedInBy = (email: string) => ({ id: 1, name: 'Mara', image_url: null, email });

test.each<[string, Partial<CompanyUser>, Parameters<typeof save>[1], object]>([
  [
    'what was typed is laid over what the server has by now',
    { email: 'new@home.test', user: signedInBy('new@home.test') },
    { name: over('Mo', 'Mara') },
    { name: 'Mo', email: 'new@home.test' },
  ],
  [
    'an address that only the company uses signs nobody in',
    { email: 'typo@work.test', user: signedInBy('mara@home.test') },
    {},
    { name: 'Mara' },
  ],
  [
    'what the server leaves out is as it was known',
    withStandIns<Partial<CompanyUser>>({}, { name: '', email: '' }),
    { name: over('Mo', 'Mara') },
    { name: 'Mo', email: 'mara@home.test' },
  ],
])('%s', async (_, own, typed, fields) => {
  await save(own, typed);
  expect(sent()).toEqual([fields]);
});

test('a name that somebody else has changed meanwhile is not replaced unread', async () => {
  const { saving } = await save({ name: 'Mara L.' }, { name: over('Mo', 'Mara') });
  expect(saving).toEqual({ outcome: 'contested', newest: { name: 'Mara L.' } });
  expect(sent()).toEqual([]);
  // "Mara L." is now among what the person has read, so the same text may replace it.
  await save({ name: 'Mara L.' }, { name: over('Mo', 'Mara', 'Mara L.') });
  expect(sent()).toEqual([{ name: 'Mo', email: 'mara@home.test' }]);
});

// An `avatar_url` of null is an answer, and differs from a missing one: the first clears the
// picture, the second keeps the former.
test.each([
  ['the answer says which picture there is, also none', { avatar_url: null }, null],
  ['an answer without one leaves it', {}, '/mara.png'],
])('%s', async (_, answer, picture) => {
  vi.mocked(updateGlobalProfile).mockResolvedValue({ success: true, ...answer });
  const { store } = await save({ image_url: '/mara.png' }, {}, true);
  const { userData, company_users } = store.now();
  // The picture is kept in three places, and a save has to change them together, or parts of the
  // page would show different ones.
  expect([userData?.image_url, userData?.companyUser.image_url, company_users[0]?.image_url]).toEqual([
    picture,
    picture,
    picture,
  ]);
});
