import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { dayIn } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { QuickCreateBar } from './QuickCreateBar.tsx';

vi.mock('#core/services/taskPlanning.ts');
vi.mock('#components/tasks/create/NewTaskModal.tsx', () => ({
  ready: undefined,
  default: ({ onCreated }: { readonly onCreated: (created: { readonly task: Task }) => void }) => (
    <button type="button" onClick={() => onCreated({ task: sampleTask({ id: 'new' }) })}>
      Create
    </button>
  ),
}));

test.each([
  ['mine without a day', ME, null, true],
  ['mine for tomorrow', ME, dayIn(1), true],
  ['mine since yesterday', ME, dayIn(-1), false],
  ["a colleague's", 1003, null, false],
])('a new task, %s', async (_, company_user_id, next_work_day, isPlanned) => {
  const person = sampleTaskUser({ id: 5, task_id: 'new', company_user_id, next_work_day });
  vi.mocked(setTaskNextWorkDay).mockReset().mockResolvedValue({ success: true, task_users: person });
  const { user } = renderInApp(<QuickCreateBar onCommitmentCreated={() => {}} />, { state: { taskUsers: [person] } });
  expect(screen.queryByRole('button', { name: 'Commitment' })).toBeNull(); // switched off in this company
  await user.click(screen.getByRole('button', { name: 'Task' }));
  await user.click(await screen.findByRole('button', { name: 'Create' }));
  expect(vi.mocked(setTaskNextWorkDay).mock.calls).toEqual(isPlanned ? [[5, dayIn(0)]] : []);
});
