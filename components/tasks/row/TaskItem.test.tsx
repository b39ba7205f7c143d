/*
 * Renders a task's row within the app and checks which controls it offers, then what presses do to
 * the selection. The table varies the task, the props and the role, and `open` puts them on the
 * page for `controls` to read back as labels. The last test counts the calls of `onSelect` through
 * a series of presses, so its steps depend on their order.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import type { ListedTask } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { TaskItem, type TaskItemProps } from './TaskItem.tsx';

const DELETED = '2026-11-11 08:00:00';

/**
 * The same task goes into the props and into the store, so that parts reading either one agree.
 * Its title has to stay "Map", which `controls` cuts from the labels.
 */
function open(fields: Partial<ListedTask> = {}, props: Partial<TaskItemProps> = {}, role: UserData['role'] = 'admin') {
  const task = { ...sampleTask({ title: 'Map' }), ...fields };
  return renderInApp(<TaskItem task={task} {...props} />, {
    state: { userData: sampleUserData({ role }), tasks: [task], allowedFeatures: ['commitments'] },
  });
}
/** What can be pressed, without the title that all these labels end in. */
const controls = () =>
  screen
    .getAllByRole('button')
    .filter((button) => !(button as HTMLButtonElement).disabled)
    .map((button) => (button.getAttribute('aria-label') ?? button.textContent).replace(': Map', ''));

// The last two lists are the labels that must be there and those that must not. The deleted task
// has `child_task_id` set too, so that its missing "Sub-tasks" is owed to the deletion.
test.each<[string, Partial<ListedTask>, Partial<TaskItemProps>, UserData['role'], string[], string[]]>([
  [
    'an open task',
    { child_task_id: true },
    {},
    'admin',
    ['Plan for today', 'Sub-tasks', 'Start timer', 'Map'],
    ['Restore task'],
  ],
  [
    'a deleted task',
    { deleted_at: DELETED, child_task_id: true },
    {},
    'admin',
    ['Restore task'],
    ['Plan for today', 'Sub-tasks', 'Start timer', 'Map', 'Add commitment'],
  ],
  [
    'a guest',
    { tags: [{ id: 1, title: 'Bug', project_id: 'b1' }] },
    {},
    'guest_user',
    ['Map'],
    ['Plan for today', 'Start timer', 'Tags: Bug'],
  ],
  [
    'a task on offer',
    { status: 'available' },
    { isJobBoard: true },
    'user',
    ['Take this task'],
    ['Start timer', 'Add member', 'Status: Available'],
  ],
  [
    'one just taken',
    { status: 'available', _justClaimed: true },
    { isJobBoard: true },
    'user',
    ['Start timer', 'Unclaim — release this task back to the board'],
    ['Take this task'],
  ],
  [
    'the plan of the day',
    {},
    { todayView: true, onSnoozeTask: vi.fn() },
    'admin',
    ['Move to tomorrow', 'Pick a date'],
    ['Star for today', 'Edit due date', 'Status: TODO'],
  ],
])('%s offers what can be done', (_, fields, props, role, there, missing) => {
  open(fields, props, role);
  const found = controls();
  // Comparing what is left over with an empty list makes a failure name the labels at fault, and
  // other controls on the row don't matter.
  expect(there.filter((label) => !found.includes(label))).toEqual([]);
  expect(missing.filter((label) => found.includes(label))).toEqual([]);
});

test('a press on the row selects, one on a control that edits the task does not, and the tick box is for keys', async () => {
  const onSelect = vi.fn();
  const { user } = open({}, { onSelect });
  await user.click(screen.getByText('Map'));
  expect(onSelect).toHaveBeenCalledTimes(1);
  await user.click(screen.getByRole('button', { name: /^Priority/ }));
  await user.click(screen.getByRole('menuitemradio', { name: 'Low' }));
  // Still one: neither opening the menu nor choosing in it counted as a press on the row.
  expect(onSelect).toHaveBeenCalledTimes(1);
  const box = screen.getByRole('checkbox');
  await user.click(box);
  // One more and not two, though the press on the box could also have counted as one on the row.
  expect(onSelect).toHaveBeenCalledTimes(2);
  box.focus();
  await user.keyboard(' ');
  expect(onSelect).toHaveBeenCalledTimes(3);
});
