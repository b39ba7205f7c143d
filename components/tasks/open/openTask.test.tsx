/*
 * Exercises an open task from loading to closing, with the task services mocked but the store and
 * the kept unsent texts real. `stored` plays the server: reads answer from it, and accepted
 * updates are written to it. `Shown` puts the newest context value into `task`, through which the
 * tests type, save and close, and `sent` tells which changes went out. A test that has to act in
 * the middle of a save sets `waiting` to an empty list and ends the requests itself.
 */
import { act, screen } from '@testing-library/react';
import { useLayoutEffect } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { sameId } from '#core/lib/sameId.ts';
import { leavePage } from '#core/navigation/leavePage.ts';
import { type Task, task as taskRecord } from '#core/records/task.ts';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import {
  createTask,
  deleteTask,
  getTaskDetailsWithoutMessages,
  getTaskQuick,
  updateTask,
} from '#core/services/tasks.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTag, sampleTask, sampleTaskDetails, sampleTaskFile, sampleTaskMember } from '#testing/samples/task.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { type OpenTask, useOpenTask } from './openTask.ts';
import { OpenTaskProvider } from './OpenTaskProvider.tsx';
import { saveLeftTexts } from './saveLeftTexts.ts';
import { useTypedDescription } from './typedTexts.ts';

// Spying keeps the real toasts, so that tests can find their text on the screen as well as look at
// the calls.
vi.mock('#ui/toasts/toasts.ts', { spy: true });
vi.mock('#core/services/taskPeople.ts', () => ({ saveTaskProgress: vi.fn() }));
vi.mock('#core/services/tasks.ts', () => ({
  getTaskQuick: vi.fn(),
  getTaskDetailsWithoutMessages: vi.fn(),
  updateTask: vi.fn(),
  createTask: vi.fn(),
  deleteTask: vi.fn(),
}));

/** The tasks as the server has them. */
let stored: Task[];
/**
 * Changes the first task behind the program's back. The open task learns of it only by reading
 * again or when a test passes the change on with `patchTask`.
 */
const server = (fields: Partial<Task>) => void (stored[0] = { ...stored[0]!, ...fields });
/** Ends the requests that wait, in their order; without them, a change is answered at once. */
let waiting: ((isAccepted: boolean) => void)[] | undefined;
/**
 * Replaced after each render of `Shown`, so read it afresh after every `act`; a copy held in a
 * variable keeps the old values and handlers.
 */
let task: OpenTask;

// Unsent texts live outside the components and would otherwise reach the next test, where they
// would count as typed.
beforeEach(() => {
  clearPersonalState();
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
  stored = [sampleTask({ title: 'Fix the map', detail: '<p>Old</p>' }), sampleTask({ id: 'b2', title: 'Call Sam' })];
  waiting = undefined;
  // Looks in `stored` at the time of the call, so a read sees what `server` or an accepted update
  // has changed since.
  const answer = async (id: string) =>
    ({ success: true, ...sampleTaskDetails(stored.find((one) => one.id === id)) }) as const;
  vi.mocked(getTaskQuick).mockReset().mockImplementation(answer);
  vi.mocked(getTaskDetailsWithoutMessages).mockReset().mockImplementation(answer);
  vi.mocked(updateTask)
    .mockReset()
    .mockImplementation(async ({ id, ...changes }) => {
      // With a list in `waiting`, the update hangs here until the test calls the function it has
      // pushed: true writes the change, false refuses it with 422 and leaves `stored` as it was.
      const isAccepted = !waiting || (await new Promise<boolean>((end) => waiting!.push(end)));
      if (!isAccepted) return { success: false, status: 422, message: 'Refused.' };
      stored = stored.map((one) => (one.id === id ? Object.assign({}, one, changes) : one));
      return { success: true, task: stored.find((one) => one.id === id)! };
    });
});

