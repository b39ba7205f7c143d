/*
 * Renders the whole drawer over mocked services and reads its lists back as plain text. The first
 * test changes the store from outside, as another part of the page would, and expects the drawer
 * to follow at once and to take back what the server refuses. The second lets two of the three
 * loads fail, and expects the third to show and a retry to bring the rest.
 */
import { act, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { listCommitment } from '#core/commitments/openCommitments.ts';
import { dayIn, now } from '#core/lib/time.ts';
import { putOnDay } from '#core/planning/dayPlan.ts';
import { changePlan } from '#core/planning/planner.ts';
import { listCommitments } from '#core/services/commitments.ts';
import { getPlanner, savePlan } from '#core/services/planner.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { updateTask } from '#core/services/tasks.ts';
import { getTodayNote } from '#core/services/todayNote.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import TodayDrawer from './TodayDrawer.tsx';

// The note's editor draws nothing here, so the lists are all that the tests read.
vi.mock('../../editor/RichTextEditor.tsx', () => ({ RichTextEditor: () => null }));
vi.mock('#core/services/commitments.ts');
vi.mock('#core/services/planner.ts');
vi.mock('#core/services/taskLists.ts');
vi.mock('#core/services/tasks.ts');
vi.mock('#core/services/todayNote.ts');

/**
 * Counted from the current day, so that the samples are due today whenever the tests run.
 */
const today = dayIn(0);
const map = sampleTask({ id: 'map', title: 'Map', due_date: `${today} 00:00:00` });
const pins = sampleTask({ id: 'pins', title: 'Pins', due_date: `${today} 00:00:00` });

const answers = {
  tasks: { last_page: 1, total_count: 2, in_progress_count: 0, not_started_count: 0, hold_count: 0 },
  commitments: { stats: { done: 0, missed: 0, total: 0 }, current_page: 1, last_page: 1 },
} as const;

// By default each load succeeds, with two tasks due today and an empty plan, so both stand under
// Due. A test that needs another answer overrides it for one call.
beforeEach(() => {
  vi.mocked(getTodayNote).mockResolvedValue({ success: true, notes: '' });
  vi.mocked(getPlanner).mockResolvedValue({ success: true, plan: {}, blocks: {}, leads: [] });
  vi.mocked(savePlan).mockResolvedValue({ success: true });
  vi.mocked(listCommitments).mockResolvedValue({ success: true, commitments: [], ...answers.commitments });
  vi.mocked(searchTasks).mockResolvedValue({
    success: true,
    tasks: [map, pins],
    task_users: [],
    job_board_listed_task_ids: [],
    slip_counts: {},
    ...answers.tasks,
  });
});

/**
 * Gives an array for each list: its label, then the text of its rows. The parts of a row run
 * together without spaces, so kind, title and date read as "TaskMapdue Nov 12".
 */
const shown = () =>
  screen.queryAllByRole('list').map((list) => [
    list.getAttribute('aria-label'),
    ...within(list)
      .getAllByRole('listitem')
      .map((row) => row.textContent),
  ]);

test('each step on the page beside it shows at once', async () => {
  const { store } = renderInApp(<TodayDrawer />, { state: { allowedFeatures: ['commitments'] } });
  const day = now().format('MMM D');
  await screen.findByText('Map');
  expect(shown()).toEqual([['Due', `TaskMapdue ${day}`, `TaskPinsdue ${day}`]]);

  // Three steps: a due task is planned for today, a commitment is added, and a new task arrives
  // whose next work day is today for this person.
  await act(async () => {
    void changePlan(store, putOnDay('pins', today));
    listCommitment(store, sampleCommitment({ description: 'Call Sam' }));
    const written = sampleTask({ id: 'new', title: 'Legend' });
    store.setItem('tasks', [written]);
    store.setItem('taskUsers', [sampleTaskUser({ task_id: 'new', company_user_id: ME, next_work_day: today })]);
  });
  let refuse = () => {};
  // The promise stays open until refuse is called, so the lists can be checked before the server
  // has answered. Its callback runs at once, so refuse is set by the time the tasks change. Calls
  // of updateTask share this one promise and are refused together.
  vi.mocked(updateTask).mockReturnValue(new Promise((answer) => (refuse = () => answer({ success: false }))));
  await act(async () => {
    void changeTask(store, { id: 'pins', title: 'Blue pins' });
    void changeTask(store, { id: 'map', status: 'completed' });
  });
  // Both changes show though neither is confirmed. Pins has its new title and stands under Planned
  // only, and Map is completed, which empties Due and takes that list away.
  expect(shown()).toEqual([
    ['Planned', 'TaskBlue pins', 'TaskLegend'],
    ['Commitments', 'CommitCall Sam'],
  ]);
  await act(async () => refuse());
  // Due comes back as the third list, after Planned and Commitments, with the task whose
  // completion was refused.
  expect(shown()[2]).toEqual(['Due', `TaskMapdue ${day}`]);
});

test('what could not be loaded is told, and hides nothing of the rest', async () => {
  // Only the first call fails. The retry gets the answers set before each test.
  vi.mocked(listCommitments).mockResolvedValueOnce({ success: false, message: 'Closed' });
  vi.mocked(searchTasks).mockResolvedValueOnce({ success: false, message: 'Closed' });
  vi.mocked(getPlanner).mockResolvedValueOnce({
    success: true,
    plan: { [today]: [{ id: 'lead_1' }] },
    blocks: {},
    leads: [{ id: 'lead_1', title: 'Saltmarsh', who: 'Nadia', lead_id: 1 }],
  });
  const { user } = renderInApp(<TodayDrawer />, { state: { allowedFeatures: ['commitments'] } });
  await screen.findByText('Saltmarsh');
  await user.click(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Map');
  // The notice goes only when no failure is left, so this shows that the one button reloads both
  // failed sources.
  expect(screen.queryByRole('alert')).toBeNull();
});
