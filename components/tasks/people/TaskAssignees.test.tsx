/*
 * Checks what happens when somebody outside a project is picked for one of its tasks. A dialog
 * asks first, and its three answers are played through with the services mocked. What counts is
 * who is sent to the project, who is sent to the task and which members the project in the store
 * ends up with.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { assignProjectUsers, loadProjectDetails } from '#core/services/projects.ts';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask, sampleTaskMember } from '#testing/samples/task.ts';
import { TaskAssignees } from './TaskAssignees.tsx';

vi.mock('#core/services/projects.ts', () => ({ assignProjectUsers: vi.fn(), loadProjectDetails: vi.fn() }));
vi.mock('#core/services/taskPeople.ts', () => ({ saveTaskProgress: vi.fn() }));
vi.mock('#core/services/tasks.ts', () => ({ getTaskQuick: vi.fn() }));

// A row holds the button pressed, the ids sent to the project and the ids sent to the task. Adding
// to the project has to send 1002 as well, who is only among the members loaded afresh: a list
// built from the rendered project alone would fail here.
test.each([
  ['Cancel', [], []],
  ['Only this task', [], [1003]],
  ['Add to project', [ME, 1002, 1003], [1003]],
])('who is not in the project is asked about: "%s"', async (answer, members, assigned) => {
  const member = (id: number) => ({
    ...sampleCompanyUser({ id }),
    pivot: { id: id + 1, company_user_id: id, default_user_rate: null },
  });
  const project = sampleProject({ name: 'Trail finder', users: [member(ME).pivot] });
  vi.mocked(getTaskQuick).mockResolvedValue({
    success: true,
    task: sampleTask(),
    project,
    project_users: [],
    task_users: [],
  });
  vi.mocked(loadProjectDetails).mockResolvedValue({
    success: true,
    project,
    project_users: [member(ME), member(1002)], // a colleague has added one
    linked_company_users: [],
  });
  // The calls are gathered over the whole mock below, so those of the previous row have to be
  // cleared first.
  vi.mocked(assignProjectUsers)
    .mockReset()
    .mockImplementation(async (_, ids) => ({ success: true, project_users: ids.map(member) }));
  vi.mocked(saveTaskProgress)
    .mockReset()
    .mockResolvedValue({ success: true, users: [sampleTaskMember({ company_user_id: 1003 })] });
  const { user, store } = renderInApp(<TaskAssignees task={sampleTask()} project={project} />, {
    state: { company_users: [sampleCompanyUser({ id: 1003, name: 'June Ramos' })], projects: [project] },
  });

  await user.click(screen.getByLabelText(/^Add member/));
  await user.click(screen.getByTitle('June Ramos'));
  expect(screen.getByRole('alertdialog', { name: 'Not Assignable!' }).textContent).toContain(
    'Please add June Ramos to Trail finder to assign this user to this task. This project is only viewable to project members.',
  );
  await user.click(screen.getByRole('button', { name: answer }));
  await vi.waitFor(() =>
    expect(vi.mocked(saveTaskProgress).mock.calls.flatMap(([{ assigned_users }]) => assigned_users)).toEqual(assigned),
  );
  expect(vi.mocked(assignProjectUsers).mock.calls.flatMap(([, ids]) => ids)).toEqual(members);
  // Where nobody was sent to the project, it still has just the member it began with.
  expect(store.now().projects[0]!.users.map((one) => one.company_user_id)).toEqual(members.length ? members : [ME]);
});
