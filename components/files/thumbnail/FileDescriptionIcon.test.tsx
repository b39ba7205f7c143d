import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { updateProjectFileMeta } from '#core/services/projectResources.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { FileThumbnail } from './FileThumbnail.tsx';

vi.mock('#core/services/projectResources.ts', () => ({ updateProjectFileMeta: vi.fn() }));

const file = { id: 7, name: 'a.pdf', description: null, instructions: 'The plan' };
const onFileUpdate = vi.fn();
const badge = () => screen.queryByRole('button', { name: 'Description of a.pdf' });
const field = () => screen.queryByRole<HTMLTextAreaElement>('textbox');

const show = () => render(<FileThumbnail file={file} onClickItem={() => {}} onFileUpdate={onFileUpdate} />);

beforeEach(() => {
  vi.clearAllMocks();
  vi.mocked(updateProjectFileMeta).mockResolvedValue({ success: true });
  show();
});

/** By keyboard alone. */
async function edit(text: string, end = '{Control>}{Enter}{/Control}') {
  badge()!.focus();
  await userEvent.keyboard('{Enter}'); // opens
  await userEvent.keyboard('{Enter}'); // "Edit" has the focus
  await userEvent.clear(field()!);
  await userEvent.keyboard(text + end);
}

test('a new description is saved, shown and passed on', async () => {
  await edit(' The new plan ');
  expect(updateProjectFileMeta).toHaveBeenCalledWith(7, { description: 'The new plan' });
  expect(onFileUpdate).toHaveBeenCalledWith({ ...file, description: 'The new plan', instructions: 'The new plan' });
  expect(screen.getByText('The new plan')).toBeTruthy();
  await userEvent.keyboard('{Escape}');
  expect(screen.queryByText('The new plan')).toBeNull();
  expect(document.activeElement).toBe(badge());
});

test('the same text is not sent, and Escape asks before another one is given up', async () => {
  await edit('The plan');
  expect(field()).toBeNull();
  await userEvent.keyboard('{Enter}');
  await userEvent.type(field()!, '!{Escape}');
  await userEvent.click(await screen.findByRole('button', { name: 'Keep editing' }));
  expect([field()!.value, document.activeElement]).toEqual(['The plan!', field()]);
  await userEvent.keyboard('{Escape}');
  await userEvent.click(await screen.findByRole('button', { name: 'Discard changes' }));
  expect(field()).toBeNull();
  expect(screen.getByText('The plan')).toBeTruthy();
  expect(updateProjectFileMeta).not.toHaveBeenCalled();
});

test('an empty one takes the badge away, and the thumbnail gets the focus', async () => {
  await edit('');
  expect(badge()).toBeNull();
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'a.pdf' }));
});

test.each([
  ['an error', () => Promise.resolve({ success: false, error: 'Locked', message: 'No' } as const), 'Locked'],
  ['a message', () => Promise.resolve({ success: false, message: 'No' } as const), 'No'],
  ['no reason', () => Promise.resolve({ success: false } as const), "Couldn't save description."],
  ['an exception', () => Promise.reject(new Error('Broken')), "Couldn't save description."],
])('a failure with %s is told and keeps the text for another try', async (_, answer, said) => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.mocked(updateProjectFileMeta).mockImplementation(answer);
  await edit('Long thoughts');
  expect(screen.getByRole('alert').textContent).toBe(said);
  expect([field()?.value, field()?.readOnly]).toEqual(['Long thoughts', false]);
  cleanup();
  show();
  badge()!.focus();
  await userEvent.keyboard('{Enter}');
  expect(field()?.value).toBe('Long thoughts');
  act(clearPersonalState); // somebody else signs in
  expect(field()).toBeNull();
});

test('the pointer opens it, and closes it unless it is being edited', async () => {
  await userEvent.hover(badge()!);
  await userEvent.hover(screen.getByText('The plan'));
  await userEvent.click(screen.getByText('Edit'));
  await userEvent.hover(document.body);
  await userEvent.click(document.body);
  expect(field()).not.toBeNull();
  await act(async () => field()!.focus());
  await userEvent.keyboard('{Escape}');
  await userEvent.hover(badge()!);
  await userEvent.unhover(badge()!);
  expect(screen.queryByText('The plan')).toBeNull();
});
