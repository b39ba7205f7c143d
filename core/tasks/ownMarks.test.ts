/*
 * Follows one task's day through three quick changes, of which the server accepts the first and
 * refuses the others. The store must show the newest pending day throughout, and in the end the
 * last one that was saved.
 */
import { expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTaskUser } from '#testing/samples/task.ts';
import { scheduleTask } from '../services/taskPlanning.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { planTask, withOwnMarks } from './ownMarks.ts';

vi.mock('../services/taskPlanning.ts');
vi.mock('../session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('../lib/inTurn.ts')).inTurn }));

const userData = sampleUserData();
/**
 * The company user must be the one in `userData`, or ownRowOf finds no row and nothing shows
 * before an answer.
 */
const row = sampleTaskUser({ task_id: 't1', company_user_id: userData.companyUser.id, next_work_day: '2026-03-01' });

test('a refused day goes back alone, never over a newer one, and no load in between undoes it', async () => {
  const store = createAppStore({ userData, taskUsers: [row] });
  const day = () => store.now().taskUsers[0]!.next_work_day;
  const answers = [
    { success: true, task_user: { ...row, next_work_day: '2026-03-02' } } as const,
    { success: false } as const,
    { success: false } as const,
  ];
  // Answers are handed out by order of call, so the requests must go out one after the other.
  vi.mocked(scheduleTask).mockImplementation(async () => answers.shift()!);

  const first = planTask(store, 't1', '2026-03-02');
  const refused = planTask(store, 't1', '2026-03-03');
  const last = planTask(store, 't1', '2026-03-04');
  store.setItem('taskUsers', withOwnMarks([row])); // the answer to a load that was sent before
  expect(day()).toBe('2026-03-04');
  await Promise.all([first, refused]);
  expect(day()).toBe('2026-03-04');
  await last;
  // With no edit left, the saved day counts: the 2nd from the first answer, not the loaded 1st.
  expect(day()).toBe('2026-03-02');
});
