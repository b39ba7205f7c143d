/*
 * Renders the agent control in the app with a faked desktop bridge and checks what a person sees
 * when an agent starts, stops, fails or was running before. The fake bridge hands its status
 * listener to the tests, so they can play the desktop program and report sessions at will. A real
 * session is started before each test with an old token, and its renewal is faked, which shows
 * which of the two tokens reaches the agent.
 */
import { act, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { renewSession } from '#core/api/sendSigned.ts';
import type { AgentStatus } from '#core/desktop/agent.ts';
import { endSession, renewTokens, startSession } from '#core/session/session.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { resetClaudeEnabledCache } from '../../git/useClaudeEnabled.ts';
import { AgentControl } from './AgentControl.tsx';

// With spy the module keeps its real functions and merely wraps them, so renewSession can be
// replaced below while the rest goes on working.
vi.mock('#core/api/sendSigned.ts', { spy: true });

const me = sampleUserData();
const task = sampleTask({ project_id: 'p1', branch: 'task-a1', detail: '<p>Clusters</p>' });
const bridge = {
  claudeGetEnabled: vi.fn(async () => ({ success: true, enabled: true })),
  claudeGetRunningSessions: vi.fn(async () => ({ success: true, sessions: [] as readonly object[] })),
  claudeStartSession: vi.fn(),
  claudeStopSession: vi.fn(),
  onClaudeStatus: vi.fn(),
};
/**
 * Set once a rendered control subscribes to the bridge; calling it before that would fail.
 */
let tell: (status: Omit<AgentStatus, 'message'>) => void;

beforeEach(() => {
  resetClaudeEnabledCache();
  vi.stubGlobal('ipc', bridge);
  // The status arrives before the answer to the start does, so the tests also cover a control that
  // turns to Stop while the start is still under way.
  bridge.claudeStartSession.mockReset().mockImplementation(async () => {
    tell({ taskId: task.id, status: 'running' });
    return { success: true, message: '', taskId: task.id };
  });
  bridge.claudeStopSession.mockReset().mockResolvedValue({ success: true, message: '' });
  bridge.onClaudeStatus.mockImplementation((listener: typeof tell) => {
    // A status changes the store outside of any React event, hence act, which has the screen
    // updated before the next line runs.
    tell = (status) => act(() => listener(status));
    return () => {};
  });
  startSession({ ...me, access_token: 'an hour old', refresh_token: 'r1' });
  // Renewing swaps 'an hour old' for 'new' under the same refresh token; a start that skipped it
  // would hand over the old one.
  vi.mocked(renewSession).mockImplementation(async () => void renewTokens('r1', { access_token: 'new' }));
});

const open = (userData = me) =>
  renderInApp(<AgentControl task={task} />, { state: { userData, projects: [sampleProject()] } });
const RUN = { name: /^Run Claude Code on this task/ };
const STOP = { name: /^Stop Claude Code session/ };

/**
 * Goes the way a person goes: open the menu, see the warning about guests' words, pick a mode. The
 * assertions on the outcome are left to the caller.
 */
async function start(mode: string) {
  const { user, store } = open();
  await user.click(await screen.findByRole('button', RUN));
  screen.getByText('It follows what the task and its chat say, also what guests wrote');
  await user.click(screen.getByRole('menuitem', { name: mode }));
  return { user, store };
}

test("an agent gets a token that lasts, and its task's chat opens; it is stopped here or ends by itself", async () => {
  const { user, store } = await start('Plan first');
  await screen.findByText('Claude is analyzing — plan will appear in task chat');
  expect(bridge.claudeStartSession).toHaveBeenCalledExactlyOnceWith({
    task: expect.objectContaining({
      taskId: task.id,
      detail: task.detail,
      branchName: 'task-a1',
      projectName: 'Trail Finder',
    }),
    apiToken: 'new',
    apiUrl: expect.stringMatching(/\/api$/),
    projectId: 'p1',
    mode: 'plan',
  });
  // The control is rendered outside of the task's view, so a successful start has to open that
  // view itself.
  expect(store.now().currentView).toMatchObject({ type: 'task', id: task.id, data: { initialRoom: 999999 } });

  // An empty message makes the control fall back to its own text. The session still counts as
  // running, so the Stop button can be pressed a second time.
  bridge.claudeStopSession.mockResolvedValueOnce({ success: false, message: '' });
  await user.click(await screen.findByRole('button', STOP));
  await screen.findByText('Failed to stop Claude session');
  await user.click(screen.getByRole('button', STOP));
  await screen.findByText('Claude session stopped');
  // No status was sent for this: a successful stop takes the task out of the running sessions by
  // itself.
  await screen.findByRole('button', RUN);

  tell({ taskId: task.id, status: 'running' });
  // The end of another task's agent must leave this one at Stop, which the next line checks.
  tell({ taskId: 'a2', status: 'completed' });
  await screen.findByRole('button', STOP);
  tell({ taskId: task.id, status: 'error' });
  await screen.findByRole('button', RUN);
});

// Each case breaks the start at a different point: no token, a refusal with a reason, a refusal
// without one, and a call that rejects. The arrangement runs after beforeEach, so it overrides the
// defaults set there.
test.each([
  ['No auth token found', endSession],
  [
    'Working directory not found',
    () => bridge.claudeStartSession.mockResolvedValue({ success: false, message: 'Working directory not found' }),
  ],
  [
    'Failed to start Claude session',
    () => bridge.claudeStartSession.mockResolvedValue({ success: false, message: '' }),
  ],
  ['Error starting Claude session', () => bridge.claudeStartSession.mockRejectedValue(new Error('No answer'))],
])('a start that fails says: %s', async (text, arrange) => {
  // The rejected start is logged as well as shown; this keeps the expected error out of the test
  // output.
  vi.spyOn(console, 'error').mockReturnValue();
  arrange();
  const { store } = await start('Execute now');
  await screen.findByText(text);
  await screen.findByRole('button', RUN);
  // A failed start must not lead anybody to a chat in which no agent will write.
  expect(store.now().currentView).toBeFalsy();
});

test('one that runs already is shown, to admins alone', async () => {
  // Nothing is told through the listener here: the session is known solely from the list read on
  // subscribing.
  bridge.claudeGetRunningSessions.mockResolvedValueOnce({ success: true, sessions: [{ taskId: task.id }] });
  const { unmount } = open();
  await screen.findByRole('button', STOP);
  unmount();
  // By now it is known that this machine offers agents.
  for (const role of ['guest_user', 'user'] as const) open(sampleUserData({ role }));
  expect(screen.queryByRole('button')).toBeNull();
});
