/*
 * Answers requests about publishing a branch across the repositories of a project: where it could
 * go, publishing it with its pull requests, and pushing later commits to it. Each repository from
 * the settings is first resolved by findPlace to a folder, a remote and that remote's push
 * address, and the address decides between GitHub and Bitbucket. Creating and updating go through
 * inEach, which turns failures into results, so one answer can mix successes and failures. Links
 * between GitHub pull requests are added last, once all their addresses are known.
 */
import { existsSync } from 'node:fs';
import type { PullRequestResult } from '#core/desktop/git.ts';
import type { Answers } from '../../channels.ts';
import type { Settings } from '../../settings.ts';
import { readGit } from '../git.ts';
import { readRefs } from '../refs/readRefs.ts';
import { checkBranchName, checkRemoteName } from '../refs/refNames.ts';
import { refuseSharedName, repositoriesOf, type RepoTarget } from '../repositories.ts';
import { findBase } from './findBase.ts';
import { hasOwnCommits } from './hasOwnCommits.ts';
import { failure, type Outcome } from './outcome.ts';
import { bitbucketPage, serviceAt } from './pullRequestAddress.ts';
import { fetchPlace, publishBranch, type Place } from './pullRequestBranch.ts';
import { createAtGitHub, linkPullRequests, noteCommitAtGitHub } from './pullRequestsAtGitHub.ts';

/** Publishes a task's branch, and opens or updates its pull requests. */
export function pullRequestAnswers(settings: Settings) {
  return {
    'git-get-publish-targets': async (branch, projectId) => {
      // The repositories are looked at side by side here, while inEach takes them in turn for
      // creating and updating.
      const found = repositoriesOf(settings, projectId).map(async (target) => {
        const place = await findPlace(target, '[PR Target]').catch(failure('Failed to find the remote'));
        // An Outcome has a message and a Place has none, which is how the two are told apart. A
        // repository without a usable remote or without this branch gives an empty list, which
        // flat() then drops from the targets.
        if ('message' in place || !(await hasBranch(place, branch))) return [];
        const baseBranch = await findBase(place);
        // The base that findBase settled on replaces the configured one, so hasCommits and isBase
        // are judged against the same branch.
        const hasCommits = await hasOwnCommits({ ...place, baseBranch }, branch);
        return [{ repo: place.repo, service: serviceAt(place.address), hasCommits, isBase: branch === baseBranch }];
      });
      return { success: true, targets: (await Promise.all(found)).flat() };
    },
    'git-create-pr': async (branch, taskTitle, projectId) => {
      const targets = repositoriesOf(settings, projectId);
      console.log(`[PR Creation] ${branch}, "${taskTitle}", project ${projectId || 'none'}:`, targets);
      const projects = Object.values(settings.get('git.projectConfigs') ?? {});
      // Gathered from the repositories of all projects, not just the one asked for, and handed
      // along with the place.
      const allBases = projects.flatMap(({ repos = [] }) => repos.map(({ baseBranch }) => baseBranch));
      const atGitHub: (Place & { readonly url: string })[] = [];
      const tried = await inEach(targets, '[PR Creation]', 'Failed to create PR', async (place) => {
        checkBranchName(branch);
        const outcome = await create({ ...place, allBases }, branch, taskTitle);
        // A pull request that was already open has an address too, so it is linked along with new
        // ones. Bitbucket addresses stay out, as the linking is done with gh.
        if (outcome.prUrl && serviceAt(place.address) === 'github') atGitHub.push({ ...place, url: outcome.prUrl });
        return outcome;
      });
      if (atGitHub.length > 1) await linkPullRequests(atGitHub);
      // inEach gives exactly one result per target in the same order, so the index pairs them
      // again. Skipping a target there would match results with the wrong repositories.
      const results = await Promise.all(tried.map((result, at) => forgiveEmpty(result, targets[at]!, branch)));
      return { success: true, results };
    },
    'git-update-pr': async (branch, commitMessage, projectId, committed?: readonly string[]) => {
      // Without a committed list every repository is taken; an empty list takes none.
      const targets = repositoriesOf(settings, projectId).filter(({ name }) => committed?.includes(name) ?? true);
      console.log(`[PR Update] ${branch}, "${commitMessage}", project ${projectId || 'none'}:`, targets);
      const results = await inEach(targets, '[PR Update]', 'Failed to push changes', async (place) => {
        checkBranchName(branch);
        // The fetch finishes before the push starts, as it is awaited for the argument. If the
        // push throws, no note about the commit is written.
        const hasPushed = await publishBranch(place, branch, await fetchPlace(place));
        // hasPushed comes after the spread, so it holds even when the note failed: a branch
        // without a pull request gives success false, yet still tells of the push.
        return { ...(await noteCommit(place, branch, commitMessage)), hasPushed };
      });
      return { success: true, results };
    },
  } satisfies Partial<Answers>;
}

