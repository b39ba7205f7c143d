import { cleanup, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Route, Routes, useLocation } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { rememberForNewcomer } from '#core/navigation/newcomersPlace.ts';
import type { Invitation } from '#core/records/person.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { loginUser } from '#core/services/signIn.ts';
import { readSession } from '#core/session/session.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import * as inviting from './enterInvitingCompany.ts';
import { InvitationForm } from './InvitationForm.tsx';

vi.mock('#core/services/signIn.ts', () => ({ loginUser: vi.fn() }));

const invitation = { company: 'Northlight Studio', company_user: 'Mara Lindqvist' };
const open = { success: true as const, data: invitation };
const USED = { success: false as const, status: 404, message: 'This invitation was used.' };
const LOST = { success: false as const, error: 'Failed to fetch' };
const nora = {
  ...sampleUserData({ user_id: 12, email: 'nora@demo.test', companyUser: { id: 1012 } }),
  status: 'active',
};
const lookUp = vi.fn<() => Promise<ServiceResult<{ data: Invitation }>>>();

beforeEach(() => {
  localStorage.clear();
  lookUp.mockReset().mockResolvedValue(open);
  vi.mocked(loginUser)
    .mockReset()
    .mockResolvedValue({ success: true, ...nora });
  vi.spyOn(inviting, 'enterInvitingCompany').mockResolvedValue(false);
});

function follow(link: string, ...answers: ServiceResult[]) {
  const accept = vi.fn(async () => answers.shift() ?? { success: true as const, company_user: { id: 1012 } });
  renderInApp(
    <Routes>
      <Route
        path="/accept-invite"
        element={
          <InvitationForm
            lookUp={lookUp}
            accept={accept}
            greeting={({ id, name }, place) => `/welcome?${id}+${name}+${place}`}
          />
        }
      />
      <Route path="/welcome" element="Welcome" />
      <Route path="/login" element={<Reason />} />
    </Routes>,
    { path: link, state: { userData: undefined } },
  );
  return accept;
}

const Reason = () => (useLocation().state as { readonly reason: string }).reason;

async function fillIn() {
  await userEvent.type(await screen.findByLabelText('Name:'), 'Nora');
  await userEvent.type(screen.getByLabelText('Password:'), 'secret-1{Enter}');
}

const LINK = '/accept-invite?token=t&email=nora%40demo.test';

test('signs the new member in to the company, with the task whose link they had followed', async () => {
  rememberForNewcomer('/projects?id=7&task_id=42');
  const accept = follow(LINK);
  await fillIn();
  await screen.findByText('Welcome');
  const sent = { token: 't', email: 'nora@demo.test', name: 'Nora', password: 'secret-1' };
  expect(accept).toHaveBeenCalledExactlyOnceWith(sent);
  expect(loginUser).toHaveBeenCalledExactlyOnceWith('nora@demo.test', 'secret-1');
  expect(inviting.enterInvitingCompany).toHaveBeenCalledWith(
    expect.objectContaining({ user_id: 12 }),
    'Northlight Studio',
    expect.anything(),
  );
  expect(address()).toBe('/welcome?1012+Nora+/?task_id=42');
  expect(readSession()?.email).toBe('nora@demo.test');
});

test.each([
  { what: 'the link is used up', uses: [open, USED], answers: [LOST], sends: 1 },
  { what: 'the first try comes through after all', uses: [open, open, USED], answers: [LOST, USED], sends: 2 },
  { what: 'the first try never arrived', uses: [open, open], answers: [LOST], sends: 2 },
])('a lost answer costs no second password: $what', async ({ uses, answers, sends }) => {
  for (const use of uses) lookUp.mockResolvedValueOnce(use);
  const accept = follow(LINK, ...answers);
  await fillIn();
  await screen.findByText('Welcome');
  expect(accept).toHaveBeenCalledTimes(sends);
});

test.each([
  ['who is known by another password signs in with that', 'Invitation accepted.', [open], []],
  ['an invitation that may have been withdrawn is not told as accepted', 'was used or withdrawn', [open, USED], [LOST]],
])('%s', async (_, reason, uses, answers) => {
  vi.mocked(loginUser).mockResolvedValue({ success: false, status: 401, message: 'Wrong.' });
  for (const use of uses) lookUp.mockResolvedValueOnce(use);
  follow(LINK, ...answers);
  await fillIn();
  await screen.findByText(reason, { exact: false });
  expect(address()).toMatch(/^\/login/);
});

test('a page that was loaded again after a lost answer knows that they may have joined, and keeps no password', async () => {
  lookUp.mockResolvedValueOnce(open).mockResolvedValue(LOST);
  const accept = follow(LINK, LOST);
  await fillIn();
  await screen.findByText('An error occurred while accepting the invite.');
  expect(accept).toHaveBeenCalledOnce();
  expect(JSON.stringify(localStorage)).not.toContain('secret-1');
  cleanup();
  lookUp.mockResolvedValue(USED);
  follow(LINK);
  await screen.findByText('If you have accepted it, sign in', { exact: false });
  expect(screen.queryByText(USED.message)).toBeNull();
});

test.each<[ServiceResult, string]>([
  [
    { success: false, status: 409, message: 'The company is closed.' },
    'The company is closed. Error while handling the acceptance of an invitation. Please contact admin.',
  ],
  [{ success: false, status: 422, errors: { password: ['Too short.'] } }, 'Too short.'],
])('a refusal %j says why and keeps what was typed', async (answer, text) => {
  follow(LINK, answer);
  await fillIn();
  expect(await screen.findByText(text)).toBeTruthy();
  expect(screen.getByLabelText<HTMLInputElement>('Name:').value).toBe('Nora');
  expect(address()).toBe('/accept-invite');
  expect(loginUser).not.toHaveBeenCalled();
});

test('an invitation that the server could not look up can be asked for again', async () => {
  lookUp.mockResolvedValueOnce({ success: false, status: 503, message: 'Server Error' });
  follow(LINK);
  await userEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  expect(await screen.findByLabelText('Mara Lindqvist has invited you to company')).toBeTruthy();
});

test('asks nothing about a link that is not complete', () => {
  lookUp.mockClear();
  follow('/accept-invite?token=t');
  expect(lookUp).not.toHaveBeenCalled();
  expect(screen.getByRole('alert').textContent).toContain('Open it again from the mail.');
});