/** As the dialog and the stack of views hold a task. */
function Host() {
  // A task to edit goes before the current view, and a view shows its task only while the chat
  // drawer is open. Closing therefore clears `editTaskId` in one case and closes the view in the
  // other.
  const { state, setItem, closeView } = useAppContext();
  const { editTaskId, currentView, chatDrawerOpen } = state;
  const embedded = !editTaskId;
  const id = editTaskId ?? currentView?.id;
  if (!id || (embedded && !chatDrawerOpen)) return <p>closed</p>;
  const onClose = () => (embedded ? closeView() : setItem('editTaskId', undefined));
  return (
    <OpenTaskProvider openTaskId={String(id)} embedded={embedded} onClose={onClose}>
      <Shown />
    </OpenTaskProvider>
  );
}

/**
 * The typed description comes from a hook of its own, not from `taskData`. It is merged in here so
 * that tests can read it like the other fields. The layout effect has run by the time `act`
 * returns.
 */
function Shown() {
  const open = useOpenTask();
  const detail = useTypedDescription(open.openTaskId) ?? open.taskData.detail;
  const shown = { ...open, taskData: { ...open.taskData, detail } };
  useLayoutEffect(() => void (task = shown));
  return <p>open: {shown.taskData.title}</p>;
}

/**
 * A timeout without delay lets the promises that are ready finish first. It needs the real clock:
 * under fake timers it would wait for ever, so tests call it before they switch or after they
 * switch back.
 */
const settle = () => act(async () => void (await new Promise((resolve) => setTimeout(resolve))));

async function open({ isView = false } = {}) {
  const currentView = { type: 'task', id: 'a1', position: 'attached' } as const;
  const app = renderInApp(<Host />, { state: isView ? { currentView, chatDrawerOpen: true } : { editTaskId: 'a1' } });
  await settle();
  return app;
}
/**
 * The id is left out, so an expected entry names exactly the fields that were changed.
 */
const sent = () => vi.mocked(updateTask).mock.calls.map(([{ id: _id, ...changes }]) => changes);
const conflicts = () => task.conflicts.map(({ name }) => name);
const isQuestionOpen = () => screen.queryByRole('alertdialog') !== null;

test('only what the person has changed is sent, and a date in the title counts once the field is left', async () => {
  await open();
  // While the title is being typed the date stays in it as text. Leaving the field, which is the
  // next call, takes it out and fills `due_date`.
  act(() => task.setTaskData({ title: 'Fix the map !12/24/2030' }));
  expect(task.taskData).toMatchObject({ title: 'Fix the map !12/24/2030', due_date: '' });
  await act(() => task.handleAutoUpdateTask('title', task.taskData.title));
  await act(() => task.handleAutoUpdateTask('note', ''));
  expect(sent()).toEqual([{ title: 'Fix the map', due_date: '2030-12-24' }]);
  expect(task.taskData).toMatchObject({ title: 'Fix the map', due_date: '2030-12-24' });
});

test('a date that stood in the saved title stays there when a letter of it is corrected', async () => {
  // The saved title has the same `!Friday`, so it counts as words and not as a new date, and no
  // `due_date` goes out.
  server({ title: 'Raed the !Friday notes' });
  await open();
  await act(() => task.handleAutoUpdateTask('title', 'Read the !Friday notes'));
  expect(sent()).toEqual([{ title: 'Read the !Friday notes' }]);
});