/** Where nothing was to be published, nothing has failed. */
async function forgiveEmpty(
  result: PullRequestResult,
  { name, path: folder, remote = 'origin', baseBranch }: RepoTarget,
  branch: string,
): Promise<PullRequestResult> {
  // A check that fails itself counts as having commits, so the original failure is kept rather
  // than hidden behind a success.
  if (result.success || (await hasOwnCommits({ folder, remote, baseBranch }, branch).catch(() => true))) return result;
  return { repo: name, success: true, message: `No commits on ${branch} to publish` };
}

/** Acts on one repository after the other. One that fails does not keep the others from their turn. */
async function inEach(
  targets: readonly RepoTarget[],
  tag: string,
  failing: string,
  act: (place: Place) => Promise<Outcome>,
): Promise<readonly PullRequestResult[]> {
  const results: PullRequestResult[] = [];
  for (const target of targets) {
    // A throw from findPlace and one from act both end in the same catch. An Outcome from
    // findPlace skips act and becomes the result as it is.
    const outcome = await findPlace(target, tag)
      .then((place) => ('message' in place ? place : act(place)))
      .catch(failure(failing));
    console.log(`${tag} ${target.name}: ${outcome.message}`);
    results.push({ repo: target.name, ...outcome });
  }
  return results;
}

/** Finds the remote that a repository's branch goes to, or says that there is none. */
async function findPlace(target: RepoTarget, tag: string): Promise<Place | Outcome> {
  const { name, path, remote: wanted = 'origin', baseBranch } = target;
  if (!existsSync(path)) throw new Error(`Directory not found: ${path}`);
  refuseSharedName(target); // where nothing is to be published, the base may be checked out
  // Takes the push lines of git remote -v, such as "origin", a tab, the address and "(push)";
  // fetch lines don't match. Where a remote has several push addresses, the Map keeps the last.
  const listed = (await readGit(path, 'remote', '-v')).matchAll(/^(\S+)\t(.*) \(push\)$/gm);
  const addresses = new Map([...listed].map(([, remote = '', address = '']) => [remote, address]));
  // With "upstream" wanted and only "origin" there, origin is used. With only "fork" there, origin
  // is tried in vain, and the message below names "upstream" as missing and "fork" as available.
  const remote = addresses.has(wanted) ? wanted : 'origin';
  if (remote !== wanted) console.log(`${tag} Remote '${wanted}' not found, trying 'origin' as fallback`);
  const address = addresses.get(remote);
  if (!address) {
    const available = [...addresses.keys()].join(', ') || 'none';
    const message = `No '${wanted}' remote found (available: ${available}). Check your git remote configuration.`;
    const reason =
      addresses.size > 0
        ? `There is no remote "${wanted}", only: ${available}. The project's git settings can name another.`
        : 'The repository has no remote.';
    return { success: false, message, reason };
  }
  // Checks the name that is really used, after the fallback, before it reaches any git command
  // that takes a remote.
  checkRemoteName(remote);
  return { repo: name, folder: path, remote, address, baseBranch };
}

/**
 * Asks by the full ref name, so a tag or a remote's branch of the same name doesn't count.
 */
async function hasBranch({ folder }: Place, branch: string): Promise<boolean> {
  const ref = `refs/heads/${branch}`;
  return (await readRefs(folder, ref)).has(ref);
}

/**
 * An unknown service is refused before anything is pushed, unlike in an update, where the push
 * comes first. Errors at GitHub pass through to inEach, while those at Bitbucket get their own
 * wording here.
 */
async function create(place: Place, branch: string, taskTitle: string): Promise<Outcome> {
  switch (serviceAt(place.address)) {
    case 'bitbucket':
      return publishAtBitbucket(place, branch).catch(failure('Failed to push to Bitbucket'));
    case 'github':
      return createAtGitHub(place, branch, taskTitle);
    case undefined: {
      const message = 'Unsupported git hosting service (only GitHub and Bitbucket are supported)';
      return { success: false, message };
    }
  }
}

/**
 * The branch is pushed in every case; only what is told afterwards differs. The base branch gets
 * no page for a pull request, and an address from which no page can be made still counts as
 * success.
 */
async function publishAtBitbucket(place: Place, branch: string): Promise<Outcome> {
  const hasPushed = await publishBranch(place, branch, await fetchPlace(place));
  const isBase = branch === (await findBase(place));
  if (isBase) return { success: true, message: 'Branch pushed to Bitbucket', hasPushed, isBase };
  const prUrl = bitbucketPage(place.address, branch);
  if (prUrl) return { success: true, message: 'Branch pushed to Bitbucket', prUrl, hasPushed };
  return { success: true, message: 'Branch pushed to Bitbucket (create PR manually in Bitbucket UI)', hasPushed };
}

/**
 * Runs after the push, so a service without support for notes is still a success.
 */
async function noteCommit(place: Place, branch: string, commitMessage: string): Promise<Outcome> {
  switch (serviceAt(place.address)) {
    case 'bitbucket':
      return { success: true, message: 'Changes pushed to Bitbucket' };
    case 'github':
      // Caught here rather than in inEach, since a throw would lose the hasPushed that the caller
      // adds.
      return noteCommitAtGitHub(place, branch, commitMessage).catch(failure('Failed to update PR'));
    case undefined:
      return { success: true, message: 'Changes pushed (PR update only supported for GitHub)' };
  }
}
