/*
 * Checks when saveOwnZone sends the browser's zone to the server. Each row puts one profile with a
 * given zone into a fresh store and compares the calls of the mocked updateCompanyUser, of which
 * there should be one or none.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import { updateCompanyUser } from '#core/services/members.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { saveOwnZone } from './saveOwnZone.ts';

vi.mock('#core/services/members.ts', () => ({ updateCompanyUser: vi.fn() }));

/**
 * Read from the environment, so the test holds in whatever zone it runs.
 */
const HERE = Intl.DateTimeFormat().resolvedOptions().timeZone;

// The void matters: the chain returns the mock, which is a function, and Vitest would call a
// function returned from beforeEach as a cleanup.
beforeEach(() => void vi.mocked(updateCompanyUser).mockReset().mockResolvedValue({ success: false, status: 403 }));

test.each<[times: number, said: string, zone: string | null | undefined, session?: Partial<UserData>]>([
  [1, 'that there is none', null],
  [1, 'an empty one', ''],
  [0, 'another one', 'Asia/Tokyo'],
  [0, 'nothing of it', undefined],
  [0, 'there is none, but to an operator', null, { is_impersonated: true }],
])("the browser's zone is saved %i times where the server says %s", async (times, _said, zone, session) => {
  const userData = sampleUserData(session);
  const { id } = userData.companyUser;
  const store = createAppStore();
  store.login(userData);
  store.setItem('company_users', [sampleCompanyUser({ id, timezone: zone! })]);
  await saveOwnZone(store);
  // The third argument, from unasked(), is cut off before comparing. With times at 0 the expected
  // list is empty, so a single call fails the row.
  expect(vi.mocked(updateCompanyUser).mock.calls.map(([whose, changes]) => [whose, changes])).toEqual(
    Array(times).fill([id, { timezone: HERE }]),
  );
});