test('what a colleague does reaches the open task at once, except what the person is typing', async () => {
  const { store } = await open();
  act(() => task.setTaskData({ note: 'Mine', detail: '<p>Mine</p>' }));
  // The note was changed on both sides and becomes a conflict. The title was not being typed and
  // is simply taken over, and the due date loses its time of day.
  server({ title: 'By a colleague', note: 'Theirs', due_date: '2030-01-02 00:00:00' });
  act(() => patchTask(store, 'a1', stored[0]!));
  expect(task.taskData).toMatchObject({ title: 'By a colleague', due_date: '2030-01-02', note: 'Mine' });
  expect(conflicts()).toEqual(['note']);
  await act(async () => task.conflicts[0]!.keepMine());
  expect([stored[0]!.note, ...conflicts()]).toEqual(['Mine']); // a note saves itself

  act(() => patchTask(store, 'a1', { detail: '<p>Theirs</p>' }));
  expect(task.taskData.detail).toBe('<p>Mine</p>');
  act(() => task.conflicts[0]!.keepMine());
  expect(conflicts()).toEqual([]);

  // Written where no event told of it: it is not sent over.
  server({ detail: '<p>Theirs, too</p>' });
  // Saving reads the newest task first. The description there is neither the one last seen nor the
  // person's own, so nothing is written and a new conflict is raised.
  expect(await act(() => task.handleSaveTask())).toBe(false);
  expect(stored[0]!.detail).toBe('<p>Theirs, too</p>');
  // Taking the colleague's text throws away the typed one, so a question comes first and the text
  // changes after its button is pressed.
  act(() => void task.conflicts[0]!.useTheirs());
  await act(async () => (await screen.findByRole('button', { name: 'Use theirs' })).click());
  expect(task.taskData.detail).toBe('<p>Theirs, too</p>');
});

test.each([
  ['as it was opened', 'As it was', true],
  ['with other line ends', 'As it was\r\n', true],
  ['by a colleague, in the same words', 'Mine', true],
  ['by a colleague', 'Theirs', false],
])('a note is saved over what the server has %s: %j', async (_, newest, isSaved) => {
  // The typing starts from "As it was". The save goes through if the server still has that text,
  // line ends aside, or already has the typed one. With "Theirs" a save would overwrite words the
  // person has not seen, so it answers false and the note is in conflict.
  server({ note: 'As it was' });
  await open();
  server({ note: newest }); // no event tells of it
  await act(async () => {
    task.setTaskData({ note: 'Mine' });
    expect(await task.handleAutoUpdateTask('note', 'Mine')).toBe(isSaved);
  });
  expect([stored[0]!.note, ...conflicts()]).toEqual(isSaved ? ['Mine'] : [newest, 'note']);
});

test('a decision is saved, unless the colleague has gone on meanwhile', async () => {
  await open();
  server({ note: 'Theirs' });
  await act(async () => void (await task.handleAutoUpdateTask('note', 'Mine')));
  // The decision was made against "Theirs", which is no longer what the server has. Nothing is
  // written, and the conflict now shows the newer text to decide on.
  server({ note: 'Theirs, again' });
  await act(async () => task.conflicts[0]!.keepMine());
  expect([stored[0]!.note, task.conflicts[0]!.theirs]).toEqual(['Theirs, again', 'Theirs, again']);
  // Both texts are joined with an empty line between them, the colleague's first.
  await act(async () => task.conflicts[0]!.keepBoth!());
  expect([stored[0]!.note, ...conflicts()]).toEqual(['Theirs, again\n\nMine']);
});

test('a title that arrived without an answer is no conflict, and one that nobody could compare stays', async () => {
  await open();
  // The server takes the title but answers 502, so the program has to count the save as failed.
  vi.mocked(updateTask).mockImplementationOnce(async ({ title }) => {
    server({ title: title! });
    return { success: false, status: 502 };
  });
  await act(async () => void (await task.handleAutoUpdateTask('title', 'Draw the map !12/24/2030')));
  // The read that comes before a save fails this time. Without it nobody can tell whether a
  // colleague has written, so the count of updates stays at one and the typed title stays in its
  // field.
  vi.mocked(getTaskQuick).mockResolvedValueOnce({ success: false });
  await act(async () => void (await task.handleAutoUpdateTask('title', 'Draw it !12/24/2030')));
  expect([sent().length, task.taskData.title]).toEqual([1, 'Draw it !12/24/2030']);
  // Now the read works and finds "Draw the map". That is neither the title as it was opened nor
  // the one typed last, but it is what this person sent before, so it must not be taken for a
  // colleague's.
  waiting = [];
  const saving = task.handleAutoUpdateTask('title', 'Draw it !12/24/2030');
  await settle();
  expect(conflicts()).toEqual([]);
  waiting.shift()!(true);
  await act(() => saving);
  expect([stored[0]!.title, ...conflicts()]).toEqual(['Draw it']);
});

