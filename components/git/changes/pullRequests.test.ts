/*
 * Tests publishing through stubbed desktop calls, with the toasts mocked and error toasts closed
 * at once. The cases cover which failures are told and how often, a promised push across a change
 * of user, and agents' commits that hold back a push in one project only.
 */
import { expect, test, vi } from 'vitest';
import { endSession, startSession } from '#core/session/session.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { toastError, toastWarning } from '#ui/toasts/toasts.ts';
import { promisedPushes } from './promisedPushes.ts';
import { noteInPullRequests, requestPullRequest } from './pullRequests.ts';

// Closed at once.
vi.mock('#ui/toasts/toasts.ts', () => ({
  toastError: vi.fn((_, { onClose }) => onClose()),
  toastWarning: vi.fn(),
}));

test('each push that fails is told, once for a stop; that there is no remote, once for all; one that waits for a connection only as that', async () => {
  const refused = { repo: 'site', success: false, message: 'Failed', error: 'refused', reason: 'No access.' };
  // Without `error` nothing was tried, which marks a missing remote, unlike the refusal above.
  const local = { repo: 'notes', success: false, message: 'Failed', reason: 'There is no remote.' };
  const offline = { ...refused, repo: 'api', isOffline: true };
  const failing = async () => ({ success: true, results: [refused, local, offline] });
  vi.stubGlobal('ipc', { gitCreatePR: failing, gitUpdatePR: failing });
  const commit = {
    message: 'Mend it',
    repositories: ['site', 'notes', 'api'].map((name) => ({ name, branch: 'mend' })),
  };
  // Like a real stop: what the request has told is handed on, so the push that follows doesn't
  // repeat it.
  const stop = async () => {
    const { told } = await requestPullRequest('mend', 'Mend', 'p1', false);
    await noteInPullRequests('mend', 'p1', [commit], told);
    // Taking the calls out empties the mock, so the second stop is judged by its own toasts.
    return vi
      .mocked(toastError)
      .mock.calls.splice(0)
      .map(([text]) => text);
  };
  expect(await stop()).toEqual([
    "Couldn't open a pull request for site. No access.\nCouldn't open a pull request for notes. There is no remote.",
  ]);
  // The missing remote of notes was told at the first stop and is not told again; the refusal for
  // site is, this time by the push.
  expect(await stop()).toEqual(["Couldn't push mend of site. No access."]);
  const waiting = ["The remote doesn't answer. mend is published later.", { toastId: 'offline mend' }];
  // Two stops with two requests each make four warnings, which share one toast id per branch.
  expect(vi.mocked(toastWarning).mock.calls).toEqual(Array(4).fill(waiting));
});

test('a push that is promised right before a sign-out is not done in the name of whoever signs in next', async () => {
  const gitCreatePR = vi.fn(async () => ({ success: true, results: [] }));
  vi.stubGlobal('ipc', { gitCreatePR });
  const push = { branch: 'mend', task: { id: 'a1', title: 'Mend' }, projectId: 'p1', commits: [], isUnasked: false };
  startSession(sampleUserData());
  promisedPushes.add(push, {});
  // The push has noted its sender but still waits out its delay, so the session changes before it
  // looks again.
  endSession();
  startSession(sampleUserData({ user_id: 2 }));
  await promisedPushes.whenDone();
  expect(gitCreatePR).not.toHaveBeenCalled();
  // The same push, now promised by the second person, goes through; the first one is still not
  // done.
  promisedPushes.add(push, {});
  await promisedPushes.whenDone();
  expect(gitCreatePR).toHaveBeenCalledOnce();
});

test("what an agent has committed stays here, though another project's branch of that name may be pushed", async () => {
  // `isAtWork` stands for an agent that hasn't finished; the stub reports these commits for p2
  // alone.
  const commits = { taskId: 'a2', taskTitle: 'Footer', branch: 'staging', repositories: ['site'], isAtWork: true };
  const gitCreatePR = vi.fn(async () => ({ success: true, results: [] }));
  const claudeGetCommits = async (_branch: string, projectId: string) => ({
    success: true,
    commits: projectId === 'p2' ? [commits] : [],
  });
  vi.stubGlobal('ipc', { gitCreatePR, claudeGetCommits, claudeAnswerCommits: vi.fn() });
  const push = { branch: 'staging', task: { id: 'a1', title: 'Mend' }, commits: [], isUnasked: false };
  // Both pushes share a branch name and so one queue, but the answer on agents' commits is kept by
  // project and branch. The refusal for p2 must not spill over to p1.
  for (const projectId of ['p1', 'p2']) promisedPushes.add({ ...push, projectId }, {});
  await promisedPushes.whenDone();
  expect(gitCreatePR).toHaveBeenCalledExactlyOnceWith('staging', 'Mend', 'p1');
});
