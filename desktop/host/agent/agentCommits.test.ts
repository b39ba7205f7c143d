/*
 * Checks against a real repository and its remote which commits count as an agent's and how long
 * they wait for an answer. Each new `trackAgentCommits` on the same settings acts as another start
 * of the program, since the settings hold all that outlasts it. A test begins work, commits, ends
 * the work or leaves it open, and then reads what is left.
 */
import { renameSync } from 'node:fs';
import { beforeEach, expect, test } from 'vitest';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { trackAgentCommits } from './agentCommits.ts';

const TASK = { title: 'Map', branchName: 'task-map' };

let shop: TestRepository;
beforeEach(() => {
  shop = testRepository();
  shop.settings.set('git.projectConfigs', { p1: { repos: [{ name: 'shop', path: 'shop' }] } });
  shop.git('switch', '--quiet', '--create', TASK.branchName);
});

/**
 * Never undefined here, because the task has a branch and the project a repository.
 */
const begin = async () => (await trackAgentCommits(shop.settings).begin('t1', 'p1', TASK, 7))!;
/** As the page reads them after a start of the program. */
async function left(branch?: string) {
  const answer = await trackAgentCommits(shop.settings).answers['claude-get-commits'](branch, 'p1');
  return answer.commits;
}

test("an agent's commits wait for an answer over a restart, until they are pushed", async () => {
  shop.commit('by a person'); // which they have not pushed either
  // The branch is noted where the person's commit left it, and nothing is added before the end, so
  // nothing is the agent's.
  const end = await begin();
  expect(await end(true)).toBeUndefined();
  shop.commit('by the person again');
  expect(await left()).toEqual([]);

  const endAgain = await begin();
  shop.commit('by the agent');
  const commits = { taskId: 't1', branch: 'task-map', repositories: ['shop'], message: 'by the agent', userId: 7 };
  expect(await endAgain(true)).toMatchObject({ ...commits, isDue: true });
  // This work takes over the starting point of the one before, which is still unanswered. That
  // keeps "by the agent" in its range, and due although this end is a failure.
  const endFailed = await begin();
  expect(await endFailed(false)).toMatchObject({ ...commits, isDue: true }); // nobody has answered yet
  shop.commit('on top');
  expect(await left()).toMatchObject([commits]);
  expect(await left('another')).toEqual([]);
  // With the folder away git can't tell, so nothing is listed, but the record must be kept: it is
  // found again below.
  renameSync(shop.folder, `${shop.folder}-locked`);
  expect(await left()).toEqual([]);
  renameSync(`${shop.folder}-locked`, shop.folder);
  const { answers } = trackAgentCommits(shop.settings);
  await answers['claude-answer-commits'](commits, false);
  expect(await left()).toMatchObject([{ ...commits, mayPublish: false }]);

  shop.git('push', '--quiet', 'origin', 'task-map');
  expect(await left()).toEqual([]);
  // No remote has the commits now, yet they aren't asked about again, since the record was dropped
  // once they were pushed.
  shop.git('push', '--quiet', 'origin', ':task-map'); // merged as one commit
  expect(await left()).toEqual([]);
});

test('what was to be pushed while an agent was at work is asked about at its end, however that comes', async () => {
  const agents = trackAgentCommits(shop.settings);
  const end = await agents.begin('t1', 'p1', TASK, 7);
  shop.commit('half');
  const [half] = (await agents.answers['claude-get-commits']()).commits;
  expect(half).toMatchObject({ message: 'half', isAtWork: true, isDue: false });
  // A refusal given while the agent is at work holds only until its end: the answer is cleared and
  // the work becomes due, even after a failure.
  await agents.answers['claude-answer-commits'](half!, false);
  shop.commit('whole');
  expect(await end!(false)).toMatchObject({ message: 'whole', isAtWork: false, isDue: true });
  expect((await left())[0]!.mayPublish).toBeUndefined();
});

test('what is committed after the program was killed, or written anew by a person, is theirs', async () => {
  // Begun and never ended, as if the program had been killed. The next tracker sets the end where
  // the branch then stands.
  await begin();
  shop.commit('by the agent');
  expect(await left()).toMatchObject([{ message: 'by the agent', isAtWork: false }]); // at the next start
  shop.commit('by a person');
  expect(await left()).toMatchObject([{ message: 'by the agent' }]);
  // The agent's commit is no longer part of the branch, so its record is dropped although the
  // content is the same.
  shop.git('reset', '--quiet', '--soft', 'main');
  shop.git('commit', '--quiet', '--message', 'Reviewed');
  expect(await left()).toEqual([]);
});
