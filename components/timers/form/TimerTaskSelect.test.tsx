/*
 * Drives the task field through keyboard and mouse as a person would, with only the loading of
 * tasks replaced. The tests cover the way from opening the menu to choosing and clearing, the
 * order in which answers arrive, and the field without a project. Each test that opens the menu
 * sets its own answers before it calls open.
 */
import { screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { sampleStatus, sampleTask } from '#testing/samples/task.ts';
import type { TaskChoice } from './taskChoices.ts';
import { TimerTaskSelect } from './TimerTaskSelect.tsx';

vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn() }));
type Answer = Awaited<ReturnType<typeof loadProjectTasks>>;

const task = (id: string, title: string, status = 'active') => sampleTask({ id, title, status });
const found = (...tasks: readonly Task[]) => ({ success: true as const, ...sampleProjectTasks(tasks) });
/**
 * Under activeOnly two of these are held back: a2 is closed, and a4 has a status that open() puts
 * in the bucket "done".
 */
const FIRST = [
  task('a1', 'Booking form'),
  task('a2', 'Old form', 'closed'),
  task('a3', 'Colours'),
  task('a4', 'Public form', 'live'),
];
const offered = () => screen.queryAllByRole('option').map((option) => option.textContent);

/**
 * Holds the value as a form would, so that a choice made in the menu shows in the field.
 */
function Field({ projectId, chosen }: { readonly projectId?: string; readonly chosen?: TaskChoice }) {
  const [value, setValue] = useState(chosen);
  return (
    <>
      <label htmlFor="task">Task</label>
      <TimerTaskSelect id="task" projectId={projectId} value={value} onChange={setValue} activeOnly />
    </>
  );
}

/**
 * Opens the menu by keyboard and returns once the search box has the focus; keys typed earlier
 * would miss it.
 */
async function open(chosen?: TaskChoice) {
  const statusLists = [sampleStatus({ value: 'live', bucket: 'done' })];
  const { user } = renderInApp(<Field projectId="b1" chosen={chosen} />, { state: { statusLists } });
  await user.tab();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText('Search tasks...')));
  return user;
}

test('a task is found, chosen and cleared by keyboard; the chosen one is offered even when it is done', async () => {
  vi.mocked(loadProjectTasks).mockImplementation(async (_, search) =>
    search ? found(task('a1', 'Booking form'), task('a9', 'Form of page two')) : found(...FIRST),
  );
  const user = await open({ id: 'a2', title: 'Old form' });
  // Old form is closed but chosen, so it is offered, and stands first. Public form is missing
  // because its status counts as done.
  await waitFor(() => expect(offered()).toEqual(['Old form', 'Booking form', 'Colours']));

  await user.keyboard('form');
  // Checked without waiting: the loaded tasks are narrowed by title before the server answers,
  // which drops Colours.
  expect(offered()).toEqual(['Old form', 'Booking form']); // at once
  // The answer adds a9. Booking form is in both lists but is offered once.
  await waitFor(() => expect(offered()).toEqual(['Old form', 'Booking form', 'Form of page two']));
  // Four keystrokes lead to one search, for "form" and not for "f", "fo" or "for". The filter
  // leaves out loads without a search text.
  expect(
    vi
      .mocked(loadProjectTasks)
      .mock.calls.map(([, search]) => search)
      .filter(Boolean),
  ).toEqual(['form']);

  // Two steps down reach the third option, so the first one is active to begin with.
  await user.keyboard('{ArrowDown}{ArrowDown}{Enter}');
  const field = screen.getByRole('combobox', { name: 'Task' });
  expect([field.textContent, document.activeElement]).toEqual(['Form of page two', field]);
  // Tab leads from the field to the control that clears it. Afterwards the focus must be back on
  // the field.
  await user.tab();
  await user.keyboard('{Enter}');
  expect([field.textContent, document.activeElement]).toEqual(['Select Task', field]);
});

test('a late answer is dropped, and a failed search can be sent again', async () => {
  // Keeps the resolver of each request under its search text, so the test decides which answer
  // comes first.
  const answers = new Map<string | undefined, (answer: Answer) => void>();
  vi.mocked(loadProjectTasks).mockImplementation(
    (_, search) => new Promise((resolve) => void answers.set(search, resolve)),
  );
  const user = await open();
  await user.keyboard('old');
  // Waits until "old" is under way before typing on; otherwise there would be no earlier request
  // whose answer could come late.
  await waitFor(() => expect(answers.has('old')).toBe(true));
  await user.keyboard('er');
  await waitFor(() => expect(answers.has('older')).toBe(true));
  answers.get('older')!({ success: false });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  // The answer for "old" arrives after the one for "older" has failed. Old page must not appear.
  answers.get('old')!(found(task('a8', 'Old page')));
  // Removing the entry lets the wait below see the second request and not the resolver of the
  // first.
  answers.delete('older');
  await user.click(retry);
  await waitFor(() => expect(answers.has('older')).toBe(true));
  // The retry was clicked with the mouse, yet the focus is back in the search box, and the list is
  // empty until the new answer comes.
  expect([offered(), document.activeElement]).toEqual([[], screen.getByPlaceholderText('Search tasks...')]);
  answers.get('older')!(found(task('a7', 'Older page')));
  await waitFor(() => expect(offered()).toEqual(['Older page']));
  expect(screen.queryByRole('alert')).toBeNull();
});

test('without a project there is nothing to choose', () => {
  renderInApp(<Field />);
  expect(screen.getByRole<HTMLButtonElement>('combobox', { name: 'Task' }).disabled).toBe(true);
});
