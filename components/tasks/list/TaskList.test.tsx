/*
 * Renders task lists in an app with a store and checks their headings, selection by dragging,
 * arrow keys, unfolding and the retry of a failed creation. The task services are mocked, so each
 * test decides what the server answers. Where rows must follow the store, a small component inside
 * the test reads from it and passes the result to TaskList.
 */
import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createTask, getSubtasks } from '#core/services/tasks.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { writtenTasks } from '../create/writtenTasks.ts';
import { TaskList } from './TaskList.tsx';
import { useTaskSelection } from './useTaskSelection.ts';

vi.mock('#core/services/tasks.ts', () => ({ createTask: vi.fn(), getSubtasks: vi.fn() }));

const task = (id: string, fields = {}) => sampleTask({ id, title: `Task ${id}`, project_id: 'b1', ...fields });
const projects = [sampleProject({ id: 'b1', name: 'Trail finder', acronym: 'KES' })];

test('groups name their client and project; an empty list says so', () => {
  const { rerender } = renderInApp(
    <TaskList tasks={{ 'Kestrel - Trail finder': [task('1')] }} sortType="sort-project" />,
    { state: { projects } },
  );
  // The text runs together from three parts: the badge's acronym KES, the client, and the project
  // after its bullet.
  expect(screen.getByRole('heading').textContent).toBe('KESKestrel• Trail finder');
  rerender(<TaskList tasks={{ '3 days': [task('1')] }} sortType="sort-newest" />);
  expect(screen.getByRole('heading').textContent).toBe('3 days ago');
  // A group without tasks gives no row, not even its heading, so the list counts as empty.
  rerender(<TaskList tasks={{ '3 days': [] }} sortType="sort-newest" />);
  expect(screen.getByText('No data available')).toBeTruthy();
});

test('dragging over rows does to all what the press did to the first; what leaves the list is not selected', async () => {
  const tasks = ['1', '2', '3', '4'].map((id) => task(id));
  // Joins the selection hook to the list and prints the selected ids in order, so the tests can
  // read them as one string.
  function Selecting() {
    const { rows, selectedTasks } = useTaskSelection();
    return (
      <>
        <TaskList tasks={tasks} {...rows} />
        <output>{selectedTasks.join(' ')}</output>
      </>
    );
  }
  const { user, store } = renderInApp(<Selecting />, { state: { tasks } });
  const selected = () => screen.getByRole('status').textContent;
  const title = (id: string) => screen.getByText(`Task ${id}`);

  await user.click(screen.getByRole('checkbox', { name: 'Select: Task 3' }));
  expect(selected()).toBe('3');
  // The press on 1 selects it, so this drag selects: 2 is added and 3 stays as it was. Going back
  // over 2 changes nothing, and 4 is passed after the release, which gives "3 1 2".
  await user.pointer([{ keys: '[MouseLeft>]', target: title('1') }, { target: title('2') }, { target: title('3') }]);
  await user.pointer([{ target: title('2') }, { keys: '[/MouseLeft]' }, { target: title('4') }]);
  expect(selected()).toBe('3 1 2');
  // Task 2 is selected already, so this press deselects and the drag does the same: 4 was not
  // selected, 3 is dropped, and 1 remains.
  await user.pointer([{ keys: '[MouseLeft>]', target: title('2') }, { target: title('4') }, { target: title('3') }]);
  await user.pointer([{ keys: '[/MouseLeft]' }]);
  expect(selected()).toBe('1');
  // Removing task 1 from the store must take it out of the selection too, without any further
  // press.
  act(() => store.setItem('tasks', tasks.slice(1)));
  expect(selected()).toBe('');
});

test('the arrow keys lead from title to title, and a row unfolds the sub-tasks that the server knows', async () => {
  // The store starts without Task 1a, so its row can appear only through this answer.
  vi.mocked(getSubtasks).mockResolvedValue({ success: true, subtasks: [task('1a', { parent_task_id: '1' })] });
  const tasks = [task('1', { child_task_id: true }), task('2')];
  const { user } = renderInApp(<TaskList tasks={tasks} />, { state: { tasks } });
  await user.click(screen.getByRole('button', { name: 'Sub-tasks: Task 1' }));
  await screen.findByText('Task 1a');
  // Each step starts from where the focus is. After the click that is the button in the first row,
  // so the next title is the sub-task's.
  for (const title of ['Task 1a', 'Task 2']) {
    await user.keyboard('{ArrowDown}');
    expect(document.activeElement?.textContent).toBe(title);
  }
  await user.click(screen.getByRole('button', { name: 'Sub-tasks: Task 1', expanded: true }));
  expect(screen.queryByText('Task 1a')).toBeNull();
});

test('a task that could not be created says so, and a press on its row sends it again', async () => {
  const create = vi.mocked(createTask).mockResolvedValue({ success: false, status: 422 });
  // Created here and not by renderInApp, because writtenTasks.add needs the same store that the
  // list reads.
  const store = createAppStore({ userData: sampleUserData() });
  function Stored() {
    return <TaskList tasks={useSelect('tasks', (tasks) => tasks)} />;
  }
  const { user } = renderInApp(<Stored />, { store });
  await act(() => writtenTasks.add(store, { id: 'new', title: 'Order pins', project_id: 'b1' }));
  expect(screen.getByText('Failed to save task')).toBeTruthy();
  expect(screen.queryByRole('button', { name: /timer/ })).toBeNull();

  // Answers with the id and title it was sent, so the created task takes the place of the failed
  // one.
  create.mockImplementation(async ({ task: { id, title } }) => ({
    success: true,
    task: task(id, { title }),
    task_users: [],
  }));
  await user.click(screen.getByRole('button', { name: 'Try again: Order pins' }));
  // The retry sends the same id again, so it is the same task and not a second one.
  expect(create.mock.calls.map(([sent]) => sent.task.id)).toEqual(['new', 'new']);
  expect(await screen.findByRole('button', { name: 'Start timer: Order pins' })).toBeTruthy();
});
