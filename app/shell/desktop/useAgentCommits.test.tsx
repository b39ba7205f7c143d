import { act, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { promisedPushes } from '#components/git/changes/promisedPushes.ts';
import type { AgentCommits, AgentStatus } from '#core/desktop/agent.ts';
import { updateTask } from '#core/services/tasks.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { useAgentCommits } from './useAgentCommits.ts';

vi.mock('#core/services/tasks.ts', () => ({ updateTask: vi.fn() }));

const PR = 'https://github.com/tallow/shop/pull/1';
const me = sampleUserData();
const task = sampleTask({ id: 'a1', title: 'Map' });

/** What the desktop program has of an agent's commits. */
let left: AgentCommits[];
let tell: (status: AgentStatus['status']) => void;
const bridge = {
  claudeGetCommits: vi.fn(async () => ({ success: true, commits: left })),
  claudeAnswerCommits: vi.fn(async (_commits: object, mayPublish: boolean) => {
    left = left.map((commits) => ({ ...commits, mayPublish }));
    return { success: true };
  }),
  onClaudeStatus: vi.fn((listener: (status: AgentStatus) => void) => {
    tell = (status) => act(() => listener({ taskId: 'a1', status, message: '' }));
    return () => {};
  }),
  gitGetPublishTargets: vi.fn(async () => ({
    success: true,
    targets: [{ repo: 'shop', service: 'github', hasCommits: true }],
  })),
  gitCreatePR: vi.fn(async () => {
    left = [];
    return { success: true, results: [{ repo: 'shop', success: true, message: '', prUrl: PR, hasPushed: true }] };
  }),
  gitUpdatePR: vi.fn(async () => ({ success: true, results: [] })),
};

let tests = 0;
let commits: AgentCommits;
beforeEach(() => {
  commits = {
    taskId: 'a1',
    taskTitle: 'Map',
    projectId: 'p1',
    branch: `task-${++tests}`, // the tests before may still publish theirs
    repositories: ['shop'],
    message: 'Add the map',
    userId: me.user_id,
    isAtWork: false,
    isDue: true,
  };
  left = [commits];
  vi.clearAllMocks();
  vi.stubGlobal('ipc', bridge);
  vi.mocked(updateTask).mockResolvedValue({ success: true, task: { ...task, pr: PR } });
});

const open = () => renderHookInApp(useAgentCommits, { state: { userData: me, tasks: [task] } });
const question = () => screen.findByRole('alertdialog', { name: "Publish Claude's commits?" });
const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }));

/** What follows the stop of a timer on the task. */
function stopTimer() {
  const { branch, projectId } = commits;
  const own = { message: 'Mine', repositories: [{ name: 'shop', branch }] };
  promisedPushes.add({ branch, task, projectId, commits: [own], isUnasked: false }, {});
  return promisedPushes.whenDone;
}

test('commits of an agent that ended while no page was open are published once the person agrees', async () => {
  const { store } = open();
  expect((await question()).textContent).toContain(
    `Then the commits on ${commits.branch} are pushed and a pull request is opened.`,
  );
  expect(bridge.gitCreatePR).not.toHaveBeenCalled();
  await press('Publish');
  await waitFor(() => expect(bridge.gitUpdatePR).toHaveBeenCalledWith(commits.branch, 'Add the map', 'p1', ['shop']));
  expect(bridge.gitCreatePR).toHaveBeenCalledExactlyOnceWith(commits.branch, 'Map', 'p1');
  expect(store.now().tasks[0]!.pr).toBe(PR);
});

test('after "Not now" nothing is pushed: the next stop on that branch asks again, once', async () => {
  left = [];
  open();
  left = [commits];
  tell('completed');
  await press('Not now');
  await waitFor(() => expect(left[0]!.mayPublish).toBe(false));
  tell('completed'); // another agent
  const refused = stopTimer();
  await press('Not now');
  await refused();
  expect(bridge.gitCreatePR).not.toHaveBeenCalled();
  expect(bridge.gitUpdatePR).not.toHaveBeenCalled();

  const agreed = stopTimer();
  await press('Publish');
  await agreed();
  expect(bridge.gitCreatePR).toHaveBeenCalledOnce();
});

test('while an agent is at work, a stop pushes nothing of it, and the question follows its end', async () => {
  left = [{ ...commits, isAtWork: true, isDue: false }];
  open();
  await stopTimer()();
  expect(bridge.gitCreatePR).not.toHaveBeenCalled();
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(left[0]!.mayPublish).toBe(false);
  left = [commits];
  tell('error');
  await press('Not now');
});

test('a stop that asks already leaves nothing more to ask', async () => {
  left = [];
  open();
  left = [commits];
  const stopped = stopTimer();
  await question();
  tell('completed');
  expect(await screen.findAllByRole('alertdialog')).toHaveLength(1);
  await press('Publish');
  await stopped();
  await waitFor(() => expect(bridge.claudeGetCommits.mock.calls.length).toBeGreaterThan(4));
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(bridge.gitCreatePR).toHaveBeenCalledOnce();
});

test('where there is no remote, nothing is tried with each new page', async () => {
  left = [{ ...commits, repositories: ['notes'] }];
  open();
  await waitFor(() => expect(bridge.gitGetPublishTargets).toHaveBeenCalled());
  await stopTimer()();
  expect(bridge.gitCreatePR).toHaveBeenCalledOnce();
});

test("another person's are left alone", async () => {
  left = [{ ...commits, userId: me.user_id + 1 }];
  open();
  await waitFor(() => expect(bridge.claudeGetCommits).toHaveBeenCalledTimes(2));
  expect(screen.queryByRole('alertdialog')).toBeNull();
});
