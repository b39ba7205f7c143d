import { isDeepStrictEqual } from 'node:util';
import type { AgentCommits, TaskBrief } from '#core/desktop/agent.ts';
import type { Answers } from '../channels.ts';
import { readGit } from '../git/git.ts';
import { commitAt } from '../git/refs/commitAt.ts';
import { containsCommit } from '../git/refs/containsCommit.ts';
import { readRefs } from '../git/refs/readRefs.ts';
import { ownRepositoriesOf, repositoriesOf } from '../git/repositories.ts';
import type { Settings } from '../settings.ts';

/** An agent's work on a branch, as the settings keep it until its commits are published or gone. */
export interface AgentWork extends Omit<AgentCommits, 'repositories' | 'message' | 'isAtWork'> {
  readonly repositories: readonly {
    readonly name: string;
    readonly folder: string;
    /** Where the branch stood before; none when it had no commit. */
    readonly from?: string;
    /** Where the agent left it; none as long as it works there. */
    readonly to?: string;
  }[];
}

/** Notes what an agent has left, once it has ended: well or not. Resolves to what is unpublished of it. Never fails. */
export type EndWork = (isDone: boolean) => Promise<AgentCommits | undefined>;

/**
 * Knows which commits are an agent's and have not left this machine, also after a restart: strangers may have told it what to
 * do, so that nothing of it is pushed before a person agrees.
 */
export function trackAgentCommits(settings: Settings) {
  const read = () => settings.get('claude.commits') ?? [];
  const isSame = (one: Pick<AgentWork, 'taskId' | 'branch'>, other: Pick<AgentWork, 'taskId' | 'branch'>) =>
    one.taskId === other.taskId && one.branch === other.branch;

  function replace(work: AgentWork, now?: AgentWork): void {
    const others = read().filter((other) => !isSame(other, work));
    settings.set('claude.commits', now ? [...others, now] : others);
  }

  /** The program was killed while they were at work. What is committed from now on is a person's. */
  async function endLeft(): Promise<void> {
    for (const work of read()) {
      if (isAtWork(work)) replace(work, await endedWork(work, false));
    }
  }
  /** Until this is done, agents of a killed program seem to be at work. */
  const leftEnded = endLeft().catch(complain);

  /**
   * What is still unpublished of an agent's work. What is not is forgotten, unless the agent goes on, or git can't tell: it
   * may lie on a disk that is locked as yet.
   */
  async function look(work: AgentWork): Promise<readonly AgentCommits[]> {
    let isRead = true;
    const found = await Promise.all(
      work.repositories.map(async ({ name, folder, from, to = `refs/heads/${work.branch}` }) => {
        const message = await unpublishedMessage(folder, work.branch, from, to).catch((error: Error) => {
          isRead = false;
          complain(error);
        });
        return message === undefined ? [] : [{ name, message }];
      }),
    );
    const [first, ...others] = found.flat();
    if (first) {
      const repositories = [first, ...others].map(({ name }) => name);
      return [{ ...work, repositories, message: first.message, isAtWork: isAtWork(work) }];
    }
    // Another agent may have begun there meanwhile.
    if (isRead && !isAtWork(work) && read().some((kept) => isDeepStrictEqual(kept, work))) replace(work);
    return [];
  }

  /** Notes where an agent begins. Does nothing where the project has no repositories of its own. */
  async function begin(
    taskId: string,
    projectId: string | null | undefined,
    { title: taskTitle, branchName: branch }: TaskBrief,
    userId: number | undefined,
  ): Promise<EndWork | undefined> {
    if (!branch || !projectId || ownRepositoriesOf(settings, projectId).length === 0) return undefined;
    await leftEnded;
    const kept = read().find((work) => isSame(work, { taskId, branch }));
    const earlier = kept && (await look(kept)).length > 0 ? kept : undefined; // they are still to be asked about, too
    const isDue = earlier !== undefined && (earlier.mayPublish ?? earlier.isDue);
    const repositories = await Promise.all(
      repositoriesOf(settings, projectId).map(async ({ name, path: folder }) => {
        const known = earlier?.repositories.find((repository) => repository.folder === folder);
        return { name, folder, from: known ? known.from : await commitAt(folder, `refs/heads/${branch}`) };
      }),
    );
    const work = { taskId, taskTitle, projectId, branch, userId, isDue, repositories };
    replace(work, work);
    const end = async (isDone: boolean) => {
      const ended = await endedWork(read().find((now) => isSame(now, work)) ?? work, isDone);
      replace(work, ended);
      return (await look(ended))[0];
    };
    return (isDone) => end(isDone).catch(complain);
  }

  const answers = {
    'claude-get-commits': async (branch?: string, projectId?: string | null) => {
      await leftEnded;
      const folders = projectId && repositoriesOf(settings, projectId).map(({ path }) => path);
      const asked = read().filter(
        (work) =>
          (!branch || work.branch === branch) &&
          (!folders || work.repositories.some(({ folder }) => folders.includes(folder))),
      );
      return { success: true, commits: (await Promise.all(asked.map(look))).flat() };
    },
    'claude-answer-commits': async ({ taskId, branch }, mayPublish) => {
      const work = read().find((kept) => isSame(kept, { taskId, branch }));
      if (work) replace(work, { ...work, mayPublish });
      return { success: true };
    },
  } satisfies Partial<Answers>;

  return { begin, answers };
}

const complain = (error: Error) => void console.error(`[Claude] Commits could not be read or noted: ${error.message}`);

const isAtWork = ({ repositories }: AgentWork) => repositories.some(({ to }) => !to);

/** An agent's work as it stands at its end. Who has put off the answer until then is asked again. */
async function endedWork(work: AgentWork, isDone: boolean): Promise<AgentWork> {
  const repositories = work.repositories.map(async (repository) => {
    const to = await commitAt(repository.folder, `refs/heads/${work.branch}`);
    return to ? [{ ...repository, to }] : [];
  });
  const isDue = isDone || work.isDue || work.mayPublish === false;
  return { ...work, isDue, mayPublish: undefined, repositories: (await Promise.all(repositories)).flat() };
}

/** The first line of the latest commit that an agent has made on a branch and no remote has; none when there is none. */
async function unpublishedMessage(
  folder: string,
  branch: string,
  from: string | undefined,
  to: string,
): Promise<string | undefined> {
  const ref = `refs/heads/${branch}`;
  if (!(await readRefs(folder, ref)).has(ref)) return undefined;
  if (!(await containsCommit(folder, ref, to))) return undefined; // taken back, or written anew by a person
  const known = from ? [from, '--remotes'] : ['--remotes'];
  const message = await readGit(folder, 'log', '--max-count=1', '--format=%s%x00', to, '--not', ...known);
  return message ? message.replace(/\0\s*$/, '') : undefined;
}
