/*
 * Tests a timer's card through roles, labels and keys: writing and saving the note, moving the
 * timer by a project's code, correcting the duration, and the buttons for each state. The requests
 * to the server are mocked while the store between them and the card is real, so a test can check
 * both what was sent and what the timer became. Unsaved notes live outside the card, so some tests
 * take a card away and show another one to see them come back.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { Profiler } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { bumpTimerDuration, restartTimer, saveTimer, stopTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { fakeGit } from '#testing/fakeGit.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { TimerItem } from './TimerItem.tsx';

// The factory replaces the whole module, so a function that is not listed here is missing for the
// code under test.
vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn() }));
vi.mock('#core/services/tasks.ts', () => ({ updateTask: vi.fn() }));
vi.mock('#core/services/timers.ts', () => ({
  bumpTimerDuration: vi.fn(),
  restartTimer: vi.fn(),
  saveTimer: vi.fn(),
  stopTimer: vi.fn(),
}));
/**
 * The requests that get a standard answer before each test. The bump is not among them; its test
 * sets an answer of its own.
 */
const requests = { save: vi.mocked(saveTimer), stop: vi.mocked(stopTimer), resume: vi.mocked(restartTimer) };

beforeEach(() => {
  // Unsent notes outlive a card and the tests share timer 7, so what one leaves behind must not
  // reach the next.
  clearPersonalState();
  const answers = { save: {}, stop: { status: 'paused' }, resume: { status: 'running' } };
  for (const [name, request] of Object.entries(requests)) {
    // The sent timer comes back as saved, with the new status laid over it for a stop or a resume.
    // The reset before it drops the refusals that a test set for all its calls.
    const changed = answers[name as keyof typeof answers];
    request
      .mockReset()
      .mockImplementation(async (sent) => ({ success: true, timer: { ...savedTimer(sent), ...changed } }));
  }
});

/**
 * The two projects have different clients, so a move shows in client_id too.
 */
const kes = sampleProject({ id: 'p1', name: 'Trail Finder', acronym: 'KES', client_id: 'c1' });
const fen = sampleProject({ id: 'p2', name: 'Booking', acronym: 'FEN', client_id: 'c2' });
/**
 * 700 seconds are shown as 00:11:40, and are too many for the Bump button.
 */
const paused = sampleTimer({
  id: 7,
  duration: 700,
  notes: 'Call',
  project_id: 'p1',
  task_id: 'a1',
  task_title: 'Map',
});

/**
 * The card takes its timer from the store, so an answer or an update from elsewhere draws it
 * again. timer() reads the store anew at each call; a timer kept from before would be out of date.
 */
function show(fields: Partial<Timer> = {}) {
  const onEdit = vi.fn<(timer: Timer) => void>();
  const Card = () => <TimerItem timer={useSelect('timers', ([timer]) => timer!)} onEdit={onEdit} />;
  const app = renderInApp(<Card />, { state: { timers: [{ ...paused, ...fields }], projects: [kes, fen] } });
  return { ...app, onEdit, timer: () => app.store.now().timers[0]! };
}

const field = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Note' });
/**
 * dispatchEvent returns false if a listener prevented the default, so false means that the page
 * would ask before it closes.
 */
const closesUnasked = () => window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
/** By what it does; the task follows. */
const button = (name: string) => screen.getByRole('button', { name: new RegExp(`^${name}`) });
/**
 * In the order of the document, by label where there is one; the button with the task's title has
 * only its text.
 */
const buttons = () => screen.getAllByRole('button').map((one) => one.getAttribute('aria-label') ?? one.textContent);

test('a stop while the note is written saves it once and stops with it', async () => {
  const { user, timer } = show({ status: 'running', notes: null });
  // A running timer of one's own takes the focus, so the keys below reach the note without a
  // click.
  expect(document.activeElement).toBe(field());
  await user.keyboard('Call Sam');
  await user.click(button('Stop timer'));
  await screen.findByRole('button', { name: 'Resume timer: Map' });
  // The click blurs the field, which asks for a save, and the stop needs the note as well. One
  // request has to serve both.
  expect(requests.save).toHaveBeenCalledOnce();
  expect(requests.stop.mock.calls).toEqual([[expect.objectContaining({ notes: 'Call Sam' }), expect.anything()]]);
  expect(timer()).toMatchObject({ status: 'paused', notes: 'Call Sam' });
});

