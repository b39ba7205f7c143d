import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import type { WholeBridge } from '#core/desktop/desktopBridge.ts';
import type { RepositoryResult } from '#core/desktop/git.ts';
import { saveTimer, stopTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { endSession, startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { type ChangesQuestion, checkAndPrepareStop } from '../../git/changes/checkAndPrepareStop.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { saveProgress } from '../saveProgress.ts';
import { useStopTimer } from './useStopTimer.ts';

vi.mock('#core/services/timers.ts', () => ({ saveTimer: vi.fn(), stopTimer: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn() }));

const TASK = { id: 'a1', title: 'Fix login', project_id: 'p1' };
const TIMER = sampleTimer({
  id: 7,
  task_id: 'a1',
  task_title: 'Fix login',
  project_id: 'p1',
  notes: '<p>Planning</p>',
});

/** The changed files of each repository, as git has them now. */
let files: Record<'shop' | 'site', string[]>;
let bridge: { [Call in keyof WholeBridge as Call extends `git${string}` ? Call : never]?: ReturnType<typeof vi.fn> };

beforeEach(() => {
  clearPersonalState();
  files = { shop: ['a.txt', 'b.txt'], site: ['c.txt'] };
  const take = (repo: string, paths: readonly string[]) => {
    const name = repo as keyof typeof files;
    files[name] = files[name].filter((path) => !paths.includes(path));
    return Promise.resolve({ success: true, message: '' });
  };
  bridge = {
    gitGetProjectConfig: vi.fn(async () => ({
      success: true,
      config: { repos: ['shop', 'site'].map((name) => ({ name, path: name })) },
    })),
    gitGetTimerStopBehavior: vi.fn(async () => ({ success: true, behavior: 'prompt' })),
    gitCheckUncommittedChanges: vi.fn(async () => ({
      success: true,
      repos: Object.entries(files).map(([name, paths]) => ({
        name,
        hasChanges: paths.length > 0,
        files: paths.map((path) => ({ path, status: 'M' })),
      })),
      unread: [],
    })),
    gitCommitChanges: vi.fn(async (message: string) => {
      const results: readonly RepositoryResult[] = Object.entries(files).map(([repo, paths]) => ({
        repo,
        success: true,
        message: paths.length > 0 ? `Committed changes: "WIP: ${message}"` : 'No changes to commit',
      }));
      files = { shop: [], site: [] };
      return { success: true, results };
    }),
    gitDiscardFiles: vi.fn(take),
    gitStashFiles: vi.fn(take),
    gitStashChanges: vi.fn(async () => ({ success: true, message: '', repos: [] })),
    gitForceCheckout: vi.fn(async () => ({ success: true, results: [] })),
    gitCreatePR: vi.fn(async () => ({ success: true, results: [] })),
    gitUpdatePR: vi.fn(async () => ({ success: true, results: [] })),
  };
  vi.stubGlobal('ipc', bridge);
  vi.clearAllMocks();
  for (const request of [saveTimer, stopTimer]) {
    vi.mocked(request).mockImplementation(async (timer) => ({ success: true, timer: savedTimer(timer) }));
  }
});

function drawHook() {
  const useBoth = () => ({ save: useTimerNote().save, stop: useStopTimer() });
  const { result, store } = renderHookInApp(useBoth, { state: { timers: [TIMER] } });
  return { ...result.current, store };
}

/** Asks whether a timer may stop; `decided` tells the answer, once there is one. */
function ask(question: ChangesQuestion = {}) {
  const decided = vi.fn();
  void checkAndPrepareStop(TASK, question).then(decided);
  return decided;
}

const button = (name: string | RegExp) => screen.findByRole('button', { name });
const press = async (name: string | RegExp) => userEvent.click(await button(name));

async function choose(repository: string, path: string, action: string) {
  const toggle = await button(`Files of ${repository}`);
  if (toggle.getAttribute('aria-expanded') === 'false') await userEvent.click(toggle);
  await userEvent.click(within(screen.getByRole('group', { name: path })).getByRole('button', { name: action }));
}

test.each<[string, () => void]>([
  ['there is no desktop program', () => vi.stubGlobal('ipc', undefined)],
  [
    'the project has no repository here',
    () => bridge.gitGetProjectConfig!.mockResolvedValue({ success: true, config: null }),
  ],
  ['the setting cannot be read', () => bridge.gitGetTimerStopBehavior!.mockRejectedValue(new Error('Settings broken'))],
  [
    'changes are left as they are',
    () => bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'leave-as-is' }),
  ],
  ['nothing is changed', () => (files = { shop: [], site: [] })],
  ['git fails', () => bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: false, error: 'No git' })],
])('a timer stops at once when %s', async (_, arrange) => {
  vi.spyOn(console, 'error').mockReturnValue();
  arrange();
  const decided = ask();
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(bridge.gitCommitChanges).not.toHaveBeenCalled();
});

