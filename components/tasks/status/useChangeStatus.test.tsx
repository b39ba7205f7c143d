/*
 * Runs the status hook through a small button inside the app, with the service that updates a task
 * replaced by a mock. Each test queues the server's answers, clicks, and then looks at the dialog
 * or message on screen, the store, and what the hook resolved to. The queued answers are used up
 * in order, so each must be in place before the click that needs it.
 */
import { act, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ListingBlocker } from '#core/records/taskForm.ts';
import { updateTask } from '#core/services/tasks.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { useChangeStatus } from './useChangeStatus.ts';

// Vitest moves this call above the imports, so the hook gets the mock although its import stands
// higher up.
vi.mock('#core/services/tasks.ts', () => ({ updateTask: vi.fn() }));

const task = sampleTask();
const outcome = vi.fn();
// The tests compare all calls of outcome, so those of an earlier test must be gone. Without void
// the mock itself would be returned, and Vitest would call it after the test as a cleanup
// function.
beforeEach(() => void outcome.mockReset());

/**
 * Hands outcome whatever the hook resolves to, so a test can tell a change that is still pending
 * from one that has ended.
 */
function ListButton({ status = 'available' }) {
  const changeStatus = useChangeStatus();
  return <button onClick={async () => outcome(await changeStatus(task.id, status))}>Change</button>;
}

/**
 * Queues one refusal for the next call of updateTask only. The code is the one that makes the hook
 * open its dialog instead of returning at once.
 */
const refuse = (...blockers: ListingBlocker[]) =>
  vi
    .mocked(updateTask)
    .mockResolvedValueOnce({ success: false, status: 422, code: 'job_board_blocked', message: 'No', blockers });

test('a blocked listing says why, then what still stands in the way, and sends each attempt once', async () => {
  const { user, store } = renderInApp(<ListButton />, { state: { tasks: [task] } });
  const late = { type: 'past_due', message: 'Its due date has passed.' };
  refuse({ ...late, resolution: { label: 'Remove the date and list', apply: { due_date: '' } } });
  await user.click(screen.getByText('Change'));
  const dialog = within(await screen.findByRole('dialog', { name: 'Listing blocked' }));
  expect(dialog.getByRole('listitem').textContent).toBe(late.message);
  // The hook's promise stays pending while the dialog is open, so its caller has heard nothing
  // yet.
  expect(outcome).not.toHaveBeenCalled();

  refuse(
    { type: 'no_project', message: 'The task belongs to no project.' },
    { type: 'no_price', message: 'No price.' },
  );
  // This sends the second attempt, with the date removed. It is refused for other reasons, and
  // those replace the first one in the same dialog.
  await user.click(dialog.getByRole('button', { name: 'Remove the date and list' }));
  expect(dialog.getAllByRole('listitem').map((row) => row.textContent)).toEqual([
    'The task belongs to no project.',
    'No price.',
  ]);
  expect(dialog.getByRole('button', { name: 'Open task to resolve' })).toBeTruthy();

  // Holds the third answer back until accept is called, so the dialog can be examined while the
  // request is still running.
  let accept = () => {};
  vi.mocked(updateTask).mockImplementationOnce(
    () =>
      new Promise((answer) => {
        accept = () => answer({ success: true, task: { ...task, status: 'available' } });
      }),
  );
  // The second click of the pair comes while the request is unanswered and must not send another.
  // The list of calls at the end proves it, with three entries for three attempts.
  await user.dblClick(dialog.getByRole('button', { name: 'List anyway' }));
  const buttons = dialog.getAllByRole<HTMLButtonElement>('button');
  expect(buttons.every(({ disabled }) => disabled)).toBe(true);
  // The answer updates the store and closes the dialog, and act waits until React has rendered
  // that.
  await act(async () => accept());

  expect(screen.queryByRole('dialog')).toBeNull();
  expect(outcome.mock.calls).toEqual([[true]]);
  expect(store.now().tasks[0]!.status).toBe('available');
  // Each attempt keeps what the ones before it added: the emptied due_date is still there when
  // force_available joins it.
  expect(vi.mocked(updateTask).mock.calls.map(([sent]) => sent)).toEqual([
    { id: task.id, status: 'available' },
    { id: task.id, status: 'available', due_date: '' },
    { id: task.id, status: 'available', due_date: '', force_available: true },
  ]);
});

test('from a row the dialog leads to the task, where its reasons can be settled by hand', async () => {
  const { user, store } = renderInApp(<ListButton />, { state: { tasks: [task] } });
  refuse({ type: 'no_project', message: 'The task belongs to no project.' });
  await user.click(screen.getByText('Change'));
  // The button renders the hook without isOpen, so the dialog is given a way to open the task.
  await user.click(await screen.findByRole('button', { name: 'Open task to resolve' }));
  expect(store.now().currentView).toMatchObject({ type: 'task', id: task.id });
  // Leaving for the task settles nothing, so the change resolves to false.
  expect(outcome.mock.calls).toEqual([[false]]);
});

test('a recurring task that is done brings the next one with its people, and takes it back once it is open again', async () => {
  const { user, store } = renderInApp(<ListButton status="done" />, { state: { tasks: [task] } });
  const next = sampleTask({ id: 'next', due_date: '2026-03-02 00:00:00' });
  const people = [sampleTaskUser({ task_id: 'next' })];
  vi.mocked(updateTask).mockResolvedValueOnce({
    success: true,
    task: { ...task, status: 'done' },
    recurring_next_task: next,
    recurring_next_task_users: people,
  });
  // One answer brings the changed task, the next one of the series and the people of that one, and
  // all three must reach the store.
  await user.click(screen.getByText('Change'));
  expect(await screen.findByText(/^Next recurring task created, due .*2026/)).toBeTruthy();
  expect(store.now().tasks.map(({ id }) => id)).toEqual([task.id, 'next']);
  expect(store.now().taskUsers).toEqual(people);

  // The button still asks for 'done'. What counts here is the answer, which holds the task as it
  // was at first and names the one that was taken back.
  vi.mocked(updateTask).mockResolvedValueOnce({ success: true, task, recurring_task_taken_back: next });
  await user.click(screen.getByText('Change'));
  expect(await screen.findByText(/^Took back the next recurring task, due .*2026/)).toBeTruthy();
  expect(store.now().tasks.map(({ id }) => id)).toEqual([task.id]);
});