test('what could not be saved outlives the card, takes on a new line of the note and is saved later', async () => {
  requests.save.mockResolvedValue({ success: false });
  const { user, unmount, onEdit } = show();
  await user.type(field(), ' Sam');
  await user.click(button('Edit'));
  await screen.findByText(/The note is not saved/);
  // The edit waits for the save, so a refused note keeps the dialog shut.
  expect(onEdit).not.toHaveBeenCalled();
  unmount(); // tries once more
  // The blur and the press on Edit shared the first request; taking the card away makes the
  // second.
  await waitFor(() => expect(requests.save).toHaveBeenCalledTimes(2));
  await waitFor(() => expect(closesUnasked()).toBe(false));

  requests.save.mockImplementation(async (sent) => ({ success: true, timer: savedTimer(sent) }));
  // The server's note got a second line meanwhile, while the typing changed only the first, so
  // both changes fit into one text.
  const later = show({ notes: 'Call\nFix the map' });
  expect(field().value).toBe('Call Sam\nFix the map');
  await user.click(await screen.findByRole('button', { name: 'Try again' }));
  await waitFor(() => expect(later.timer().notes).toBe('Call Sam\nFix the map'));
  expect(screen.queryByText(/The note is not saved/)).toBeNull();
  expect(closesUnasked()).toBe(true);
});

test('a line that was changed elsewhere meanwhile stays above the typed one, which is typed on', async () => {
  const { user, store, timer } = show();
  await user.type(field(), ' Sam');
  // "Call" becomes "Call Kim" here, after it was typed on to "Call Sam". Both changed the same
  // line, so both are kept, the stored one first.
  act(() => store.updateItem('timers', { id: paused.id, notes: 'Call Kim' }));
  expect(field().value).toBe('Call Kim\nCall Sam');
  // The caret has to move down with its line, else the "!" would land in the wrong place.
  await user.keyboard('!{Tab}');
  await waitFor(() => expect(timer().notes).toBe('Call Kim\nCall Sam!'));
});

test.each(['Call Kim', 'Call Kim\nCall Sam'])(
  'words beside a line that was changed elsewhere are there after a save without an answer; the server has "%s"',
  async (notes) => {
    // Without an answer it is open whether the server stored the note. Once it has only the line
    // from elsewhere, once the merged note already, which must not get its lines twice.
    requests.save.mockResolvedValue({ success: false });
    const { user, store, unmount } = show();
    await user.type(field(), ' Sam');
    act(() => store.updateItem('timers', { id: paused.id, notes: 'Call Kim' }));
    await user.tab();
    await screen.findByText(/The note is not saved/);
    unmount();
    show({ notes });
    expect(field().value).toBe('Call Kim\nCall Sam');
  },
);

test('on a touch screen a running timer does not bring up the keyboard', () => {
  // Only the question for a coarse pointer is answered with yes. The EventTarget lets code add its
  // listeners to the answer.
  vi.spyOn(window, 'matchMedia').mockImplementation((query) =>
    Object.assign(new EventTarget() as MediaQueryList, { matches: query === '(pointer: coarse)' }),
  );
  show({ status: 'running' });
  expect(document.activeElement).toBe(document.body);
});

test('notes from elsewhere are shown as text and not sent back for it', async () => {
  const { user, onEdit } = show({ notes: '<p>Call <b>Sam</b></p>' });
  expect(field().value).toBe('Call Sam');
  // The shown text differs from the stored markup, but a focus and a blur without typing are no
  // change.
  await user.click(field());
  await user.click(button('Edit'));
  expect(onEdit).toHaveBeenCalledOnce();
  expect(requests.save).not.toHaveBeenCalled();
});

test('a project code stays in the note when the timer could not be moved', async () => {
  requests.save.mockResolvedValue({ success: false });
  const { user, timer } = show();
  await user.type(field(), ' :fen ');
  await screen.findByText(/The note is not saved/);
  // The refused move must not swallow the code, or nothing would be left to show where the timer
  // was to go.
  expect([field().value, timer().project_id]).toEqual(['Call :fen ', 'p1']);
});

