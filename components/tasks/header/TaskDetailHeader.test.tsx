/*
 * Renders the header of an open task inside a context of its own and checks which actions its
 * controls call, with what arguments, and what deleted tasks, sub-tasks, guests and narrow views
 * show. The Task component holds the typed text in React state, because the fields read their text
 * back from there, while whatever would save goes to the mocks in actions. The saved task stays as
 * it was, so the tests compare recorded calls and what is on screen.
 */
import { screen } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleStatus, sampleTask } from '#testing/samples/task.ts';
import { type OpenTask, OpenTaskContext } from '../open/openTask.ts';
import { type TaskData, toTaskData } from '../open/taskData.ts';
import { TaskDetailHeader } from './TaskDetailHeader.tsx';

const THEO = sampleCompanyUser({ id: 12, name: 'Theo Okafor' });
const TAGS = [
  { id: 1, title: 'Bug' },
  { id: 2, title: 'Booking' },
].map((tag) => ({ ...tag, project_id: 'p1' }));
const saved = sampleTask({ title: 'Fix the map', note: 'Ask Sam', tags: [TAGS[0]!] });

/**
 * Shared through module scope by the tests below. Each mock takes its type from OpenTask, so a
 * changed signature shows up in the type check.
 */
const actions = {
  handleAutoUpdateTask: vi.fn<OpenTask['handleAutoUpdateTask']>(),
  handleAutoUpdateTags: vi.fn<OpenTask['handleAutoUpdateTags']>(),
  handleChangeStatus: vi.fn<OpenTask['handleChangeStatus']>(),
  onAddNewUser: vi.fn<OpenTask['onAddNewUser']>(),
  removeAssigned: vi.fn<OpenTask['removeAssigned']>(),
};
// Several tests compare the whole list of calls, so calls left from the test before would fail
// them.
beforeEach(() => Object.values(actions).forEach((action) => action.mockReset()));

/**
 * Fields given by a test are spread last and win over the defaults. The text is taken from the
 * saved task once, on mount; another saved task on a rerender would not change it.
 */
function Task({ isNarrow = false, ...fields }: Partial<OpenTask> & { readonly isNarrow?: boolean }) {
  const [taskData, setTaskData] = useState<TaskData>(() => toTaskData(fields.saved ?? saved));
  const task = {
    openTaskId: saved.id,
    taskData,
    // Callers pass just what changed, such as { note: 'Ask Sam first' }, so it is merged into the
    // latest state and the other fields stay.
    setTaskData: (changes: Partial<TaskData>) => setTaskData((now) => ({ ...now, ...changes })),
    saved,
    projectUsersForTask: [],
    projectTags: TAGS,
    assigned: [],
    conflicts: [],
    loading: '',
    embedded: false,
    ...actions,
    ...fields,
  } as Partial<OpenTask> as OpenTask;
  return (
    <OpenTaskContext value={task}>
      <TaskDetailHeader isNarrow={isNarrow} />
    </OpenTaskContext>
  );
}

const state = {
  company_users: [THEO],
  statusLists: ['open', 'done'].map((value) => sampleStatus({ value, bucket: 'planning' })),
};

test('keys alone change status, priority, tags and people', async () => {
  const { user } = renderInApp(<Task />, { state });
  // Opens a control from its focused button, sends the keys, picks with Enter and closes with
  // Escape. Where a search box is named, the keys wait until it has the focus, as they would
  // otherwise go elsewhere.
  const use = async (button: string, field: string | undefined, keys: string) => {
    screen.getByRole('button', { name: button }).focus();
    await user.keyboard('{Enter}');
    if (field) await vi.waitFor(() => expect(document.activeElement).toBe(screen.getByPlaceholderText(field)));
    await user.keyboard(`${keys}{Enter}{Escape}`);
  };
  await use('Status: open', undefined, '{ArrowDown}');
  await use('Priority: none', undefined, '{ArrowDown}');
  // The task already has tag 1 and 'book' finds Booking, tag 2. The action gets the whole new
  // list, [1, 2], not just the added tag.
  await use('Add tag', 'Search tags…', 'book');
  await use('Assign people', 'Search Member', 'theo');
  expect(actions.handleChangeStatus.mock.calls).toEqual([['done']]);
  expect(actions.handleAutoUpdateTask.mock.calls).toEqual([['priority', 'high']]);
  expect(actions.handleAutoUpdateTags.mock.calls).toEqual([[[1, 2]]]);
  expect(actions.onAddNewUser.mock.calls).toEqual([[THEO.id]]);
});

