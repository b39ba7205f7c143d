import { act, fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import type { Task } from '#core/records/task.ts';
import { claimJobListing, unclaimJobListing } from '#core/services/jobBoard.ts';
import { getSubtasks, getTaskQuick, updateTask } from '#core/services/tasks.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';
import { renderHookInApp, renderInApp } from '#testing/renderInApp.tsx';
import { sampleTag, sampleTask, sampleTaskDetails, sampleTaskUser } from '#testing/samples/task.ts';
import { useListedSubtasks } from '../subtasks/useListedSubtasks.ts';
import { DueButton } from './DueButton.tsx';
import { JobBoardRowActions } from './JobBoardRowActions.tsx';
import { TaskNote } from './TaskNote.tsx';
import { TaskTags } from './TaskTags.tsx';

vi.mock('#core/services/jobBoard.ts', () => ({ claimJobListing: vi.fn(), unclaimJobListing: vi.fn() }));
vi.mock('#core/services/tasks.ts', () => ({ getSubtasks: vi.fn(), getTaskQuick: vi.fn(), updateTask: vi.fn() }));

const update = vi.mocked(updateTask);
const expectSent = (...changes: readonly object[]) =>
  expect(update.mock.calls).toEqual(changes.map((fields) => [{ id: 'a1', ...fields }]));

beforeEach(() => {
  vi.resetAllMocks();
  update.mockImplementation(async ({ due_date, note, status }) => ({
    success: true,
    task: sampleTask({ due_date, note, status }),
  }));
});

/** What the server says of the task when it is asked right before a change. */
const setNewest = (fields: Partial<Task>) =>
  vi.mocked(getTaskQuick).mockResolvedValue({ success: true, ...sampleTaskDetails(sampleTask(fields)) });

/** A control as it stands in a row. */
function open(Control: (props: { readonly task: ListedTask }) => React.ReactNode, fields: Partial<Task> = {}) {
  function Row() {
    return <Control task={useEditedTask(useSelect('tasks', ([task]) => task!))} />;
  }
  const tags = ['Map', 'Bug', 'Words'].map((title, at) => ({ id: at + 1, title, project_id: 'p1' }));
  const task = sampleTask({ project_id: 'p1', ...fields });
  return renderInApp(<Row />, { state: { tasks: [task], tags } });
}

test('a note is saved on leaving it when it has changed; a refused one stays in its field', async () => {
  const { user, store } = open(TaskNote, { note: 'Ask Sam' });
  setNewest({ note: 'Ask Sam' });
  const field = screen.getByRole<HTMLTextAreaElement>('textbox');
  await user.click(field);
  await user.tab();
  expect(update).not.toHaveBeenCalled();

  update.mockResolvedValueOnce({ success: false, status: 422, message: 'Too long.' });
  await user.type(field, ' today');
  fireEvent.keyDown(field, { key: 'Escape', isComposing: true }); // ends a word that is being composed
  await user.tab();
  expect(await screen.findByText('Too long.')).toBeTruthy();
  expect(field.value).toBe('Ask Sam today');
  await user.click(field);
  await user.tab();
  setNewest({ note: 'Ask Sam today' });
  await user.type(field, '!{Escape}');
  await vi.waitFor(() => expect(update).toHaveBeenCalledTimes(3));
  expectSent({ note: 'Ask Sam today' }, { note: 'Ask Sam today' }, { note: 'Ask Sam today!' });
  expect(field.value).toBe('Ask Sam today!');

  setNewest({ note: 'Ask Kim' }); // by a colleague, unheard of
  await user.type(field, ' or so');
  await user.tab();
  await vi.waitFor(() => expect(store.now().editTaskId).toBe('a1')); // where both can be seen
  expect(update).toHaveBeenCalledTimes(3);
  expect(field.value).toBe('Ask Sam today! or so');
});

test('of an endless note only the beginning is drawn until somebody goes there, who saves the whole', async () => {
  const note = 'Ask Sam. '.repeat(3000);
  const { user } = open(TaskNote, { id: 'a2', note });
  setNewest({ note });
  const field = screen.getByRole<HTMLTextAreaElement>('textbox');
  expect([field.value.length, field.readOnly]).toEqual([20_001, true]);
  await user.type(field, 'a');
  await user.tab();
  await vi.waitFor(() => expect(update).toHaveBeenCalledWith({ id: 'a2', note: `${note}a` }));
});

test('a tag joins those that colleagues have set meanwhile, and goes back when it is refused', async () => {
  const all = ['Map', 'Bug', 'Words'].map((title, at) => sampleTag({ id: at + 1, title }));
  const [map, bug] = all;
  const { user, store } = open(TaskTags, { tags: [map!] });
  setNewest({ tags: [map!, bug!] });
  update.mockImplementation(async ({ tags }) => ({
    success: true,
    task: sampleTask({ tags: all.filter(({ id }) => tags!.includes(id)) }),
  }));
  await user.click(screen.getByRole('button', { name: /^Tags: Map:/ }));
  await user.click(screen.getByRole('menuitemcheckbox', { name: 'Words' }));
  await vi.waitFor(() => expect(store.now().tasks[0]!.tags.map(({ id }) => id)).toEqual([1, 2, 3]));

  update.mockResolvedValueOnce({ success: false });
  await user.click(screen.getByRole('menuitemcheckbox', { name: 'Map' }));
  expect(await screen.findByText('Failed to update tags')).toBeTruthy();
  expect(screen.getByRole('menuitemcheckbox', { name: 'Map' }).getAttribute('aria-checked')).toBe('true');
});

test('a due date is saved when it is chosen in the calendar, and a typed one when it is whole', async () => {
  const { user } = open(DueButton);
  const button = () => screen.getByRole('button', { name: /^Edit due date/ });
  await user.click(button());
  fireEvent.change(screen.getByPlaceholderText('Due Date'), { target: { value: '2026-11-12' } });
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

  await user.click(button());
  const field = screen.getByPlaceholderText('Due Date');
  fireEvent.keyDown(field, { key: '1' });
  fireEvent.change(field, { target: { value: '2026-01-12' } });
  fireEvent.keyDown(field, { key: '2' });
  fireEvent.change(field, { target: { value: '2026-12-12' } });
  update.mockResolvedValueOnce({ success: false });
  await user.keyboard('{Enter}');
  expect(await screen.findByText('Failed to update due date')).toBeTruthy();
  await user.click(screen.getByRole('button', { name: 'Clear' }));
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expectSent({ due_date: '2026-11-12' }, { due_date: '2026-12-12' }, { due_date: '' });
});

test('a listing is taken and released, withdrawn and listed again, and the counts hear of each; what a colleague took leaves', async () => {
  vi.mocked(claimJobListing).mockResolvedValue({ success: true });
  vi.mocked(unclaimJobListing).mockResolvedValue({ success: true });
  const refresh = vi.fn();
  const { user, store } = open(
    ({ task }) => {
      usePageEvent('refresh-nav-counts', refresh);
      return <JobBoardRowActions task={task} />;
    },
    { status: 'available' },
  );
  const press = (name: RegExp) => user.click(screen.getByRole('button', { name }));
  await press(/^Take this task/);
  expect(store.now().tasks[0]).toMatchObject({ status: 'available', _justClaimed: true });
  await press(/^Unclaim/);
  expect(store.now().tasks[0]).toMatchObject({ status: 'available', _justClaimed: false });
  await press(/^Remove from Job Board/);
  await press(/^Undo — re-list/);
  expectSent({ status: 'open' }, { status: 'available', force_available: true });
  vi.mocked(claimJobListing).mockResolvedValue({ success: false, status: 409, message: 'Theo has taken this task.' });
  store.setItemFn('tasks', (tasks) => [...tasks, sampleTask({ id: 'a2', status: 'open' })]);
  await press(/^Take this task/);
  expect(store.now().tasks.map(({ id }) => id)).toEqual(['a2']);
  expect(refresh).toHaveBeenCalledTimes(5);
});

test('sub-tasks take the place of those that were there, except what is only here yet', async () => {
  const part = (id: string, fields: Partial<ListedTask> = {}) => ({
    ...sampleTask({ id, parent_task_id: 'a1' }),
    ...fields,
  });
  const tasks = [sampleTask(), part('gone'), part('failed', { _error: true })];
  const taskUsers = [1, 2].map((id) => sampleTaskUser({ id, task_id: id === 1 ? 'a1' : 'gone' }));
  vi.mocked(getSubtasks).mockResolvedValue({
    success: true,
    subtasks: [part('old', { created_at: '2026-01-01 09:00:00' }), part('new', { created_at: '2026-02-01 09:00:00' })],
    task_users: [sampleTaskUser({ id: 3, task_id: 'new' })],
  });
  const { result, store } = renderHookInApp(() => useListedSubtasks('a1'), { state: { tasks, taskUsers } });
  await act(() => result.current.load());
  expect(store.now().tasks.map(({ id }) => id)).toEqual(['a1', 'failed', 'new', 'old']);
  expect(store.now().taskUsers.map(({ id }) => id)).toEqual([1, 3]);
});