test('a project code and a blank move the timer at once, and the next word follows after a blank', async () => {
  const { user, timer } = show();
  await user.type(field(), ' :fen ');
  // The task belonged to the old project, so it goes with the move. The stored note ends without a
  // blank while the field keeps one, which is why "Sam" below gives "Call Sam".
  await waitFor(() => expect(timer()).toMatchObject({ notes: 'Call', project_id: 'p2', task_id: null }));
  await user.keyboard('Sam');
  expect(field().value).toBe('Call Sam');
});

test('who looks something up in another window writes on in a new line', async () => {
  const { user, timer } = show();
  // The note now ends in an empty line, which a blur would trim. fireEvent.blur leaves
  // document.activeElement alone, and by that the field can tell that it was not really left.
  await user.type(field(), '{Enter}');
  fireEvent.blur(field()); // the window loses the focus, and keeps the field's for later
  await user.keyboard('Sam');
  expect(field().value).toBe('Call\nSam');
  await user.tab();
  await waitFor(() => expect(timer().notes).toBe('Call\nSam'));
});

test('a smile, a heading, a time and an address stay in the note as typed', async () => {
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: true, ...sampleProjectTasks([sampleTask()]) });
  const { user, store, timer } = show({ notes: null });
  // With this name and code, "Design:" and ":3000" come close to naming a project, and must still
  // not move the timer.
  store.setItem('projects', [kes, { ...fen, name: 'Design 3000', acronym: 'DES' }]);
  const lines = ['Nice :D', 'Completed:', 'Design:', 'At 10:30 :', 'http://localhost:3000 works'];
  // Each Enter has to make a new line, also after a colon, where a list of suggestions may be
  // open.
  await user.type(field(), lines.join('{Enter}'));
  await user.tab();
  await waitFor(() => expect(timer()).toMatchObject({ notes: lines.join('\n'), project_id: 'p1', task_id: 'a1' }));
});

test('a task is found and linked by keyboard; Escape closes the list alone', async () => {
  const map = sampleTask({ id: 'b2', title: 'Fix the map' });
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: true, ...sampleProjectTasks([map]) });
  const onEscape = vi.fn<() => void>();
  // The document hears the keys that the field lets through, so no call means that Escape went no
  // further than the list.
  document.addEventListener('keydown', onEscape);
  const { user, timer } = show();
  await user.type(field(), ' :');
  await screen.findByRole('option', { name: /Booking/ });
  // The keys typed so far were heard as well, so they are cleared before Escape is pressed.
  onEscape.mockClear();
  await user.keyboard('{Escape}');
  expect([screen.queryByRole('listbox'), onEscape.mock.calls]).toEqual([null, []]);
  document.removeEventListener('keydown', onEscape);

  // Takes the lone colon away, names the project by its code and then searches its tasks for
  // "fix".
  await user.keyboard('{Backspace}fen: fix');
  await screen.findByRole('option', { name: 'Fix the map' });
  expect(loadProjectTasks).toHaveBeenLastCalledWith('p2', 'fix', 'activity', 'desc', 1, '', ME, '', expect.anything());
  await user.keyboard('{ArrowDown}{Enter}');
  await waitFor(() =>
    expect(timer()).toMatchObject({ notes: 'Call', project_id: 'p2', client_id: 'c2', task_id: 'b2' }),
  );
  expect(document.activeElement).toBe(field());
});

test('the duration is corrected by keyboard, and a refused one stays to be tried again', async () => {
  const { user, timer } = show();
  button('Duration 00:11:40').focus();
  // Enter opens the field, the 1 changes it, and Escape drops the change and gives the focus back
  // to the button.
  await user.keyboard('{Enter}1{Escape}');
  expect(button('Duration 00:11:40')).toBe(document.activeElement);
  await user.keyboard('{Enter}{Enter}'); // unchanged
  expect(requests.save).not.toHaveBeenCalled();

  // Refuses one save; the next one gets the standard answer again.
  requests.save.mockResolvedValueOnce({ success: false });
  // The 1 makes 01:11:40 of 00:11:40, which is 3600 + 11 * 60 + 40 = 4300 seconds.
  await user.keyboard('{Enter}1{Enter}');
  await screen.findByText("Couldn't save the duration.");
  // The refused time is still in the field, so Enter alone sends it again.
  await user.keyboard('{Enter}');
  await screen.findByRole('button', { name: /^Duration 01:11:40/ });
  expect(timer().duration).toBe(4300);
});

