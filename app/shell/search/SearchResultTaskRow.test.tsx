import { act, screen, within } from '@testing-library/react';
import type { UserEvent } from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import type { FoundTask, TaskMember } from '#core/records/task.ts';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import { sampleFoundTask, sampleTask, sampleTaskMember } from '#testing/samples/task.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { SearchResultTaskRow } from './SearchResultTaskRow.tsx';

vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastUndoable: vi.fn() }));
vi.mock('#core/services/taskPeople.ts', () => ({ saveTaskProgress: vi.fn() }));
vi.mock('#core/services/taskPlanning.ts', async (original) => ({
  ...(await original<object>()),
  setTaskNextWorkDay: vi.fn(),
}));
vi.mock('#core/services/tasks.ts', () => ({ getTaskQuick: vi.fn() }));
const save = vi.mocked(saveTaskProgress);
const plan = vi.mocked(setTaskNextWorkDay);

const TODAY = '2026-11-12';
const people = [ME, 1002, 1003, 1004].map((id) => sampleCompanyUser({ id, name: `Person ${id}` }));
const on = (company_user_id: number, fields: Partial<TaskMember> = {}) =>
  sampleTaskMember({ company_user_id, ...fields });

let store: AppStore;
let user: UserEvent;
/** Who is on the task according to the server. */
let there: readonly TaskMember[];
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T23:30:00`) });
  vi.mocked(toastError).mockReset();
  save.mockReset().mockImplementation(async ({ assigned_users }) => {
    const owners = there.filter(({ role }) => role === 'owner');
    there = [...owners, ...assigned_users.map((id) => on(Number(id)))];
    return { success: true, users: there, task_users: there };
  });
  plan.mockReset();
  vi.mocked(getTaskQuick)
    .mockReset()
    .mockImplementation(async () => ({
      success: true,
      task: sampleTask(),
      project: sampleProject(),
      project_users: [],
      task_users: there,
    }));
});
afterEach(() => void vi.useRealTimers());

function open(taskUsers: readonly TaskMember[], fields: Partial<FoundTask> = {}, role: UserData['role'] = 'user') {
  there = taskUsers.filter(({ task_id }) => task_id === 'a1');
  const view = renderInApp(
    <ul>
      <SearchResultTaskRow task={sampleFoundTask(fields)} showsPeople />
    </ul>,
    { state: { userData: sampleUserData({ role }), company_users: people, taskUsers } },
  );
  ({ store, user } = view);
  return view;
}
const star = () => screen.getByLabelText(/today/);
const told = () => vi.mocked(toastError).mock.calls.map(([text]) => text);
const assigned = () => store.now().taskUsers.map((row) => row.company_user_id);

test('who is not on a task joins it to plan it, and the others stay', async () => {
  open([on(1002), on(1003, { role: 'owner' }), on(1004, { task_id: 'a2' })]);
  plan.mockImplementation(async (id, day) => ({ success: true, task_users: on(id - 1000, { next_work_day: day }) }));
  await user.dblClick(star());
  expect(save.mock.calls).toEqual([[{ task_id: 'a1', assigned_users: [1002, ME] }]]);
  expect(assigned()).toEqual([1004, 1003, 1002, ME]);

  await vi.waitFor(() => expect(star().getAttribute('aria-busy')).toBe('false'));
  await user.click(screen.getByLabelText(/^Remove from today/));
  expect(plan.mock.calls).toEqual([
    [ME + 1000, TODAY],
    [ME + 1000, null],
  ]);
  expect(store.now().selectedTaskUserId).toBe(ME + 1000);
  expect(star().getAttribute('aria-label')).toMatch(/^Plan for today/);
});

test('nothing is planned for somebody else when joining fails', async () => {
  open([]);
  save.mockResolvedValue({ success: true, users: [on(1002)] });
  await user.click(star());
  expect(told()).toEqual(['You are not assigned to this task']);
  expect(plan).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(star().getAttribute('aria-label')).toMatch(/^Plan for today/));
});

const pick = (id: number) => user.click(screen.getByTitle(`Person ${id}`));

test.each([
  ['after a second', () => act(() => vi.advanceTimersByTimeAsync(1000))],
  ['when the row goes away before', async (unmount: () => void) => unmount()],
])('a burst of picks is saved once, %s, and loses nobody whom others have added', async (_, end) => {
  const { unmount } = open([on(1002), on(1002, { task_id: 'a2' })]);
  await user.click(screen.getByLabelText(/^Add member/));
  for (const id of [1003, 1004, 1002, 1004]) await pick(id);
  there = [...there, on(ME)]; // and this page has not heard of it
  await end(unmount);
  await vi.waitFor(() => expect(assigned()).toEqual([1002, ME, 1003]));
  expect(save.mock.calls).toEqual([[{ task_id: 'a1', assigned_users: [ME, 1003] }]]);
});

test('one save waits for the other, and a refusal is told and taken back', async () => {
  open([on(1002)]);
  const answers: (() => void)[] = [];
  save.mockImplementation(
    () => new Promise((resolve) => answers.push(() => resolve({ success: false, message: 'Not in the company.' }))),
  );
  await user.click(screen.getByLabelText(/^Add member/));
  await pick(1003);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  await user.click(star()); // which assigns as well
  expect(save).toHaveBeenCalledOnce();
  await act(async () => answers[0]!());
  expect(told()).toEqual(['Not in the company.']);
  expect(screen.getAllByRole('img', { name: /^Person/ })).toHaveLength(1);
  expect(save).toHaveBeenLastCalledWith({ task_id: 'a1', assigned_users: [1002, ME] });
  await act(async () => answers[1]!()); // the next test's turn comes after it
});

test('of four files three are shown; the viewer goes round', async () => {
  const file = (id: number) => sampleResource({ id, name: `File ${id}`, type: 'application/zip' });
  open([], { files: [1, 2, 3, 4].map(file) });
  await user.click(screen.getByRole('button', { name: /all 4 files/ }));
  const viewer = () => within(screen.getByRole('dialog'));
  expect(screen.getByRole('dialog').getAttribute('aria-label')).toBe('File 4');
  await user.click(viewer().getByRole('button', { name: 'Next' }));
  expect(screen.getByRole('dialog').getAttribute('aria-label')).toBe('File 1');
});

test('a guest plans and times nothing', () => {
  open([], {}, 'guest_user');
  expect(screen.queryByRole('button', { name: /today|timer/ })).toBeNull();
});
