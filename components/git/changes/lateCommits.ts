import { registerPersonalState } from '#core/session/personalState.ts';
import type { Commit } from './commitFiles.ts';

type Publish = (commits: readonly Commit[]) => void;

/** By project and branch. */
const expected = new Map<string, Publish>();
registerPersonalState(() => expected.clear());

const placeOf = (projectId: string, branch: string) => `${projectId} ${branch}`;

/**
 * Commits to the branch of a task whose timer has ended without one: the person had left its files as they were, or stopped
 * it elsewhere. They would wait for the next stop of that task, which may be done.
 */
export const lateCommits = {
  /** Has them published. Without `publish`, nothing was left. */
  expect(projectId: string, branch: string, publish: Publish | undefined): void {
    if (publish) expected.set(placeOf(projectId, branch), publish);
    else expected.delete(placeOf(projectId, branch));
  },

  /** Publishes what was committed on the way to the `next` branch, whose own commits follow with its stop. */
  publish(projectId: string, commits: readonly Commit[], next: string | undefined): void {
    const branches = new Set(commits.flatMap(({ repositories }) => repositories.map(({ branch }) => branch)));
    for (const branch of branches) {
      if (branch === next) continue;
      expected.get(placeOf(projectId, branch))?.(commits);
      expected.delete(placeOf(projectId, branch));
    }
  },
};
