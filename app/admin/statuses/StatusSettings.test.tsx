/*
 * Tests the status settings through the rendered page, with the two service calls mocked, and the
 * undoing of a removal directly on the edit steps. By default the mocked server returns `STORED`
 * and accepts whatever it is sent. Single tests replace an answer to play a colleague's save, a
 * refusal or a failed read.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { StatusRow } from '#core/records/task.ts';
import { getStatusLists, updateAllStatuses } from '#core/services/statusLists.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { beginEdit, moveStatus, putBack, remaining, removeStatus } from './editedStatuses.ts';
import { StatusSettings } from './StatusSettings.tsx';

vi.mock('#core/services/statusLists.ts', () => ({ getStatusLists: vi.fn(), updateAllStatuses: vi.fn() }));

const status = (value: string, fields: Partial<StatusRow> = {}): StatusRow => ({
  value,
  title: value.toUpperCase(),
  color: '#ff6347',
  visible: true,
  ...fields,
});
const TODO = status('todo', { order: 0, bucket: 'planning' });
const DOING = status('doing', { order: 1, bucket: 'doing' });
const DONE = status('done', { order: 2, bucket: 'done' });
const STORED = [TODO, DOING, DONE];

const answer = (...statuses: StatusRow[]) => ({ success: true, statuses }) as const;
/**
 * Throws when there is no such button, so a bare call serves as an assertion as well.
 */
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

// Resetting also drops answers that were queued for one call and not used, so they can't leak into
// the next test.
beforeEach(() => {
  vi.mocked(getStatusLists)
    .mockReset()
    .mockResolvedValue(answer(...STORED));
  vi.mocked(updateAllStatuses)
    .mockReset()
    .mockImplementation(async (rows) => answer(...rows));
});
// Runs inside `act`, so that React works through the updates this sets off before the next test
// begins.
afterEach(() => act(async () => clearPersonalState()));

test('what is changed here lies over what a colleague has saved meanwhile, and counts elsewhere once the server has it', async () => {
  const { user, store } = renderInApp(<StatusSettings />, { state: { statusLists: STORED } });
  await user.click(await screen.findByRole('button', { name: 'Edit: DOING' }));
  expect([button('Save Changes').disabled, button('Add New Status').disabled]).toEqual([true, true]);
  expect(button('Move TODO').disabled).toBe(true);
  await user.clear(screen.getByLabelText('Title'));
  await user.keyboard('Working');
  await user.selectOptions(screen.getByLabelText('Lifecycle bucket'), 'Uncategorized');
  // Tab leads from the bucket field to the Confirm button, which Enter then presses. The form
  // vanishes with it, and the focus has to land on the pencil of the same status.
  await user.keyboard('{Tab}{Enter}');
  expect(document.activeElement).toBe(button('Edit: Working'));
  screen.getByText('uncategorized');
  await user.click(button('Delete: TODO'));
  // Compared by identity: until a save succeeds, the rest of the app must keep the very same list.
  expect(store.now().statusLists).toBe(STORED);

  // Meanwhile the colleague has recoloured `doing` and added `review`, which the page learns only
  // when saving reads the list again.
  const theirs = [TODO, { ...DOING, color: '#00bfff' }, DONE, status('review', { order: 3 })];
  vi.mocked(getStatusLists).mockResolvedValue(answer(...theirs));
  await user.click(button('Save Changes'));
  await screen.findByText('Status saved successfully.');
  const sent = [
    { ...DOING, title: 'Working', color: '#00bfff', bucket: null, order: 0 },
    { ...DONE, order: 1 },
    status('review', { order: 2 }),
  ];
  expect(updateAllStatuses).toHaveBeenCalledExactlyOnceWith(sent);
  expect(store.now().statusLists).toEqual(sent);
  button('Edit: REVIEW');
  expect(screen.queryByText('Removed when you save:')).toBeNull();
});

test('nothing is sent over what is not known, and what is refused can be put right', async () => {
  const { user, store } = renderInApp(<StatusSettings />, { state: { statusLists: STORED } });
  await user.click(await screen.findByRole('button', { name: 'Delete: DOING' }));
  // Fails just the read that comes before sending, so the save must stop there.
  vi.mocked(getStatusLists).mockResolvedValueOnce({ success: false });
  await user.click(button('Save Changes'));
  await screen.findByText('Failed to save status. Please try again later.');
  expect(updateAllStatuses).not.toHaveBeenCalled();

  vi.mocked(updateAllStatuses).mockResolvedValueOnce({ success: false, message: '2 tasks have the status "DOING".' });
  await user.click(button('Save Changes'));
  await screen.findByText('2 tasks have the status "DOING".');
  expect(store.now().statusLists).toBe(STORED);
  await user.click(button('Undo: DOING'));
  await user.click(button('Save Changes'));
  // The refusal left the edits standing, so undoing the removal restores the full list, whose
  // renumbered orders 0, 1, 2 equal those stored.
  await waitFor(() => expect(updateAllStatuses).toHaveBeenLastCalledWith(STORED));
});

test('a list that could not be read says so, and is asked for anew', async () => {
  vi.mocked(getStatusLists).mockResolvedValueOnce({ success: false, status: 500, message: 'Broken.' });
  const { user } = renderInApp(<StatusSettings />);
  await user.click(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByRole('button', { name: 'Edit: TODO' });
  expect(vi.mocked(getStatusLists).mock.lastCall).toEqual([expect.objectContaining({ force: true })]);
});

test('a removed status comes back to its place, wherever the others have gone', () => {
  const moved = moveStatus(removeStatus(beginEdit(STORED), 'doing'), 'done', 'todo');
  expect(remaining(moved)).toEqual([DONE, TODO]);
  expect(remaining(putBack(moved, 'doing'))).toEqual([DONE, TODO, DOING]);
});
