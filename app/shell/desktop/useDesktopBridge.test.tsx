import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { getTaskBranch, setTaskBranch } from '#components/git/taskBranch/taskBranch.ts';
import { Requests } from '#core/api/Requests.ts';
import type { AgentStatus } from '#core/desktop/agent.ts';
import type { DesktopBridge, WholeBridge } from '#core/desktop/desktopBridge.ts';
import type { FromDesktop } from '#core/desktop/messages.ts';
import { now } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { START_STATE } from '#core/store/state.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTimer } from '#testing/samples/timer.ts';
import { useDesktopBridge } from './useDesktopBridge.ts';

const timer = (fields: Partial<Timer> = {}) =>
  sampleTimer({ task_id: 'task', report_at: now().toISOString(), ...fields });

/** Without a status the server might have done it, and the next start would look for it first. */
const REFUSED = { success: false, status: 422 } as const;

beforeEach(() => void vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: false, status: 404 }));

/** A page in the desktop program, of somebody with these timers; none: they are not loaded yet. */
function openPage(timers?: readonly Timer[]) {
  const send = vi.fn();
  const listeners = new Map<string, (...sent: string[]) => void>();
  vi.stubGlobal('ipc', {
    send,
    on: (channel, listener) => (listeners.set(channel, listener as () => void), () => listeners.delete(channel)),
  } satisfies DesktopBridge);
  const { store, unmount } = renderHookInApp(useDesktopBridge, {
    state: { timers: timers ?? [], isTimersInitialLoading: !timers },
  });
  const choose = (command: keyof FromDesktop, ...sent: string[]) => act(async () => listeners.get(command)?.(...sent));
  return { store, send, choose, listeners, unmount };
}

test('tells the desktop of timers and unread messages, each time they have changed', () => {
  const { store, send } = openPage();
  expect(send.mock.calls).toEqual([
    ['update-badge', 0],
    ['update-session', null],
  ]);

  send.mockClear();
  act(() => store.setItem('isTimersInitialLoading', false));
  // Those of the day before, which the tray may still show, are gone.
  expect(send.mock.calls).toEqual([
    ['update-menu-bar', { activeTimers: [] }],
    ['update-timer-status', false],
  ]);

  send.mockClear();
  act(() => {
    store.setItem('timers', [timer({ status: 'running' })]);
    store.setItem('timers', [timer({ status: 'running', notes: 'Called the ferry company' })]);
  });
  expect(send.mock.calls).toEqual([
    ['update-menu-bar', { activeTimers: [expect.objectContaining({ taskId: 'task' })] }],
    ['update-timer-status', true],
  ]);
  send.mockClear();
  act(() => store.setItem('unreadNumMessages', 3));
  expect(send.mock.calls).toEqual([['update-badge', 3]]);
  send.mockClear();
  act(() => store.reset(START_STATE)); // signed out
  expect(send.mock.calls.toSorted()).toEqual([
    ['update-badge', 0],
    ['update-menu-bar', { activeTimers: [] }],
    ['update-session', null],
    ['update-timer-status', false],
  ]);
});

const START = 'timer/start-project-timer';
test.each<['start' | 'stop', string, readonly Timer[], string[]]>([
  ['stop', 'stops the one that runs', [timer(), timer({ id: 2, status: 'running' })], ['timer/stop/2']],
  ['stop', 'starts nothing that has stopped meanwhile', [timer()], []],
  ['start', 'leaves alone what runs already', [timer({ status: 'running' })], []],
  ['start', 'goes on with a stopped one', [timer({ is_paid: true }), timer({ id: 2 })], ['timer/restart/2']],
  ['start', 'begins another when all are settled', [timer({ is_paid: true })], [START]],
  ['start', 'begins another when the time to bill is set', [timer({ invoice_duration: 60 })], [START]],
  ['start', 'begins another for a new day', [timer({ report_at: '2020-01-01 10:00:00' })], [START]],
  ['start', "starts nothing for a colleague's", [timer({ company_user_id: 1002 })], []],
  ['stop', "leaves a colleague's alone", [timer({ company_user_id: 1002, status: 'running' })], []],
])('the command "%s" of the tray for a task %s', async (command, _, timers, requests) => {
  const post = vi.spyOn(Requests.prototype, 'postWithErrorHandling').mockResolvedValue(REFUSED);
  await openPage(timers).choose('toggle-timer', 'task', command);
  expect(post.mock.calls.map(([path]) => path)).toEqual(requests);
});

test("a page that the tray's command has only just opened stops the timer as soon as it knows of it", async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  vi.spyOn(console, 'error').mockReturnValue();
  const loaded = { success: true, timers: [timer({ status: 'running' })], other_timers: [] } as const;
  vi.spyOn(Requests.prototype, 'get').mockResolvedValueOnce({ success: false }).mockResolvedValue(loaded);
  const post = vi.spyOn(Requests.prototype, 'postWithErrorHandling').mockResolvedValue(REFUSED);
  await openPage().choose('toggle-timer', 'task', 'stop');
  expect(post).not.toHaveBeenCalled();
  await act(() => vi.advanceTimersByTimeAsync(30_000));
  expect(post.mock.calls.map(([path]) => path)).toEqual(['timer/stop/1']);
});