test('a task whose dialog still fades out stays loaded in the view that has opened', async () => {
  const view = (name: string) => (
    <OpenTaskProvider key={name} openTaskId="a1" onClose={() => {}}>
      <Shown />
    </OpenTaskProvider>
  );
  const { rerender } = renderInApp(<>{[view('fading'), view('new')]}</>);
  await settle();
  // The keys let React unmount the fading one alone while the new one stays mounted. Both show the
  // same task, so unmounting the first must not unload it for the second.
  rerender(<>{[view('new')]}</>);
  expect(task.saved?.id).toBe('a1');
});

test('a task that has moved has the tags of its new project', async () => {
  const { store } = await open();
  server({ project_id: 'p9' });
  const tag = sampleTag({ id: 90, project_id: 'p9' });
  vi.mocked(getTaskDetailsWithoutMessages).mockImplementation(async () => ({
    success: true,
    ...sampleTaskDetails(stored[0]),
    tags: [tag],
  }));
  // Nothing calls `reload` here: the changed project alone makes the task load its details again,
  // and the new tags come with them.
  act(() => patchTask(store, 'a1', { project_id: 'p9' }));
  await settle();
  expect(task.projectTags).toEqual([tag]);
});

test('what is typed during a save stays, and a refused text keeps its field', async () => {
  await open();
  waiting = [];
  act(() => task.setTaskData({ note: 'One' }));
  const first = task.handleAutoUpdateTask('note', 'One');
  await settle();
  // The request on its way carries "One". Its answer moves the saved note to "One" but must not
  // set the field back from "One two".
  act(() => task.setTaskData({ note: 'One two' }));
  waiting.shift()!(true);
  await act(() => first);
  expect([task.saved!.note, task.taskData.note]).toEqual(['One', 'One two']);

  const second = task.handleAutoUpdateTask('note', 'One two');
  await settle();
  // After a refusal the saved note stays at "One" and the field keeps "One two", so the person can
  // send it again.
  waiting.shift()!(false);
  expect(await act(() => second)).toBe(false);
  await screen.findByText('Refused.');
  expect([task.saved!.note, task.taskData.note]).toEqual(['One', 'One two']);
});

test('what another window has sent meanwhile, with more words, is not sent over them', async () => {
  await open();
  waiting = [];
  // Two saves of one field go one after the other, so the second is still waiting when the first
  // is answered.
  const saves = ['One', 'One two'].map((note) => task.handleAutoUpdateTask('note', note));
  await settle();
  // The entry of a text is named by task and field. Its removal stands for another window having
  // sent the text, so the second save finds nothing left to send.
  unsentTexts.remove('task a1 note');
  waiting.shift()!(true);
  await act(() => Promise.all(saves));
  expect(sent()).toEqual([{ note: 'One' }]);
});

test('whoever closes the window while a choice is on its way is asked', async () => {
  await open();
  // `dispatchEvent` answers false when a listener has prevented the event, which is what makes a
  // browser ask before it closes the window.
  const closesUnasked = () => window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  waiting = [];
  const change = task.handleAutoUpdateTask('priority', 'high');
  // Checked before anything has settled: the window has to be guarded from the moment of the
  // choice, not only once the request has left.
  expect(closesUnasked()).toBe(false);
  await settle();
  waiting.shift()!(true);
  await act(() => change);
  expect(closesUnasked()).toBe(true);
});

/**
 * Each way gives the step that leaves the task and, in `to`, what is shown after it, which is
 * "closed" if nothing is named. A view opened below the dialog asks as well, though the dialog
 * stays on top and still shows the same task.
 */
