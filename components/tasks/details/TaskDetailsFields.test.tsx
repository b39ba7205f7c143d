/*
 * Tests the fields of a task through the whole form, with the task services replaced by mocks.
 * Form plays the part of the page and the server: it keeps the saved task and the typed changes
 * apart, as the fields expect, and refuses one particular text. The open helper renders it with a
 * task and a role and returns what the tests use to act as a user and to look into the store. The
 * cases cover what is shown to whom, saving by field, and what happens when a request fails, loses
 * its answer or is overtaken by another choice.
 */
import { act, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { deleteTaskRecurrence, setTaskRecurrence } from '#core/services/taskRecurrence.ts';
import { createTask, deleteTask, getTaskQuick } from '#core/services/tasks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { type TaskData, toTaskData } from '../open/taskData.ts';
import { TaskDetailsFields, type TaskDetailsFieldsProps } from './TaskDetailsFields.tsx';

// Replaced for the whole file, so no request leaves the tests; each test gives the answers it
// needs.
vi.mock('#core/services/tasks.ts', () => ({ createTask: vi.fn(), getTaskQuick: vi.fn(), deleteTask: vi.fn() }));
vi.mock('#core/services/taskRecurrence.ts', () => ({ setTaskRecurrence: vi.fn(), deleteTaskRecurrence: vi.fn() }));

// Recorded calls and unsent texts live at module level. Left in place, they would count towards
// the next test or turn up in its fields.
afterEach(() => {
  vi.clearAllMocks();
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
});

type Role = 'admin' | 'user';

/** The form of a task that exists, whose server takes all that is typed but "refused". */
function Form({ task, ...props }: Partial<TaskDetailsFieldsProps> & { readonly task: Task }) {
  // Saved and typed values are kept apart so that a field can differ from the server: typed
  // changes lie over the saved task and stay there even when a save is refused.
  const [saved, setSaved] = useState(task);
  const [typed, setTyped] = useState<Partial<TaskData>>({});
  const [subTasks, setSubTasks] = useState<readonly Task[]>([]);
  return (
    <TaskDetailsFields
      taskData={{ ...toTaskData(saved), ...typed }}
      setTaskData={(changes) => setTyped((before) => ({ ...before, ...changes }))}
      files={saved.files}
      setFiles={() => undefined}
      setLoading={() => undefined}
      saved={saved}
      subTasks={subTasks}
      setSubTasks={setSubTasks}
      onAutoUpdate={async (field, value) => {
        // Answers like a refusing server and leaves the saved task alone, so the field goes on
        // counting as unsaved.
        if (value === 'refused') return false;
        setSaved((before) => ({ ...before, [field]: value }));
        return true;
      }}
      {...props}
    />
  );
}

/**
 * The task goes both into the form and into the store, where the tests look for changes. The props
 * are spread last in Form and so replace its own; an explicit saved: undefined therefore turns the
 * form into that of a new task.
 */
function open(fields: Partial<Task> = {}, role: Role = 'admin', props: Partial<TaskDetailsFieldsProps> = {}) {
  const task = sampleTask(fields);
  return renderInApp(<Form task={task} {...props} />, {
    state: { userData: sampleUserData({ role }), tasks: [task] },
  });
}

/**
 * A default contract, so it applies to a task that has chosen none and makes it a priced task even
 * without a price.
 */
const fixed = [sampleContract({ type: 'fixed_price', is_default: true })];

// Each row gives the task's fields, the role, further props and the parts expected. The member has
// both a price and a fixed-price contract, which shows that the role alone hides the money. The
// new task has a price but no approval, recurrence or sub-tasks, since those need a saved task.
test.each<[string, Partial<Task>, Role, Partial<TaskDetailsFieldsProps>, string]>([
  ['an owner, with a price', { fixed_price: 100 }, 'admin', {}, 'Price Payout Approval Recurrence SubTasks'],
  ['an owner, without one', {}, 'admin', {}, 'Price Recurrence SubTasks'],
  ['a fixed-price contract', {}, 'admin', { projectContracts: fixed }, 'Price Payout Approval Recurrence SubTasks'],
  ['a member', { fixed_price: 100 }, 'user', { projectContracts: fixed }, 'Recurrence SubTasks'],
  ['a sub-task', { parent_task_id: 'a0' }, 'admin', { goToParentTask: vi.fn() }, 'Price Recurrence Parent'],
  ['a new task', { fixed_price: 100 }, 'admin', { saved: undefined }, 'Price Payout'],
])('what shows: %s', (_, fields, role, props, expected) => {
  open(fields, role, props);
  const parts = {
    Price: screen.queryByLabelText('Fixed Price ($)'),
    Payout: screen.queryByLabelText('Worker Fixed Payout ($)'),
    Approval: screen.queryByLabelText('Approved for payout'),
    Recurrence: screen.queryByRole('combobox', { name: 'Recurrence' }),
    SubTasks: screen.queryByPlaceholderText('Add SubTask'),
    Parent: screen.queryByRole('button', { name: 'Go to parent task' }),
  };
  // Keeps the names of the parts that were found, in the order of the object above, so the
  // expected strings have to use that same order.
  expect(Object.entries(parts).flatMap(([name, part]) => (part ? name : []))).toEqual(expected.split(' '));
});

// The percentage is taken of the client's price: 100 − 120 is −20, or −20.0% of 100. With 0.3 and
// 0.1, plain floating-point subtraction gives slightly less than 0.2, yet the text has to say
// $0.20 and 66.7%.
test.each([
  [100, 120, 'Margin: $-20 (-20.0%) = Client $100 − Worker $120', true],
  [0.3, 0.1, 'Margin: $0.20 (66.7%) = Client $0.30 − Worker $0.10', false],
])('what is left of $%s after $%s', (fixed_price, worker_fixed_payout, text, isLoss) => {
  open({ fixed_price, worker_fixed_payout });
  const margin = screen.getByText(/^Margin/);
  // The word Margin and the amounts are spread over several elements, so the whole line is read
  // from the parent, while the colour is checked on the element itself.
  expect(margin.parentElement!.textContent).toBe(text);
  expect(margin.className.includes('danger')).toBe(isLoss);
});

test('a payout can be approved once the task is done, and an approval that still stands be taken back', async () => {
  // Starts from an approval on a task that is not done: it can still be unticked, but once it is
  // off the box is disabled and the hint says why.
  const { user } = open({ fixed_price: 100, status: 'in-progress', worker_payout_approved: true });
  const approval = screen.getByLabelText<HTMLInputElement>('Approved for payout');
  await user.click(approval);
  expect(approval).toMatchObject({ checked: false, disabled: true });
  screen.getByText('Mark the task Done before approving payout.');
});

test('what is typed is saved when the field is left; a wrong number is not sent, and refused text stays', async () => {
  // Takes the place of the form's own handler, so calls are recorded but the saved task does not
  // change.
  const onAutoUpdate = vi.fn(async (_: string, value: unknown) => value !== 'refused');
  const { user } = open({ estimate: 6 }, 'user', { onAutoUpdate });
  const estimate = screen.getByLabelText<HTMLInputElement>('Estimate(hrs)');
  const branch = screen.getByLabelText<HTMLInputElement>('Git Branch');
  await user.click(estimate);
  // Leaving an untouched field runs the same save as leaving a changed one, so this checks the
  // comparison with the saved 6.
  await user.tab();
  expect(onAutoUpdate).not.toHaveBeenCalled(); // nothing has changed

  await user.clear(estimate);
  // The comma makes this a wrong amount. The message appears once the click on the branch field
  // takes the focus away, because errors are held back during typing.
  await user.type(estimate, '1,5');
  await user.click(branch);
  screen.getByText('Enter hours like 1.5.');
  await user.type(branch, 'refused{Enter}');
  // One call in all: the wrong estimate was not sent, and the branch went out once, with Enter.
  expect(onAutoUpdate.mock.calls).toEqual([['branch', 'refused']]);
  // Has to be awaited, as the notice is held back until the refused save has been answered.
  await screen.findByText(/Not saved yet/);
  expect([estimate.value, branch.value]).toEqual(['1,5', 'refused']);
});

test('a sub-task whose answer is lost is made once, and a refused one keeps its words', async () => {
  // Stands for the server's own list, which can hold a task although the client was told that
  // creating it failed.
  const made: Task[] = [];
  const project = { owner_company_id: 1, client_company_id: null, owner_company_name: '', client_name: null };
  const overview = { project, project_users: [], task_users: [] };
  // Two kinds of failure: "Too many" is turned down with a 422 before anything is made, while any
  // other title is made and then answered like a broken connection.
  vi.mocked(createTask).mockImplementation(async ({ task }) => {
    if (task.title === 'Too many') return { success: false, status: 422, message: 'No more' };
    const { id, title, parent_task_id = null } = task;
    made.push(sampleTask({ id, title, parent_task_id }));
    return { success: false, error: 'Failed to fetch' };
  });
  // Lets the client find out whether a task exists after all, by the id it sent with the creation;
  // a refused task gives 404.
  vi.mocked(getTaskQuick).mockImplementation(async (id) => {
    const task = made.find((one) => one.id === id);
    return task ? { success: true, task, ...overview } : { success: false, status: 404 };
  });
  const { user, store } = open();
  // The first Enter comes after nothing but spaces and must add no row, so two unsaved rows are
  // expected below and not three.
  await user.type(screen.getByPlaceholderText('Add SubTask'), '   {Enter}Draw the pins{Enter}Too many{Enter}');
  const row = (title: string) => screen.getByText(title).closest('li')!;
  await vi.waitFor(() => expect(screen.getAllByText('Not saved yet')).toHaveLength(2));
  // Both are tried again. The mocked createTask reports no success, so the first row can be
  // settled just by finding the task that was already made.
  for (const title of ['Draw the pins', 'Too many']) {
    await user.click(within(row(title)).getByRole('button', { name: 'Try again' }));
  }
  await vi.waitFor(() => expect(screen.getAllByText('Not saved yet')).toHaveLength(1));
  within(row('Too many')).getByText('Not saved yet');
  // The array has to match in length too, so a second creation of the same sub-task would fail
  // here.
  expect(made).toMatchObject([{ title: 'Draw the pins', parent_task_id: 'a1' }]);
  // The sub-task reaches the store once it is known to exist, and its parent is marked as having a
  // child; the refused one is not in the store.
  expect(store.now().tasks).toMatchObject([{ title: 'Draw the pins' }, { id: 'a1', child_task_id: true }]);

  vi.mocked(deleteTask).mockResolvedValue({ success: true });
  await user.click(within(row('Draw the pins')).getByRole('button', { name: /Delete subtask/ }));
  const question = await screen.findByRole('alertdialog', { name: 'Delete subtask?' });
  // The click on the row merely asks; the service is called after the answer in the dialog.
  expect(deleteTask).not.toHaveBeenCalled();
  await user.click(within(question).getByRole('button', { name: 'Delete' }));
  // With its one stored sub-task gone, the parent's mark goes back to false.
  await vi.waitFor(() => expect(store.now().tasks).toMatchObject([{ id: 'a1', child_task_id: false }]));
});

test('a recurrence that could not be saved can be tried again, and the last of quick choices holds', async () => {
  const { user, store } = open();
  // Applies to the first save alone; the retry gets the answer set up further down.
  vi.mocked(setTaskRecurrence).mockResolvedValueOnce({ success: false, status: 500 });
  const type = screen.getByRole<HTMLSelectElement>('combobox', { name: 'Recurrence' });
  await user.selectOptions(type, 'After completion');
  const notice = await screen.findByText("These settings aren't saved yet.");
  // The refused choice stays selected, so that trying again sends what the user picked.
  expect(type.value).toBe('after_completion');

  // The promise's executor runs at once and puts the real resolver here, so the test decides when
  // the retry is answered.
  let answer = () => {};
  vi.mocked(setTaskRecurrence).mockReturnValueOnce(
    new Promise((resolve) => (answer = () => resolve({ success: true, task: { recurrence_group_id: 'g1' } }))),
  );
  vi.mocked(deleteTaskRecurrence).mockResolvedValue({ success: true });
  await user.click(within(notice.parentElement!).getByRole('button', { name: 'Try again' }));
  // Chosen while the retry is still waiting. It equals the last state the server confirmed, so a
  // plain comparison with that state would find nothing to send, although the pending save is
  // about to switch recurrence on.
  await user.selectOptions(type, 'None'); // as the server had it before
  // Wrapped in act so that the updates following the answer are applied before the checks go on.
  await act(async () => answer());
  // The removal must still be sent after the late success, and the late answer must not bring the
  // earlier choice back.
  await vi.waitFor(() => expect(deleteTaskRecurrence).toHaveBeenCalledOnce());
  expect(type.value).toBe('none');
  await vi.waitFor(() =>
    expect(store.now().tasks).toMatchObject([{ recurrence_type: null, recurrence_active: false }]),
  );
});

// The two flags say whether each contract is inherited. With own and client contracts both get a
// group label; with client contracts alone the options stand without one. The star marks the
// default, whose name also appears in the first option.
test.each([
  [
    'own and client contracts',
    [false, true],
    'Default (One)|Project Contracts: One (Fixed Price) ★|Client Contracts: Two (Hourly)',
  ],
  ['client contracts alone', [true, true], 'Default (One)|One (Fixed Price) ★|Two (Hourly)'],
])('which contracts a task can be billed under: %s', (_, [first, second], expected) => {
  const projectContracts = [
    { ...sampleContract({ id: 1, name: 'One', type: 'fixed_price', is_default: true }), inherited: first },
    { ...sampleContract({ id: 2, name: 'Two' }), inherited: second },
  ];
  // Opened as a member, since the contract list is not limited to admins as the price fields are.
  open({}, 'user', { projectContracts });
  const options = [...screen.getByLabelText<HTMLSelectElement>('Contract').options];
  // Puts the group's label before each option's text, so a single string checks grouping, order
  // and wording together.
  const groupOf = ({ parentElement }: HTMLOptionElement) =>
    parentElement instanceof HTMLOptGroupElement ? `${parentElement.label}: ` : '';
  expect(options.map((option) => groupOf(option) + option.text).join('|')).toBe(expected);
});
