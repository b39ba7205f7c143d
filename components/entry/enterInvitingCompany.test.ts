import { beforeEach, expect, test, vi } from 'vitest';
import type { Company } from '#core/records/company.ts';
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
const hinted = vi.fn<typeof toasts.toastNotification>();
beforeEach(() => {
  set.mockReset().mockResolvedValue({ success: true });
  vi.spyOn(companies, 'setCurrentCompany').mockImplementation(set);
  vi.spyOn(membership, 'takeOverMembership').mockResolvedValue(true);
  vi.spyOn(toasts, 'toastError').mockImplementation(told.mockReset());
  vi.spyOn(toasts, 'toastNotification').mockImplementation(hinted.mockReset());
});

test.each([
  { where: 'the one that invited them', mine: [HERE, company(102, 'Fjord')], moved: 102 },
  {
    where: 'the one that invited them, when their own has that name, too',
    mine: [company(101, 'Fjord'), company(102, 'Fjord')],
    moved: 102,
  },
  {
    where: 'theirs, with a hint, when two others have that name',
    mine: [company(102, 'Fjord'), company(103, 'Fjord')],
    hints: 1,
  },
  { where: 'theirs, when it is the one', mine: [company(101, 'Fjord')] },
])('who has joined Fjord goes on in $where', async ({ mine, moved, hints = 0 }) => {
  const answer = { success: true as const, companies: mine, current_company_id: 101 };
  vi.spyOn(companies, 'getMyCompanies').mockImplementation(async () => {
    expect(readSession()?.access_token).toBe('token'); // signs the request
    return answer;
  });
  const listed = vi.fn<(companies: readonly Company[]) => void>();
  expect(await enterInvitingCompany(session, 'Fjord', listed)).toBe(moved !== undefined);
  expect(listed.mock.calls).toEqual([[mine]]);
  expect(set.mock.calls).toEqual(moved ? [[moved]] : []);
  expect([told.mock.calls.length, hinted.mock.calls.length]).toEqual([0, hints]);
});

test('who could not be moved is told', async () => {
  const answer = { success: true as const, companies: [company(102, 'Fjord')], current_company_id: 101 };
  vi.spyOn(companies, 'getMyCompanies').mockResolvedValue(answer);
  set.mockResolvedValue({ success: false });
  expect(await enterInvitingCompany(session, 'Fjord', () => {})).toBe(false);
  expect(told).toHaveBeenCalledOnce();
});