test('a repository that cannot be read holds up no stop, but is told', async () => {
  const unread = [{ name: 'site', message: 'Directory not found: /code/site' }];
  bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: true, repos: [], unread });
  const { save, stop } = drawHook();
  expect(await stop(TIMER)).toMatchObject({ status: 'paused' });
  const told = "Couldn't read what has changed. site: Directory not found: /code/site";
  expect(toastError).toHaveBeenCalledExactlyOnceWith(told);
  await saveProgress(TIMER, save);
  expect(toastError).toHaveBeenCalledTimes(2);
  expect(toastSuccess).not.toHaveBeenCalled();

  const shop = { name: 'shop', hasChanges: true, files: [{ path: 'a.txt', status: 'M' }] };
  bridge.gitCheckUncommittedChanges!.mockResolvedValue({ success: true, repos: [shop], unread });
  const decided = ask();
  expect(await screen.findByText(told.replace('site: ', ''))).toBeTruthy();
  await press("Skip (Don't Commit)");
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
});

test('an automatic commit that fails is told, and holds up no stop', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  bridge.gitGetTimerStopBehavior!.mockResolvedValue({ success: true, behavior: 'auto-commit' });
  const results = [{ repo: 'shop', success: false, message: 'Git commit error: Tests fail' }];
  bridge.gitCommitChanges!.mockResolvedValue({ success: true, results });
  const decided = ask();
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  expect(bridge.gitCommitChanges).toHaveBeenCalledWith('Fix login', 'p1', undefined);
  expect(toastError).toHaveBeenCalledWith(expect.stringContaining('shop: Git commit error: Tests fail'));
});

test('files are discarded and left out before the rest is committed, and the message goes to the notes', async () => {
  const stopped = drawHook().stop(TIMER);
  expect(await button('Commit Changes')).toHaveProperty('disabled', true);
  await choose('shop', 'a.txt', 'Discard');
  await choose('shop', 'b.txt', 'Ignore');
  await userEvent.type(screen.getByLabelText('Commit Message'), 'Mend the form{Control>}{Enter}{/Control}');
  expect(await stopped).toMatchObject({ notes: 'Planning\nMend the form' });
  expect(bridge.gitDiscardFiles).toHaveBeenCalledExactlyOnceWith('shop', ['a.txt'], 'p1');
  expect(bridge.gitCommitChanges).toHaveBeenCalledExactlyOnceWith('Mend the form', 'p1', [
    { repo: 'shop', path: 'a.txt' },
    { repo: 'shop', path: 'b.txt' },
  ]);
  await waitFor(() =>
    expect(bridge.gitUpdatePR).toHaveBeenCalledWith('task-a1-fix-login', 'Mend the form', 'p1', ['shop', 'site']),
  );
  expect(bridge.gitCreatePR).toHaveBeenCalledExactlyOnceWith('task-a1-fix-login', 'Fix login', 'p1');
});