// The fields are laid over the paused timer, and the buttons are listed in their order on the
// card. 599 and 600 lie on both sides of the limit for Bump. The rows with 5 seconds are short
// enough for it, so there it is missing for another reason.
test.each<[string, Partial<Timer>, readonly string[]]>([
  ['short', { duration: 599 }, ['Map', 'Remove task from timer', 'Open project', 'Resume timer', 'Bump', 'Edit']],
  ['long enough', { duration: 600 }, ['Map', 'Remove task from timer', 'Open project', 'Resume timer', 'Edit']],
  ['running', { status: 'running' }, ['Map', 'Remove task from timer', 'Open project', 'Stop timer', 'Edit']],
  ['reviewed', { duration: 5, reviewed_at: '2026-11-12 09:00:00' }, ['Open project']],
  ['paid', { duration: 5, is_paid: true }, ['Map', 'Remove task from timer', 'Open project', 'Edit']],
  ["a colleague's", { duration: 5, company_user_id: 2 }, ['Map', 'Open project', 'Edit']],
  ["a colleague's and runs", { status: 'running', company_user_id: 2 }, ['Map', 'Open project', 'Stop', 'Edit']],
])('on a timer that is %s there are the right buttons', (_, fields, expected) => {
  show(fields);
  // The duration is left out, as its label holds the time and it is no button while the timer
  // runs.
  expect(buttons().filter((name) => !name?.startsWith('Duration'))).toEqual(
    expected.map((name) => (name === 'Map' ? name : `${name}: Map`)),
  );
});

test("an owner ends a colleague's forgotten time, after a question, and no file on this machine is looked at", async () => {
  const git = fakeGit();
  vi.stubGlobal('ipc', git.bridge);
  const { user, timer } = show({ status: 'running', company_user_id: 1002, restarted_at: '2026-11-12 09:00:00' });
  // "Stop: Map" is the button on the card, "Stop timer" the one that answers the question.
  await user.click(button('Stop: Map'));
  await user.click(await screen.findByRole('button', { name: 'Cancel' }));
  expect(requests.stop).not.toHaveBeenCalled();
  await user.click(button('Stop: Map'));
  await user.click(await screen.findByRole('button', { name: 'Stop timer' }));
  await waitFor(() => expect(timer().status).toBe('paused'));
  // With the duration unchanged, the server counts until now.
  expect(requests.stop).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ notes: 'Call', duration: 700 }));
  expect(git.bridge.gitCheckUncommittedChanges).not.toHaveBeenCalled();
});

test('a short timer is bumped', async () => {
  const { user, timer } = show({ duration: 5 });
  // The answer to a bump has the timer under timers, where the other requests have it under timer.
  vi.mocked(bumpTimerDuration).mockResolvedValue({ success: true, timers: { ...paused, duration: 600 } });
  await user.click(button('Bump'));
  await waitFor(() => expect(timer().duration).toBe(600));
});

test('the clock of a running timer draws no other card again', async () => {
  vi.useFakeTimers({ now: new Date('2026-11-12T10:00:00Z') });
  // Created an hour before the set time and with no seconds counted yet, so two seconds later the
  // clock has to show 01:00:02.
  const running = { ...paused, id: 8, status: 'running', duration: 0, created_at: '2026-11-12 09:00:00' };
  const drawn = vi.fn<() => void>();
  renderInApp(
    <>
      <TimerItem timer={running} onEdit={drawn} />
      <Profiler id="paused" onRender={drawn}>
        <TimerItem timer={paused} onEdit={drawn} />
      </Profiler>
    </>,
    { state: { timers: [paused, running] } },
  );
  // Forgets the first draw of the paused card; from here on each call would be a needless one.
  drawn.mockClear();
  await act(() => vi.advanceTimersByTimeAsync(2000));
  expect([screen.queryByText('01:00:02'), drawn.mock.calls]).toEqual([expect.anything(), []]);
  vi.useRealTimers();
});
