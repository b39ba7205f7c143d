/*
 * Runs taking somebody off a task and undoing it against a small server that lives in `stored`.
 * The mocked services read and replace that list, so what the server holds can be compared with
 * what the store shows. The first test follows a plan that is lost and given back or not, the
 * second turns refusals on and off through `refuses`.
 */
import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { TaskUser } from '#core/records/task.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskDetails, sampleTaskMember } from '#testing/samples/task.ts';
import { takeOffTask } from './takeOffTask.ts';

/** Who is on the task as the server has it. A new row has no plan, and maybe the number of the former one. */
let stored: readonly ReturnType<typeof sampleTaskMember>[];
let refuses = false;
vi.mock('#core/services/tasks.ts', () => ({ getTaskQuick: vi.fn() }));
vi.mock('#core/services/taskPeople.ts', () => ({
  saveTaskProgress: async ({ assigned_users }: { readonly assigned_users: readonly number[] }) => {
    if (refuses) return { success: false, status: 422, message: 'Not now.' };
    // Who stays keeps their row and the plan in it. With 12 and 13 stored, sending [12] and then
    // [12, 13] gives 13 a new row without the former day.
    stored = assigned_users.map(
      (id) => stored.find((row) => row.company_user_id === id) ?? sampleTaskMember({ id, company_user_id: id }),
    );
    return { success: true, users: stored };
  },
}));
vi.mock('#core/services/taskPlanning.ts');

// Kim is somebody else, and only owners plan for others: the admin brings the day back, while for
// the member it stays null and a warning tells of it.
test.each([
  ['an owner', 'admin', '2026-07-28'],
  ['a member', 'user', null],
] as const)('%s puts somebody back on a task', async (_, role, day) => {
  const task = sampleTask();
  stored = [12, 13].map((id) => sampleTaskMember({ id, company_user_id: id, next_work_day: '2026-07-28' }));
  vi.mocked(getTaskQuick).mockImplementation(async () => ({
    success: true,
    ...sampleTaskDetails(task, { task_users: stored }),
  }));
  vi.mocked(setTaskNextWorkDay).mockImplementation(async (id, next_work_day) => {
    stored = stored.map((row) => (row.id === id ? { ...row, next_work_day } : row));
    return { success: true, task_users: stored.find((row) => row.id === id)! };
  });
  const { store, user } = renderInApp(null, {
    state: {
      userData: sampleUserData({ role, companyUser: { ...sampleUserData().companyUser, user_role: role } }),
      company_users: [sampleCompanyUser({ id: 13, name: 'Kim' })],
      taskUsers: stored,
    },
  });
  const rowOfKim = (rows: readonly TaskUser[]) => rows.find((row) => row.company_user_id === 13);

  const offer = takeOffTask(store, task.id, 13);
  await screen.findByText('Kim removed from the task');
  // The undo has to wait until the removal is stored. Otherwise Kim's old row would still be there
  // with its day, and nothing would need restoring.
  await vi.waitFor(() => expect(rowOfKim(stored)).toBeUndefined(), 3000);
  await user.click(screen.getByRole('button', { name: 'Undo' }));
  await vi.waitFor(() => expect(rowOfKim(stored)).toMatchObject({ next_work_day: day }));
  expect(rowOfKim(store.now().taskUsers)).toMatchObject({ next_work_day: day });
  if (!day) await screen.findByText('Kim is on the task again, but not what they had planned with it.');
  await act(() => offer);
  // Counts over both rows of the table, as the calls are not cleared between them: the admin's
  // undo makes the one call and the member's adds none.
  expect(vi.mocked(setTaskNextWorkDay).mock.calls.length).toBe(1);
});

test('an undo that is refused can be tried again, and a refused removal leaves nothing to undo', async () => {
  const task = sampleTask();
  stored = [sampleTaskMember({ id: 13, company_user_id: 13 })];
  vi.mocked(getTaskQuick).mockImplementation(async () => ({
    success: true,
    ...sampleTaskDetails(task, { task_users: stored }),
  }));
  const { store, user } = renderInApp(null, {
    state: { company_users: [sampleCompanyUser({ id: 13, name: 'Kim' })], taskUsers: stored },
  });
  void takeOffTask(store, task.id, 13);
  await vi.waitFor(() => expect(stored).toEqual([]));
  refuses = true;
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  await screen.findByText('Not now.');
  refuses = false;
  // After the refused undo Kim still has no row, so takeOffTask makes a second offer, and the
  // later button belongs to it.
  const offers = () => screen.getAllByRole('button', { name: 'Undo' });
  await vi.waitFor(() => expect(offers()).toHaveLength(2)); // here the first one fades for ever
  await user.click(offers()[1]!);
  await vi.waitFor(() => expect(stored).toHaveLength(1));

  refuses = true;
  // A refused removal does not count as made, so the offer ends by itself and the promise can be
  // awaited without a click.
  await act(() => takeOffTask(store, task.id, 13)); // which ends with the offer
  expect(stored).toHaveLength(1);
});
