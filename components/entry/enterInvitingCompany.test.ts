import { beforeEach, expect, test, vi } from 'vitest';
import * as companies from '#core/services/companies.ts';
import { readSession } from '#core/session/session.ts';
import * as membership from '#core/session/takeOverMembership.ts';
import { sampleCompany } from '#testing/samples/company.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import * as toasts from '#ui/toasts/toasts.ts';
import { enterInvitingCompany } from './enterInvitingCompany.ts';

const session = sampleUserData({ access_token: 'token', user_id: 4, companyUser: { id: 1004, company_id: 101 } });
const company = (id: number, name: string) => sampleCompany({ id, name });
const HERE = company(101, 'Northlight');

const set = vi.fn<typeof companies.setCurrentCompany>();
const told = vi.fn<typeof toasts.toastError>();
beforeEach(() => {
  set.mockReset().mockResolvedValue({ success: true });
  vi.spyOn(companies, 'setCurrentCompany').mockImplementation(set);
  vi.spyOn(membership, 'takeOverMembership').mockResolvedValue(true);
  vi.spyOn(toasts, 'toastError').mockImplementation(told.mockReset());
});

test.each([
  ['the one that invited them', [HERE, company(102, 'Fjord')], 102],
  ['theirs, when another company of that name has them too', [HERE, company(102, 'Fjord'), company(103, 'Fjord')]],
  ['theirs, when it is the one', [company(101, 'Fjord')]],
])('who has joined Fjord goes on in %s', async (_, mine, moved?: number) => {
  const answer = { success: true as const, companies: mine, current_company_id: 101 };
  vi.spyOn(companies, 'getMyCompanies').mockImplementation(async () => {
    expect(readSession()?.access_token).toBe('token'); // signs the request
    return answer;
  });
  expect(await enterInvitingCompany(session, 'Fjord')).toBe(moved !== undefined);
  expect(set.mock.calls).toEqual(moved ? [[moved]] : []);
  expect(told).not.toHaveBeenCalled();
});

test('who could not be moved is told', async () => {
  const answer = { success: true as const, companies: [company(102, 'Fjord')], current_company_id: 101 };
  vi.spyOn(companies, 'getMyCompanies').mockResolvedValue(answer);
  set.mockResolvedValue({ success: false });
  expect(await enterInvitingCompany(session, 'Fjord')).toBe(false);
  expect(told).toHaveBeenCalledOnce();
});
