import { act, screen, waitFor, within } from '@testing-library/react';
import { Route, Routes } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '#core/api/ApiClient.ts';
import type { UserData } from '#core/records/person.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { loadAllAccounts, updateCompanyStatus } from '#core/services/companies.ts';
import { searchUsers } from '#core/services/operator.ts';
import { settings } from '#core/settings.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { MY_COMPANY_ID, sampleUserData } from '#testing/samples/person.ts';
import AdminPage from './page.tsx';

vi.mock('./log/NotificationLog.tsx', () => ({ NotificationLog: () => null }));
vi.mock('./statuses/StatusSettings.tsx', () => ({ StatusSettings: () => null }));
vi.mock('#core/services/companies.ts', () => ({ loadAllAccounts: vi.fn(), updateCompanyStatus: vi.fn() }));
vi.mock('#core/services/operator.ts', () => ({ searchUsers: vi.fn() }));

const account = (company_id: number, company_name: string, company_status: number) => ({
  company_id,
  company_name,
  company_status,
  parent_company_created_at: '2026-08-02 09:00:00',
  sub_companies: [1, 2],
  projects: [],
});
const found = (id: number, name: string) => ({
  id,
  name,
  email: `${name}@demo.test`,
  created_at: '2025-03-04 10:00:00',
});

function open(userData?: UserData) {
  return renderInApp(
    <Routes>
      <Route path="/admin" element={<AdminPage />} />
      <Route path="*" element="Elsewhere" />
    </Routes>,
    { path: '/admin', state: { userData } },
  );
}
const rows = () =>
  screen
    .getAllByRole('row')
    .slice(1)
    .map(({ textContent }) => textContent);
const press = (name: string | RegExp) => screen.getByRole('button', { name });

beforeEach(() => {
  vi.resetAllMocks();
  Object.assign(settings, { OPERATOR_USER_IDS: [1] });
  vi.mocked(loadAllAccounts).mockResolvedValue({
    success: true,
    accounts: [account(MY_COMPANY_ID, 'Own', 1), account(2, 'Quay', 1), account(3, 'Lark', 0), account(4, 'Odd', 7)],
  });
});

test.each([
  [
    'whoever is no operator is led away, whatever else they may',
    sampleUserData({ user_id: 2, is_superadmin: true }),
    'Elsewhere',
  ],
  ['as long as nobody is known, nothing shows', undefined, ''],
])('%s', (_, userData, text) => {
  const { container } = open(userData);
  expect(container.textContent).toBe(text);
});

test('companies are shut out one at a time, after a question; never the own one', async () => {
  let answer: (given: ServiceResult) => void;
  vi.mocked(updateCompanyStatus).mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const { user } = open(sampleUserData());
  await screen.findByText('Quay');
  expect(screen.queryByRole('button', { name: 'Deactivate: Own' })).toBeNull();
  await user.click(press('Active 2'));
  await user.click(press('Deactivate: Quay'));
  await user.click(
    within(await screen.findByRole('alertdialog', { name: 'Deactivate Quay?' })).getByText('Deactivate'),
  );
  await user.click(press('All 4'));
  await user.click(press('Activate: Lark'));
  expect(vi.mocked(updateCompanyStatus).mock.calls).toEqual([[2, 0]]);
  await act(async () => answer({ success: false, message: 'Not today.' }));
  await screen.findByText('Not today.');
  press('Deactivate: Quay');

  await user.click(press('Activate: Lark'));
  vi.mocked(loadAllAccounts).mockResolvedValue({ success: true, accounts: [account(3, 'Lark', 1)] });
  await act(async () => answer({ success: false })); // it was lost
  await user.click(press('Active 3'));
  expect(rows()).toHaveLength(3);
  expect(vi.mocked(updateCompanyStatus).mock.lastCall).toEqual([3, 1]);
});

test('a search that is overtaken changes nothing, and one that fails keeps what was found', async () => {
  const answers = new Map<string, (answer: Awaited<ReturnType<typeof searchUsers>>) => void>();
  vi.mocked(searchUsers).mockImplementation((search) => new Promise((resolve) => answers.set(search, resolve)));
  const { user } = open(sampleUserData());
  await user.click(screen.getByRole('tab', { name: 'Users' }));
  screen.getByText('Type to search for users to impersonate.');
  await user.keyboard('li');
  screen.getByText('Searching...');
  await waitFor(() => expect([...answers.keys()]).toEqual(['li']));
  await user.keyboard('nd');
  await waitFor(() => expect([...answers.keys()]).toEqual(['li', 'lind']));
  await act(async () => answers.get('lind')!({ success: true, users: [found(377, 'Vera Lind')] }));
  await act(async () => answers.get('li')!({ success: true, users: [found(5, 'Lisa')] }));
  expect(rows()).toEqual(['377Vera LindVera Lind@demo.testMar 4, 2025Impersonate']);

  await user.keyboard('g');
  await waitFor(() => expect(answers.has('lindg')).toBe(true));
  await act(async () => answers.get('lindg')!({ success: false }));
  press('Try again');
  expect([rows().length, screen.queryByText('No users found.')]).toEqual([1, null]);
});

test.each([
  ['a refusal', { success: false, message: 'Not them.' }],
  ['a message that counts as a success', { success: true, message: 'Not them.' }],
  [
    'a message beside a session',
    { ...sampleUserData({ user_id: 5, access_token: 'x' }), success: true, message: 'Not them.' },
  ],
  ['an answer without a token', { ...sampleUserData({ user_id: 5 }), success: true }],
] as const)('%s signs nobody in', async (_, answer) => {
  vi.mocked(searchUsers).mockResolvedValue({ success: true, users: [found(5, 'Ivo')] });
  vi.spyOn(api, 'post').mockResolvedValue(answer);
  const { user, store } = open(sampleUserData());
  await user.click(screen.getByRole('tab', { name: 'Users' }));
  await user.keyboard('i');
  await user.click(await screen.findByRole('button', { name: 'Impersonate: Ivo' }));
  const alert = await screen.findByRole('alertdialog', { name: "You aren't signed in as Ivo" });
  expect(alert.textContent).toContain('message' in answer ? 'Not them.' : 'The server gave no reason.');
  expect(store.now().userData?.user_id).toBe(1);
  await user.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(press('Impersonate: Ivo')));
});
