import { render, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { toastError, toastSuccess } from '#core/feedback/toasts.tsx';
import { inviteTeamBulk } from '#core/services/members.ts';
import { InviteTeamModal } from './InviteTeamModal.tsx';

vi.mock('#core/services/members.ts', () => ({ inviteTeamBulk: vi.fn() }));
vi.mock('#core/feedback/toasts.tsx');

const onClose = vi.fn();
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
const addresses = () => screen.getAllByLabelText<HTMLInputElement>('Email').map((field) => field.value);

beforeEach(() => void vi.clearAllMocks());

test('invites those with an address, keeps the rows when refused, and then tells what became of each', async () => {
  vi.mocked(inviteTeamBulk).mockResolvedValueOnce({ success: false, message: 'Too many.' });
  vi.mocked(inviteTeamBulk).mockResolvedValueOnce({
    success: true,
    totals: { invited: 1 },
    results: [
      { email: 'ann@a.test', status: 'invited' },
      { email: 'bo@a.test', status: 'error', message: 'No answer' },
    ],
  });
  const { rerender } = render(<InviteTeamModal isOpen onClose={onClose} />);
  expect(button('Invite 0').disabled).toBe(true);
  expect(screen.queryByRole('button', { name: 'Remove row' })).toBeNull();
  await userEvent.keyboard('ann@a.test');
  await userEvent.click(button('Add row'));
  await userEvent.keyboard('nobody');
  await userEvent.click(button('Add row'));
  await userEvent.keyboard('bo@a.test{Tab}Bo{Tab}');
  await userEvent.selectOptions(document.activeElement!, 'Guest');

  await userEvent.click(button('Invite 2'));
  expect(toastError).toHaveBeenCalledWith('Too many.');
  expect(addresses()).toEqual(['ann@a.test', 'nobody', 'bo@a.test']);
  await userEvent.click(button('Invite 2'));
  expect(inviteTeamBulk).toHaveBeenLastCalledWith([
    { email: 'ann@a.test', name: '', user_role: 'user' },
    { email: 'bo@a.test', name: 'Bo', user_role: 'guest_user' },
  ]);
  expect(toastSuccess).toHaveBeenCalledWith('1 invited');
  const rows = within(screen.getByRole('table')).getAllByRole('row');
  expect(rows.map((row) => [...row.children].map((cell) => cell.textContent))).toEqual([
    ['Email', 'Status', 'Message'],
    ['ann@a.test', 'invited', '—'],
    ['bo@a.test', 'failed', 'No answer'],
  ]);

  await userEvent.keyboard('{Enter}'); // "Done" has the focus
  expect(onClose).toHaveBeenCalledOnce();
  rerender(<InviteTeamModal isOpen={false} onClose={onClose} />);
  rerender(<InviteTeamModal isOpen onClose={onClose} />);
  expect(addresses()).toEqual(['']);
});

test('a slip of the hand loses no rows that were typed', async () => {
  render(<InviteTeamModal isOpen onClose={onClose} initialEmails={['ann@a.test', 'bo@a.test']} />);
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledOnce(); // nothing was typed yet
  await userEvent.click(screen.getAllByRole('button', { name: 'Remove row' })[0]!);
  await userEvent.keyboard('{Escape}');
  expect(screen.getByRole('alertdialog').textContent).toContain('You have unsaved data.');
  await userEvent.click(button('Keep editing'));
  expect(addresses()).toEqual(['bo@a.test']);
  expect(onClose).toHaveBeenCalledOnce();
});
