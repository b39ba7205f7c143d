import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import type { Invitation } from '#core/records/person.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { InvitationForm } from './InvitationForm.tsx';

const invitation = { company: 'Northlight Studio', company_user: 'Mara Lindqvist' };
const lookUp = vi.fn<() => Promise<ServiceResult<{ data: Invitation }>>>(async () => ({
  success: true,
  data: invitation,
}));

function follow(link: string, answer: ServiceResult = { success: true }) {
  const accept = vi.fn(async () => answer);
  renderInApp(
    <Routes>
      <Route
        path="/accept-invite"
        element={<InvitationForm lookUp={lookUp} accept={accept} nextPage={(_, name) => `/welcome?name=${name}`} />}
      />
      <Route path="/login" element="Sign in here" />
    </Routes>,
    { path: link },
  );
  return accept;
}

async function fillIn() {
  await userEvent.type(await screen.findByLabelText('Name:'), 'Nora');
  await userEvent.type(screen.getByLabelText('Password:'), 'secret-1{Enter}');
}

const LINK = '/accept-invite?token=t&email=nora%40demo.test';

test('sends the token of the link, which leaves the address, and leads to the sign-in', async () => {
  const accept = follow(LINK);
  await fillIn();
  await screen.findByText('Sign in here');
  expect(accept).toHaveBeenCalledExactlyOnceWith({
    token: 't',
    email: 'nora@demo.test',
    name: 'Nora',
    password: 'secret-1',
  });
  expect(address()).toBe('/login?redirect=%2Fwelcome%3Fname%3DNora');
});

test.each<[ServiceResult, string]>([
  [
    { success: false, status: 409, message: 'The company is closed.' },
    'The company is closed. Error while handling the acceptance of an invitation. Please contact admin.',
  ],
  [{ success: false, error: 'Failed to fetch' }, 'An error occurred while accepting the invite.'],
  [{ success: false, status: 422, errors: { password: ['Too short.'] } }, 'Too short.'],
])('a refusal %j says why and keeps what was typed', async (answer, text) => {
  follow(LINK, answer);
  await fillIn();
  expect(await screen.findByText(text)).toBeTruthy();
  expect(screen.getByLabelText<HTMLInputElement>('Name:').value).toBe('Nora');
  expect(address()).toBe('/accept-invite');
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