test("a commit's message is kept until the server has it, and goes to the notes once", async () => {
  vi.mocked(stopTimer).mockResolvedValueOnce({ success: false, message: 'No answer' });
  const refused = drawHook().stop(TIMER);
  await userEvent.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
  await press('Commit Changes');
  expect(await refused).toBeUndefined();

  const { stop } = drawHook(); // as after a reload
  expect(await stop(TIMER)).toMatchObject({ notes: 'Planning\nMend the form' });
  expect(await stop(TIMER)).toMatchObject({ notes: 'Planning\nMend the form' });
});

test('a commit that git made while its page was left is noted by the next stop', async () => {
  bridge.gitCommitChanges!.mockImplementation(() => new Promise(() => {}));
  const unanswered = ask();
  await userEvent.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
  await press('Commit Changes');
  const left = [...unsentTexts.now()];
  act(clearPersonalState);
  await waitFor(() => expect(unanswered).toHaveBeenCalledWith(false));

  files = { shop: [], site: [] };
  for (const [place, text] of left) unsentTexts.keep(place, text); // as the next page reads them
  expect(await drawHook().stop(TIMER)).toMatchObject({ notes: 'Planning\nMend the form' });
  expect(unsentTexts.now().size).toBe(0);
});

test('nothing is committed after a file could not be discarded; the person decides again', async () => {
  bridge.gitDiscardFiles!.mockResolvedValue({ success: true, message: '' }); // it says so, but the file is still changed
  const decided = ask();
  await choose('shop', 'a.txt', 'Discard');
  await userEvent.type(screen.getByLabelText('Commit Message'), 'Mend the form');
  await press('Commit Changes');
  expect((await screen.findByRole('alert')).textContent).toContain('Nothing was committed');
  expect(screen.getByText('File still has changes - discard may have failed')).toBeTruthy();
  expect(screen.getByText('Unexpected remaining changes: shop:a.txt')).toBeTruthy();
  expect(bridge.gitCommitChanges).not.toHaveBeenCalled();
  expect(decided).not.toHaveBeenCalled();
  await press('Commit Changes');
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  expect(bridge.gitCommitChanges).toHaveBeenCalledWith('Mend the form', 'p1', [{ repo: 'shop', path: 'a.txt' }]);
});

test.each([
  [true, 'Planning\nMend the form'],
  [false, TIMER.notes],
])(
  'a failed commit is told; the notes get the message only if another repository has it (%s)',
  async (hasOther, notes) => {
    const failed = { repo: 'shop', success: false, message: 'Git commit error: Tests fail' };
    const other = {
      repo: 'site',
      success: true,
      message: hasOther ? 'Committed changes: "WIP: Mend"' : 'No changes to commit',
    };
    bridge.gitCommitChanges!.mockResolvedValue({ success: true, results: [failed, other] });
    const stopped = drawHook().stop(TIMER);
    await userEvent.type(await screen.findByLabelText('Commit Message'), 'Mend the form');
    await press('Commit Changes');
    expect((await screen.findByRole('alert')).textContent).toBe('shop: Git commit error: Tests fail');
    expect(screen.getByLabelText('Commit Message')).toHaveProperty('value', 'Mend the form');
    await press("Skip (Don't Commit)");
    expect(await stopped).toMatchObject({ notes });
  },
);

