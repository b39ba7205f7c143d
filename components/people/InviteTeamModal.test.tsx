import { act, render, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { inviteTeamBulk } from '#core/services/members.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { InviteTeamModal } from './InviteTeamModal.tsx';

vi.mock('#core/services/members.ts', () => ({ inviteTeamBulk: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts');

const onClose = vi.fn();
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
const addresses = () => screen.getAllByLabelText<HTMLInputElement>('Email').map((field) => field.value);

beforeEach(() => void vi.clearAllMocks());
afterEach(() => act(async () => clearPersonalState())); // forgets what was typed into a dialog that stayed open

test('sends nothing while a row lacks its address, keeps the rows when refused, and tells what became of each', async () => {
  vi.mocked(inviteTeamBulk).mockResolvedValueOnce({ success: false, message: 'Too many.' });
  vi.mocked(inviteTeamBulk).mockResolvedValueOnce({
    success: true,
    totals: { invited: 1 },
    results: [
      { email: 'a@x', status: 'invited' },
      { email: 'b@x', status: 'error', message: 'No answer' },
    ],
  });
  const { rerender } = render(<InviteTeamModal isOpen onClose={onClose} />);
  expect(button('Invite 0').disabled).toBe(true);
  expect(screen.queryByRole('button', { name: 'Remove row' })).toBeNull();
  await userEvent.keyboard('a@x');
  await userEvent.click(button('Add row'));
  await userEvent.keyboard('no');
  await userEvent.click(button('Add row'));
  await userEvent.keyboard('b@x{Tab}Bo{Tab}');
  await userEvent.selectOptions(document.activeElement!, 'Guest');

  await userEvent.click(button('Invite 2'));
  expect(inviteTeamBulk).not.toHaveBeenCalled();
  const incomplete = screen.getAllByLabelText<HTMLInputElement>('Email')[1]!;
  expect(screen.getAllByText('Enter an address, or empty this row.')).toHaveLength(1);
  expect([incomplete.getAttribute('aria-invalid'), document.activeElement]).toEqual(['true', incomplete]);
  await userEvent.clear(incomplete);
  await userEvent.click(button('Invite 2'));
  expect(screen.getByRole('alert').textContent).toBe('Too many.');
  expect(addresses()).toEqual(['a@x', '', 'b@x']);
  await userEvent.click(button('Invite 2'));
  expect(inviteTeamBulk).toHaveBeenLastCalledWith([
    { email: 'a@x', name: '', user_role: 'user' },
    { email: 'b@x', name: 'Bo', user_role: 'guest_user' },
  ]);
  expect(toastSuccess).toHaveBeenCalledWith('1 invited');
  const rows = within(screen.getByRole('table')).getAllByRole('row');
  expect(rows.map((row) => [...row.children].map((cell) => cell.textContent))).toEqual([
    ['Email', 'Status', 'Message'],
    ['a@x', 'invited', '—'],
    ['b@x', 'failed', 'No answer'],
  ]);

  await userEvent.keyboard('{Enter}'); // "Done" has the focus
  expect(onClose).toHaveBeenCalledOnce();
  rerender(<InviteTeamModal isOpen={false} onClose={onClose} />);
  rerender(<InviteTeamModal isOpen onClose={onClose} />);
  expect(addresses()).toEqual(['']);
});

test('Enter in a row without an address marks it; a name alone needs one, too', async () => {
  vi.mocked(inviteTeamBulk).mockResolvedValue({ success: false });
  render(<InviteTeamModal isOpen onClose={onClose} initialEmails={['a@x']} />);
  await userEvent.click(button('Add row'));
  await userEvent.keyboard('{Tab}Bo');
  expect(screen.queryByText('Enter an address, or empty this row.')).toBeNull(); // while they type
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement).toBe(screen.getAllByLabelText('Email')[1]);
  await userEvent.keyboard('b@x{Enter}');
  expect(vi.mocked(inviteTeamBulk).mock.calls).toEqual([
    [[expect.anything(), { email: 'b@x', name: 'Bo', user_role: 'user' }]],
  ]);
});

test('a slip of the hand loses no rows that were typed', async () => {
  render(<InviteTeamModal isOpen onClose={onClose} initialEmails={['a@x', 'b@x']} />);
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledOnce(); // nothing was typed yet
  await userEvent.click(screen.getAllByRole('button', { name: 'Remove row' })[0]!);
  await userEvent.keyboard('{Escape}');
  expect(screen.getByRole('alertdialog').textContent).toContain('You have unsaved data.');
  await userEvent.click(button('Keep editing'));
  expect(addresses()).toEqual(['b@x']);
  expect(onClose).toHaveBeenCalledOnce();
});