const ways: Record<string, { isView?: boolean; take: (store: AppStore) => void; to?: string }> = {
  'the close button': { take: () => task.handleClose() },
  'another task': { take: (store) => store.setItem('editTaskId', 'b2'), to: 'open: Call Sam' },
  'no task to edit': { take: (store) => store.setItem('editTaskId', undefined) },
  'another page': { take: (store) => leavePage(() => store.setItem('editTaskId', undefined)) },
  'another view': { isView: true, take: (store) => store.openView('task', 'b2'), to: 'open: Call Sam' },
  'another view below it': { take: (store) => store.openView('task', 'b2'), to: 'open: Fix the map' },
  'closing the view': { isView: true, take: (store) => store.closeView() },
  'closing the chats beside it': { isView: true, take: (store) => store.setItem('chatDrawerOpen', false) },
  'closing all views': { isView: true, take: (store) => void store.closeAllViews() },
};

test.each(Object.entries(ways))('%s asks about an edited description, and saves the rest', async (_, way) => {
  const { store } = await open(way);
  const { take, to = 'closed' } = way;
  // Takes the way and answers the question that comes up. The first task has to be still on the
  // screen at that point, since leaving waits for the answer.
  const choose = async (answer: string) => {
    act(() => take(store));
    screen.getByText(/^open: Fix the map/);
    await act(async () => screen.getByRole('button', { name: answer }).click());
    await settle();
  };
  act(() => task.setTaskData({ detail: '<p>New</p>', note: 'Typed' }));
  // This answer stops the leaving and keeps the text. Taking the same way again must ask anew, and
  // Save then writes the note along with the description.
  await choose('Keep editing');
  expect(task.taskData.detail).toBe('<p>New</p>');
  await choose('Save');
  screen.getByText(to);
  expect(stored[0]).toMatchObject({ detail: '<p>New</p>', note: 'Typed' });
});

test.each([false, true])('without an edited description nothing is asked, in a view: %s', async (isView) => {
  const { store } = await open({ isView });
  act(() => task.setTaskData({ title: 'Typed' }));
  act(() => (isView ? store.closeView() : store.setItem('editTaskId', undefined)));
  // The task closes at once. The typed title goes out afterwards, without a component to wait for
  // it.
  screen.getByText('closed');
  await settle();
  expect(sent()).toEqual([{ title: 'Typed' }]);
});

test('closing during a save asks nothing and sends what came since; what fails then brings the task back', async () => {
  const { store } = await open();
  waiting = [];
  act(() => task.setTaskData({ detail: '<p>One</p>' }));
  // Not awaited, since the save cannot end before the test answers it further down.
  void task.handleSaveTask();
  await settle();
  act(() => task.setTaskData({ detail: '<p>One two</p>' }));
  act(() => task.handleClose());
  // The person has already asked for this description to be saved, so what was typed since goes
  // with the next save instead of raising a question.
  expect(isQuestionOpen()).toBe(false);
  screen.getByText('closed');

  waiting.shift()!(true);
  // The second request leaves only after the first is answered, so it has to be waited for before
  // it can be refused.
  await vi.waitFor(() => expect(waiting).toHaveLength(1));
  expect(sent()).toEqual([{ detail: '<p>One</p>' }, { detail: '<p>One two</p>' }]);
  waiting.shift()!(false);
  await screen.findByText('open: Fix the map');
  await settle();
  // The refused text needs a place where the person can see it, so the store is given the task to
  // edit again. Closing it now does ask, because no save is running any more.
  expect(store.now().editTaskId).toBe('a1');
  expect(task.taskData.detail).toBe('<p>One two</p>');
  act(() => task.handleClose());
  expect(isQuestionOpen()).toBe(true);
});

test('signing out during a save sends what came since, and no other description', async () => {
  const { store } = await open();
  act(() => task.setTaskData({ detail: '<p>One</p>' }));
  // An edited description that nobody has asked to save is not sent.
  await saveLeftTexts(store, true);
  expect(sent()).toEqual([]);
  waiting = [];
  void task.handleSaveTask();
  await settle();
  act(() => task.setTaskData({ detail: '<p>One two</p>' }));
  // Here a save is already running, so the later words are sent after it. The returned promise
  // ends only when both are answered, and then no unsent text is left.
  const left = saveLeftTexts(store, true);
  waiting.shift()!(true);
  await vi.waitFor(() => expect(waiting).toHaveLength(1));
  waiting.shift()!(true);
  await act(() => left);
  expect(sent()).toEqual([{ detail: '<p>One</p>' }, { detail: '<p>One two</p>' }]);
  expect(unsentTexts.now().size).toBe(0);
});