test('a skip with files to stash shows how that went before it goes on', async () => {
  const decided = ask({ branch: 'task-a1', before: 'stop on branch' });
  await choose('site', 'c.txt', 'Stash');
  await press("Skip (Don't Commit)");
  await button('Continue');
  expect(screen.getByText('Successfully stashed')).toBeTruthy();
  expect(screen.getByText('All operations completed.')).toBeTruthy(); // what the skip leaves is no failure
  expect(screen.getByText('✗ 0 failed')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Files of site' })).toBeNull();
  expect(decided).not.toHaveBeenCalled();
  await press('Continue');
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
  await waitFor(() => expect(bridge.gitCreatePR).toHaveBeenCalledWith('task-a1', 'Fix login', 'p1'));
  expect(bridge.gitCommitChanges).not.toHaveBeenCalled();
});

test.each<[NonNullable<ChangesQuestion['before']>, boolean]>([
  ['stop', false],
  ['stop on branch', true],
  ['checkout', true],
])('the question before a %s may be left without an answer: %s', async (before, isClosable) => {
  const decided = ask({ before, branch: 'task-a1' });
  await screen.findByRole('dialog');
  await userEvent.keyboard('{Escape}');
  expect(screen.queryByRole('dialog') === null).toBe(isClosable);
  if (isClosable) await waitFor(() => expect(decided).toHaveBeenCalledWith(false));
  else await press("Skip (Don't Commit)");
});

test.each<[string, () => void, string]>([
  [
    'Stash & Continue',
    () =>
      bridge.gitStashChanges!.mockResolvedValueOnce({
        success: false,
        message: '',
        repos: [{ name: 'shop', success: false, message: 'Conflicts' }],
      }),
    'shop: Conflicts',
  ],
  ['Force Checkout', () => bridge.gitForceCheckout!.mockRejectedValueOnce(new Error('No answer')), 'No answer'],
])('%s leads on to the checkout only when it worked', async (name, fail, fault) => {
  fail();
  const decided = ask({ before: 'checkout', branch: 'task-a1' });
  const go = async () => {
    await press(name);
    if (name === 'Force Checkout') {
      await userEvent.click(
        within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Discard changes' }),
      );
    }
  };
  await go();
  expect((await screen.findByRole('alert')).textContent).toBe(fault);
  expect(decided).not.toHaveBeenCalled();
  await go();
  await waitFor(() => expect(decided).toHaveBeenCalledWith(true));
});

test('two clicks in the tray stop a timer once, and the question is announced outside of the window', async () => {
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  const showNotification = vi.fn();
  vi.stubGlobal('ipc', { ...bridge, showNotification });
  const { stop } = drawHook();
  const stops = [stop(TIMER), stop(TIMER)];
  await press("Skip (Don't Commit)");
  await Promise.all(stops);
  expect(stopTimer).toHaveBeenCalledOnce();
  expect(showNotification).toHaveBeenCalledExactlyOnceWith('Commit Changes?', expect.any(String), {});
});

test('a timer that was stopped and started again elsewhere meanwhile runs on', async () => {
  const { stop, store } = drawHook();
  const stopped = stop(TIMER);
  await button(/Skip/);
  act(() => store.updateItem('timers', { id: 7, status: 'running', restarted_at: '2026-11-12 09:00:00' }));
  await press(/Skip/);
  expect(await stopped).toBeUndefined();
  expect(stopTimer).not.toHaveBeenCalled();
});

test('two timers are asked about in turn, and a sign-out ends both', async () => {
  startSession(sampleUserData());
  const first = ask();
  const second = ask();
  await press("Skip (Don't Commit)");
  await waitFor(() => expect(first).toHaveBeenCalledWith(true));
  expect(await screen.findAllByRole('dialog')).toHaveLength(1);
  const third = ask();
  act(endSession);
  await waitFor(() => expect(third).toHaveBeenCalledWith(false));
  expect(second).toHaveBeenCalledWith(false);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('progress is saved while the timer runs on; without changes, that is said', async () => {
  const { save } = drawHook();
  const saved = saveProgress(TIMER, save);
  await userEvent.type(await screen.findByLabelText('Commit Message'), 'Half of it{Escape}');
  await press('Keep editing');
  await press('Commit Changes');
  await saved;
  expect(saveTimer).toHaveBeenCalledExactlyOnceWith({ ...TIMER, notes: 'Planning\nHalf of it' });
  await waitFor(() => expect(bridge.gitUpdatePR).toHaveBeenCalled());
  expect(bridge.gitCreatePR).not.toHaveBeenCalled();
  await saveProgress(TIMER, save);
  expect(toastSuccess).toHaveBeenCalledWith('There is nothing to commit.');
});