test('a task that is worked on already is not started again', async () => {
  const post = vi.spyOn(Requests.prototype, 'postWithErrorHandling').mockResolvedValue(REFUSED);
  await openPage([timer({ status: 'running' })]).choose('start-task-timer', 'task');
  expect(post).not.toHaveBeenCalled();
});

test('the repositories of a task that is started in the tray get its branch', async () => {
  const fields = { status: 'running', task_id: 'a1b2c3d4-e5', task_title: 'Price list', project_id: 'shop' } as const;
  const answer = { success: true, timer: timer(fields) } as const;
  vi.spyOn(Requests.prototype, 'postWithErrorHandling').mockResolvedValue(answer);
  const gitCheckoutBranch = vi.fn<WholeBridge['gitCheckoutBranch']>(async () => ({ success: true, results: [] }));
  const config = { repos: [{ name: 'site', path: 'site' }] };
  const { choose } = openPage([timer()]);
  Object.assign(window.ipc!, { gitCheckoutBranch, gitGetProjectConfig: async () => ({ success: true, config }) });
  await choose('start-task-timer', 'a1b2c3d4-e5');
  await waitFor(() =>
    expect(gitCheckoutBranch).toHaveBeenCalledExactlyOnceWith('task-a1b2c3d4-price-list', 'shop', [
      'task-a1b2c3d4-price-list',
    ]),
  );
  expect(getTaskBranch('a1b2c3d4-e5')).toBe('task-a1b2c3d4-price-list'); // the next start asks for no name
});

test('whoever goes on with a task in the tray is on its branch again, once they have named it', async () => {
  const stopped = timer({ project_id: 'shop' });
  const answer = { success: true, timer: { ...stopped, status: 'running' } } as const;
  vi.spyOn(Requests.prototype, 'postWithErrorHandling').mockResolvedValue(answer);
  const gitCheckoutBranch = vi.fn<WholeBridge['gitCheckoutBranch']>(async () => ({ success: true, results: [] }));
  const gitGetProjectConfig = vi.fn(async () => ({
    success: true,
    config: { repos: [{ name: 'site', path: 'site' }] },
  }));
  const { choose, store } = openPage([stopped]);
  Object.assign(window.ipc!, { gitCheckoutBranch, gitGetProjectConfig });
  await choose('toggle-timer', 'task', 'start');
  expect(store.now().timers).toMatchObject([{ status: 'running' }]);
  expect(gitGetProjectConfig).not.toHaveBeenCalled();

  setTaskBranch('task', 'price-list');
  act(() => store.setItem('timers', [stopped]));
  await choose('toggle-timer', 'task', 'start');
  await waitFor(() =>
    expect(gitCheckoutBranch).toHaveBeenCalledExactlyOnceWith(
      'price-list',
      'shop',
      expect.arrayContaining(['price-list']),
    ),
  );
});

test('an agent that has failed is told wherever the person is, once, and leads to its chat', async () => {
  const listeners: ((status: AgentStatus) => void)[] = [];
  const showNotification = vi.fn();
  const onClaudeStatus = (listener: (status: AgentStatus) => void) => (listeners.push(listener), () => undefined);
  vi.stubGlobal('ipc', { onClaudeStatus, showNotification } satisfies DesktopBridge);
  const { store, user } = renderHookInApp(useDesktopBridge);
  const tell = (status: Omit<AgentStatus, 'taskId'>) =>
    act(() => listeners.forEach((listener) => listener({ taskId: 'a1', ...status })));
  tell({ status: 'error', message: 'Claude CLI not found' }); // whoever started it reads that in the answer
  tell({ status: 'stopped', message: 'Claude Code session stopped by user' });
  const message = 'Claude Code session exited with code 1: Invalid API key';
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  tell({ status: 'error', message, failedTask: 'Price list' });
  await screen.findByText(`Claude has stopped working on "Price list". ${message}`);
  await user.click(screen.getByRole('button', { name: 'Open chat' }));
  expect(store.now().currentView).toMatchObject({ type: 'task', id: 'a1', data: { initialRoom: 999999 } });
  const target = expect.objectContaining({ link: '/?task_id=a1', room: 999999 });
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.any(String), message, target);
});

test('other commands of the tray reach the page as well, until the page is gone', async () => {
  const { choose, store, listeners, unmount } = openPage([timer({ task_id: 'other' })]);
  const newTask = vi.fn();
  window.addEventListener('menu-bar-new-task', newTask, { once: true });
  await choose('open-new-task-modal');
  expect(newTask).toHaveBeenCalledOnce();
  await choose('view-task', 'task');
  expect(store.now().currentView).toMatchObject({ type: 'task', id: 'task', position: 'standalone' });

  const post = vi.spyOn(Requests.prototype, 'postWithErrorHandling').mockResolvedValue(REFUSED);
  await choose('start-task-timer', 'task');
  expect(post.mock.lastCall?.slice(0, 2)).toEqual(['timer/start-project-timer', { task_id: 'task', is_billable: 1 }]);
  unmount();
  expect(listeners.size).toBe(0);
});