test('what a closed program has left is saved, unless it is a description or somebody else was there since', async () => {
  const store = createAppStore({ userData: sampleUserData() });
  // `from` is the text the typing began with. The title's is still what the server has, so it is
  // sent. The note's is not, so the note is held back, as the description is in any case. All
  // three appear once the task is opened.
  const leave = (field: string, text: string, from: string) => unsentTexts.keep(`task b2 ${field}`, { text, from });
  leave('title', 'Call Kim', 'Call Sam');
  leave('note', 'Mine', 'As it was');
  leave('detail', '<p>New</p>', '');
  await saveLeftTexts(store, false);
  expect(sent()).toEqual([{ title: 'Call Kim' }]);
  act(() => void renderInApp(<Host />, { state: { editTaskId: 'b2' } }));
  await settle();
  expect(task.taskData).toMatchObject({ title: 'Call Kim', note: 'Mine', detail: '<p>New</p>' });
});

test('words for a task that is gone are told, since they have no place any more', async () => {
  // With the task gone there is no field to put the words back into, so the message quotes them
  // and the entry is removed.
  vi.mocked(getTaskQuick).mockResolvedValue({ success: false, status: 404 });
  unsentTexts.keep('task b2 note', { text: 'Ask Sam', from: '' });
  await saveLeftTexts(createAppStore({ userData: sampleUserData() }), false);
  expect(vi.mocked(toastError).mock.lastCall![0]).toMatch(/note wasn't saved.*“Ask Sam”/);
  expect(unsentTexts.now().size).toBe(0);
});

test('words that failed because their task is gone are told once, and open it no more', async () => {
  const { store } = await open();
  const gone = { success: false, status: 404, message: 'Task not found.' } as const;
  vi.mocked(getTaskQuick).mockResolvedValue(gone);
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValue(gone);
  // The save fails because the task is gone. A failed save otherwise brings its task back, which
  // would open a task that cannot be loaded, so `editTaskId` has to stay empty at the end.
  await act(async () => void (await task.handleAutoUpdateTask('note', 'Ask Sam')));
  await act(async () => task.reload());
  act(() => task.handleClose());
  await act(() => saveLeftTexts(store, false));
  expect(vi.mocked(toastError).mock.lastCall![0]).toMatch(/note wasn't saved.*“Ask Sam”/);
  expect([store.now().editTaskId, unsentTexts.now().size]).toEqual([undefined, 0]);
});

test('a task that a colleague deletes keeps what was typed, sends nothing, and goes on once it is restored', async () => {
  const { store } = await open();
  act(() => task.setTaskData({ note: 'Mine', detail: '<p>Mine</p>' }));
  act(() => patchTask(store, 'a1', { deleted_at: '2026-01-06 09:00:00' }));
  const gone = { success: false, status: 404, message: 'Task not found.' } as const;
  // The task is known to be deleted, so this 404 must not empty it: the typed texts would lose
  // their fields.
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValueOnce(gone);
  await act(async () => task.reload());
  vi.mocked(toastError).mockClear();
  // A refused note stays visible in its field and needs no message. A refused priority, in the
  // next step, leaves no trace, so that one is told.
  expect(await act(() => task.handleAutoUpdateTask('note', 'Mine'))).toBe(false);
  expect(toastError).not.toHaveBeenCalled();
  expect(await act(() => task.handleAutoUpdateTask('priority', 'high'))).toBe(false);
  expect(vi.mocked(toastError).mock.lastCall![0]).toMatch('was deleted');
  await act(() => saveLeftTexts(store, false));
  expect([task.isDeleted, task.taskData.note, task.taskData.detail, sent()]).toEqual([true, 'Mine', '<p>Mine</p>', []]);
  act(() => task.handleClose());
  await screen.findByText('Unsaved description, note');
  await act(async () => screen.getByRole('button', { name: 'Go back' }).click());

  // Taking the deletion back is enough: the kept texts are still there, and one save sends both.
  act(() => patchTask(store, 'a1', { deleted_at: null }));
  expect(await act(() => task.handleSaveTask())).toBe(true);
  expect(stored[0]).toMatchObject({ note: 'Mine', detail: '<p>Mine</p>' });
});

test('what is typed while a text of a closed program is looked up stays', async () => {
  unsentTexts.keep('task b2 title', { text: 'Call Sam', from: 'Call Kim' });
  const saving = saveLeftTexts(createAppStore({ userData: sampleUserData() }), false);
  // The lookup has started with "Call Sam", which the server already has, so that entry is done
  // with. By then the entry holds newer words, and clearing it by its name alone would lose them.
  unsentTexts.keep('task b2 title', { text: 'Call Sam now' });
  await saving;
  expect(unsentTexts.now().get('task b2 title')?.text).toBe('Call Sam now');
});

test('tags, people and files go out as the newest list with the own change in it', async () => {
  const [one, two, three] = [1, 2, 3].map((id) => sampleTag({ id }));
  const [plan, photo] = [1, 2].map((id) => sampleTaskFile({ id, file_path: `${id}.pdf` }));
  server({ tags: [one!], files: [plan!] });
  // This answer is fixed now, before the colleague's change. The newer tags and files can
  // therefore reach the program only through the quick read.
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValue({
    success: true,
    ...sampleTaskDetails(stored[0], { tags: [one!, two!, three!] }),
  });
  await open();
  server({ tags: [one!, two!], files: [plan!, photo!] }); // by a colleague
  // The person goes from tag 1 to tag 3, which means 1 off and 3 on. Applied to the newest list, 1
  // and 2, that gives 2 and 3, and the colleague's tag survives.
  await act(() => task.handleAutoUpdateTags([3]));
  expect(sent()).toEqual([{ tags: [2, 3] }]);

  const added = { name: 'New', file_path: 'new.pdf', type: 'application/pdf', token: 'x' };
  act(() => task.setFiles((files) => [...files, added]));
  await settle();
  expect(sent()[1]).toEqual({ attachments: [plan, photo, added] });

  // An answer without the list says nothing of it.
  const bare = taskRecord.read({ id: 'a1' }, () => {}, '');
  // For one read the answer has no list of files. Taken as an empty list, it would make the next
  // save drop the plan as well.
  vi.mocked(getTaskQuick).mockResolvedValueOnce({ success: true, ...sampleTaskDetails(bare) });
  act(() => task.setFiles((files) => files.filter(({ id }) => id !== photo!.id)));
  await settle();
  // The mocked server writes `attachments` beside `files`, so its own list is still plan and
  // photo. Without the photo, the plan alone remains.
  expect(sent()[2]).toEqual({ attachments: [plan] });
});

test('an answer without its list of people takes nobody off', async () => {
  const people = [sampleTaskMember({ company_user_id: 12 })];
  const { store } = await open();
  act(() => store.setItem('taskUsers', people));
  const { task_users: _, ...rest } = sampleTaskDetails(stored[0]);
  vi.mocked(getTaskQuick).mockResolvedValue({ success: true, ...rest });
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValue({ success: true, ...rest });
  act(() => task.reload());
  await settle();
  expect(task.assigned).toEqual([12]);
  vi.useFakeTimers();
  act(() => task.onAddNewUser(13));
  // Picked people are sent after a short wait, which this passes. Since the newest list is
  // unknown, sending 13 could take others off, so nothing is sent and the display returns to 12.
  await act(() => vi.advanceTimersByTimeAsync(1100));
  vi.useRealTimers();
  expect(saveTaskProgress).not.toHaveBeenCalled();
  expect(task.assigned).toEqual([12]);
});

test('of three people picked at once, the one whom the server refuses goes back alone', async () => {
  await open();
  // Any list with 13 in it is refused, so 12 and 14 can get through only in a request without 13.
  // An accepted list becomes what the next quick read answers.
  vi.mocked(saveTaskProgress).mockImplementation(async ({ assigned_users }) => {
    if (assigned_users.includes(13)) return { success: false, status: 422, message: 'Not Kim.' };
    const task_users = assigned_users.map((id) => sampleTaskMember({ company_user_id: Number(id) }));
    vi.mocked(getTaskQuick).mockResolvedValue({ success: true, ...sampleTaskDetails(stored[0], { task_users }) });
    return { success: true, users: task_users };
  });
  vi.useFakeTimers();
  // All three are picked before the wait is over and are shown at once, ahead of any answer.
  for (const person of [12, 13, 14]) act(() => task.onAddNewUser(person));
  expect(task.assigned).toEqual([12, 13, 14]);
  await act(() => vi.advanceTimersByTimeAsync(1100));
  vi.useRealTimers();
  expect(task.assigned).toEqual([12, 14]);
  await screen.findByText('Not Kim.');
});

test('a copy is new work, without branch, approved payout and series; a failed delete keeps the task open', async () => {
  const series = { recurrence_active: true, recurrence_type: 'fixed_schedule' } as const;
  server({ status: 'completed', branch: 'fix-map', worker_payout_approved: true, ...series });
  const { store } = await open();
  vi.mocked(createTask).mockImplementation(async ({ task: made }) => ({
    success: true,
    task: sampleTask({ id: made.id, title: made.title }),
    task_users: [sampleTaskMember({ task_id: made.id })],
  }));
  act(() => task.handleCloneTask());
  await settle();
  const [{ task: made }] = vi.mocked(createTask).mock.calls[0]!;
  expect(made).toMatchObject({ title: 'Copy of Fix the map', detail: '<p>Old</p>', status: 'open' });
  // Looks at the names of the fields, so a field sent with an empty value would fail here too.
  expect(Object.keys(made).filter((field) => /recurrence|approved|branch/.test(field))).toEqual([]);
  expect(store.now().tasks.map(({ title }) => title)).toEqual(['Copy of Fix the map']);
  expect(store.now().taskUsers.some(({ task_id }) => task_id === made.id)).toBe(true);

  vi.mocked(deleteTask).mockResolvedValueOnce({ success: false, status: 500, message: 'Not now.' });
  act(() => task.handleDeleteTask());
  await settle();
  // The question comes first, and this button sends the deletion. A refusal shows its message and
  // leaves the dialog open; the accepted one below closes it and takes the task out of
  // `openTasks`.
  await act(async () => screen.getByRole('button', { name: 'Delete' }).click());
  await screen.findByText('Not now.');
  screen.getByText('open: Fix the map');

  vi.mocked(deleteTask).mockResolvedValueOnce({ success: true });
  act(() => task.handleDeleteTask());
  await settle();
  await act(async () => screen.getByRole('button', { name: 'Delete' }).click());
  await screen.findByText('closed');
  expect(store.now().openTasks.some((one) => sameId(one.id, 'a1'))).toBe(false);
});

test('an open task goes as soon as the server no longer shows it to the person, but not for a failure that passes', async () => {
  renderInApp(<Host />, { state: { userData: sampleUserData(), editTaskId: stored[0]!.id } });
  await vi.waitFor(() => expect(task.saved).toBeDefined());
  const answerWith = async (status: number) => {
    vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValue({ success: false, status });
    await act(async () => task.reload());
    return [task.failure, task.saved?.title, task.taskData.title];
  };
  // A 502 says nothing about the person's rights, so the loaded task stays. A 403 does: the saved
  // task and its title are cleared, and `failure` names the reason.
  expect(await answerWith(502)).toEqual([undefined, 'Fix the map', 'Fix the map']);
  expect(await answerWith(403)).toEqual(['denied', undefined, '']);
});