test('a text is saved when its field is left, if it has changed', async () => {
  const { user } = renderInApp(<Task />, { state });
  // Both fields are entered and left without typing, so their text still equals the saved one and
  // nothing is to be sent.
  await user.click(screen.getByLabelText('Title'));
  await user.click(screen.getByLabelText('Note'));
  await user.tab();
  expect(actions.handleAutoUpdateTask).not.toHaveBeenCalled();

  // user.type clicks its field first, so turning to the title takes the focus off the note and
  // saves it. That is why the note comes first in the calls.
  await user.type(screen.getByLabelText('Note'), ' first');
  await user.type(screen.getByLabelText('Title'), ' again{Enter}');
  expect(actions.handleAutoUpdateTask.mock.calls).toEqual([
    ['note', 'Ask Sam first'],
    ['title', 'Fix the map again'],
  ]);
});

test('a person, a priority and a tag that are picked in the title change the task and leave the text', async () => {
  const { user } = renderInApp(<Task />, { state });
  const title = screen.getByLabelText<HTMLTextAreaElement>('Title');
  // In user-event a single [ starts a key code, so [[ types one bracket. The title is not among
  // the calls below, since the field has not been left.
  await user.type(title, ' @theo{Enter} !urg{Enter} [[book{Enter}');
  expect(title.value).toBe('Fix the map '); // for the next word
  expect(actions.onAddNewUser.mock.calls).toEqual([[THEO.id]]);
  expect(actions.handleAutoUpdateTask.mock.calls).toEqual([['priority', 'urgent']]);
  expect(actions.handleAutoUpdateTags.mock.calls).toEqual([[[1, 2]]]);
});

test('a sub-task stays in the project of its parent', () => {
  renderInApp(<Task saved={{ ...saved, parent_task_id: 'a0' }} />, { state });
  expect(screen.queryByRole('combobox', { name: 'Project' })).toBeNull();
});

test.each([false, true])('a deleted task says so, and has its words alone in use: %s', async (isDeleted) => {
  // The feature is allowed in both runs, so it is the deletion alone that makes the Job Board
  // entry disappear.
  const { user } = renderInApp(<Task isDeleted={isDeleted} />, {
    state: { ...state, allowedFeatures: ['job-board'] },
  });
  expect(screen.queryByText(/was deleted and takes no more changes/) !== null).toBe(isDeleted);
  expect(screen.queryByText(/Job Board/) === null).toBe(isDeleted);
  await user.click(screen.getByRole('button', { name: 'Remove tag Bug' }));
  expect(actions.handleAutoUpdateTags).toHaveBeenCalledTimes(isDeleted ? 0 : 1);
  for (const name of ['Title', 'Note']) {
    const field = screen.getByLabelText<HTMLTextAreaElement>(name);
    // The :disabled selector also matches a field in a disabled fieldset, which the field's own
    // disabled property would not reveal.
    expect([field.readOnly, field.matches(':disabled')]).toEqual([isDeleted, false]); // to be copied
  }
});

// Gwen, the guest, has id 1001: the task she owns can be deleted, the one owned by Theo, id 12,
// cannot.
test.each([
  [THEO.id, false],
  [1001, true],
])('guests are offered what the team allows them: the task of %i can be deleted: %s', async (owner, mayDelete) => {
  const userData = sampleUserData({ role: 'guest_user' });
  const guest = sampleCompanyUser({ id: 1001, name: 'Gwen', user_role: 'guest_user' });
  const people = [THEO, guest];
  const projectUsersForTask = people.map((person) => ({
    ...person,
    pivot: { id: person.id, company_user_id: person.id, default_user_rate: null },
  }));
  const { user } = renderInApp(<Task saved={{ ...saved, owner }} projectUsersForTask={projectUsersForTask} />, {
    state: { ...state, userData, company_users: people },
  });
  expect(screen.queryByRole('button', { name: 'Delete task' }) !== null).toBe(mayDelete);
  await user.click(screen.getByLabelText(/^Owner: /));
  // The list is compared whole, so Gwen must not be offered as owner although she is among the
  // project's people.
  expect(screen.getAllByRole('option').map(({ textContent }) => textContent)).toEqual([
    expect.stringContaining('Theo Okafor'),
  ]);
});

test('where there is little room the fields are folded away', async () => {
  const { user } = renderInApp(<Task isNarrow />, { state });
  expect(screen.getByRole('heading', { name: 'Fix the map' })).toBeTruthy();
  expect(screen.queryByLabelText('Note')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Unfold' }));
  expect(screen.getByLabelText('Note')).toBeTruthy();
});
