import { act, render, screen, within } from '@testing-library/react';
import userEvent, { type UserEvent } from '@testing-library/user-event';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { toastError } from '#core/feedback/toasts.tsx';
import type { CompanyUser, UserData } from '#core/records/person.ts';
import type { FoundTask, TaskFile, TaskUser } from '#core/records/task.ts';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { createAppStore, type AppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { SearchResultTaskRow } from './SearchResultTaskRow.tsx';

vi.mock('#core/feedback/toasts.tsx', () => ({ toastError: vi.fn() }));
vi.mock('#core/services/taskPeople.ts', () => ({ saveTaskProgress: vi.fn() }));
vi.mock('#core/services/taskPlanning.ts', () => ({ setTaskNextWorkDay: vi.fn() }));
const save = vi.mocked(saveTaskProgress);
const plan = vi.mocked(setTaskNextWorkDay);

const ME = 1001;
const TODAY = '2026-11-12';
const people = [ME, 1002, 1003, 1004].map(
  (id) => ({ id, name: `Person ${id}`, status: 'active', user_role: 'user' }) as CompanyUser,
);
const on = (company_user_id: number, fields: Partial<TaskUser> = {}) =>
  ({ id: company_user_id + 1000, task_id: 'a1', company_user_id, role: 'assigned', ...fields }) as TaskUser;
const task = {
  id: 'a1',
  title: 'Map',
  owner: null,
  files: [],
  tags: [],
  users: [],
  project: null,
} as unknown as FoundTask;

let store: AppStore;
let user: UserEvent;
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T23:30:00`) });
  vi.stubGlobal('jest', vi); // by this name the Testing Library finds the clock that it has to turn on
  user = userEvent.setup({ advanceTimers: vi.advanceTimersByTime });
  vi.mocked(toastError).mockReset();
  save.mockReset();
  plan.mockReset();
});
afterEach(() => void vi.useRealTimers());

function open(taskUsers: readonly TaskUser[], fields: Partial<FoundTask> = {}, role: UserData['role'] = 'user') {
  const userData = { role, companyUser: { id: ME } } as UserData;
  store = createAppStore({ userData, company_users: people, taskUsers });
  return render(
    <MemoryRouter>
      <StoreProvider store={store}>
        <ul>
          <SearchResultTaskRow task={{ ...task, ...fields }} showsPeople />
        </ul>
      </StoreProvider>
    </MemoryRouter>,
  );
}
const star = () => screen.getByLabelText(/today/);
const told = () => vi.mocked(toastError).mock.calls.map(([text]) => text);
const assigned = () => store.now().taskUsers.map((row) => row.company_user_id);

test('who is not on a task joins it to plan it, and the others stay', async () => {
  open([on(1002), on(1003, { role: 'owner' }), on(1004, { task_id: 'a2' })]);
  const joined = [on(1002), on(ME), on(1003, { role: 'owner' })]; // in any order
  save.mockResolvedValue({ success: true, status: 'success', users: joined, task_users: joined });
  plan.mockImplementation(async (id, day) => ({ success: true, task_users: on(id - 1000, { next_work_day: day }) }));
  await user.click(star());
  expect(save.mock.calls).toEqual([[{ task_id: 'a1', assigned_users: [ME, 1002] }]]);
  expect(assigned()).toEqual([1002, 1003, 1004, ME]);

  await vi.waitFor(() => expect(star().getAttribute('aria-busy')).toBe('false'));
  await user.click(screen.getByLabelText('Remove from today'));
  expect(plan.mock.calls).toEqual([
    [ME + 1000, TODAY],
    [ME + 1000, null],
  ]);
  expect(store.now().selectedTaskUserId).toBe(ME + 1000);
  expect(star().getAttribute('aria-label')).toBe('Plan for today');
});

test('nothing is planned for somebody else when joining fails', async () => {
  open([]);
  save.mockResolvedValue({ success: true, status: 'success', users: [on(1002)], task_users: [] });
  await user.click(star());
  expect(told()).toEqual(['You are not assigned to this task']);
  expect(plan).not.toHaveBeenCalled();
});

const pick = (id: number) => user.click(screen.getByTitle(`Person ${id}`));

test.each([
  ['after a second', () => act(() => vi.advanceTimersByTimeAsync(1000))],
  ['when the row goes away before', async (unmount: () => void) => unmount()],
])('a burst of picks is saved once, %s', async (_, end) => {
  const { unmount } = open([on(1002), on(1002, { task_id: 'a2' })]);
  save.mockImplementation(async ({ assigned_users }) => {
    const users = (assigned_users as number[]).map((id) => on(id));
    return { success: true, status: 'success', users, task_users: users };
  });
  await user.click(screen.getByLabelText('Add member'));
  for (const id of [1003, 1004, 1002, 1004]) await pick(id);
  act(() => store.addItems('taskUsers', [on(ME)])); // by somebody else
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
  await user.click(screen.getByLabelText('Add member'));
  const chosen = () => screen.getAllByRole('option', { selected: true }).map((option) => option.textContent);
  for (const id of [1003, 1004]) {
    await pick(id);
    await act(() => vi.advanceTimersByTimeAsync(1000));
  }
  expect(save).toHaveBeenCalledOnce();
  await act(async () => answers[0]!());
  expect(save).toHaveBeenLastCalledWith({ task_id: 'a1', assigned_users: [1002, 1003, 1004] });
  await act(async () => answers[1]!());
  expect(told()).toEqual(['Not in the company.', 'Not in the company.']);
  expect(chosen()).toEqual([expect.stringContaining('Person 1002')]);
});

test('of four files three are shown; the viewer goes round', async () => {
  const file = (id: number) => ({ id, name: `File ${id}`, filename: `${id}.zip`, type: 'application/zip' }) as TaskFile;
  open([], { files: [1, 2, 3, 4].map(file) });
  await user.click(screen.getByRole('button', { name: 'All 4 files' }));
  const viewer = () => within(screen.getByRole('dialog'));
  expect(screen.getByRole('dialog').getAttribute('aria-label')).toBe('File 4');
  await user.click(viewer().getByRole('button', { name: 'Next' }));
  expect(screen.getByRole('dialog').getAttribute('aria-label')).toBe('File 1');
});

test('a guest plans and times nothing', () => {
  open([], {}, 'guest_user');
  expect(screen.queryByRole('button', { name: /today|timer/ })).toBeNull();
});
