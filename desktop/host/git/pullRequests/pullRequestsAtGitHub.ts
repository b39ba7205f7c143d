/*
 * Opens, finds, comments on and links pull requests by running gh in the repository's folder.
 * Creation goes from checks of gh itself, through a fetch and the reasons not to publish, to the
 * push and only then to the pull request. The result of that one fetch is carried along to the
 * check for an empty branch and to the push. Lookups that merely save work may fail without
 * stopping creation, whereas a failed push ends it.
 */
import { gh } from '../git.ts';
import { commitAt } from '../refs/commitAt.ts';
import { containsCommit } from '../refs/containsCommit.ts';
import { readRemote } from '../refs/readRemote.ts';
import { findBase } from './findBase.ts';
import { findChosenBase } from './findChosenBase.ts';
import { failure, type Outcome } from './outcome.ts';
import { isWithoutConnection } from './plainReason.ts';
import { fetchPlace, publishBranch, removeEmptyBranch, type Place } from './pullRequestBranch.ts';
import { describePullRequest, withRelated } from './pullRequestDescription.ts';

/**
 * Publishes a branch and finds or opens its pull request, unless that is merged with all that is here. One without commits
 * of its own is left instead.
 */
export async function createAtGitHub(place: Place, branch: string, title: string): Promise<Outcome> {
  const { repo, folder, remote } = place;
  if (!(await succeeds(gh(folder, '--version')))) {
    const message = 'GitHub CLI (gh) not installed. Install with: brew install gh';
    const reason = 'GitHub CLI (gh) not installed. Get it from cli.github.com, then sign in with: gh auth login';
    return { success: false, message, error: 'gh command not found', reason };
  }
  if (!(await succeeds(gh(folder, 'auth', 'status')))) {
    // Without a connection, gh takes its account for refused.
    const unread = await readRemote(folder, remote).catch((error: Error) => error);
    if (unread instanceof Error && isWithoutConnection(unread.message)) throw unread;
    const message = 'GitHub CLI not authenticated. Run: gh auth login';
    return { success: false, message, error: 'gh not authenticated' };
  }

  const isFetched = await fetchPlace(place);
  const base = await findBase(place);
  // Settled before the check for an empty branch, so the base itself is never handed to
  // removeEmptyBranch.
  if (branch === base) {
    const message = `${branch} is the base branch, and has no pull request`;
    return { success: true, message, hasPushed: await publishBranch(place, branch, isFetched), isBase: true };
  }
  try {
    // Skipped when the fetch failed. A message means that the branch was dealt with and nothing is
    // left to publish; otherwise creation goes on, as it does when the check throws.
    const message = isFetched && (await removeEmptyBranch(place, branch, base));
    if (message) return { success: true, message };
  } catch (error) {
    console.log(`[PR Creation] Failed to check commits for ${repo}:`, error);
  }
  // Where the list cannot be had, GitHub itself refuses a second pull request.
  const existing = await findPullRequest(folder, branch, 'url').catch(() => undefined);
  // An open pull request comes first: with one, the branch is pushed even if an earlier one was
  // merged. A failed lookup counts as not merged.
  if (!existing && (await isMerged(folder, branch).catch(() => false))) {
    return { success: true, message: `The pull request of ${branch} is merged` };
  }
  // The push must come before gh pr create, which with --head doesn't push the branch itself.
  const hasPushed = await publishBranch(place, branch, isFetched);
  if (existing) return { success: true, message: 'PR already exists', prUrl: existing.url, hasPushed };
  const body = describePullRequest(title);
  const chosenBase = await findChosenBase(place);
  // Without a chosen base the option is left out, and gh picks the base.
  const onto = chosenBase ? ['--base', chosenBase] : [];
  try {
    const prUrl = await gh(folder, 'pr', 'create', '--title', title, '--body', body, '--head', branch, ...onto);
    return { success: true, message: 'Pull request created', prUrl: prUrl.trim(), hasPushed, hasOpened: true };
  } catch (error) {
    // The branch is already pushed by now, so the failure still carries hasPushed.
    return { ...failure('Failed to create PR')(error), hasPushed };
  }
}

/** Notes the commit that was just pushed on the branch's pull request. */
export async function noteCommitAtGitHub({ folder }: Place, branch: string, commitMessage: string): Promise<Outcome> {
  // The number is asked for as well, since the comment below is addressed by it.
  const existing = await findPullRequest(folder, branch, 'url,number');
  if (!existing) return { success: false, message: 'No PR found for this branch' };
  await gh(folder, 'pr', 'comment', String(existing.number), '--body', `✅ New commit pushed: ${commitMessage}`);
  return { success: true, message: 'PR updated with new commit', prUrl: existing.url };
}

/** Names in each pull request those of the other repositories. */
export async function linkPullRequests(pullRequests: readonly (Place & { readonly url: string })[]): Promise<void> {
  for (const pullRequest of pullRequests) {
    const { repo, folder, url } = pullRequest;
    // The try is inside the loop, so a pull request that can't be read or edited doesn't keep the
    // others from their links.
    try {
      // The present text is read first because --body replaces all of it. Of three pull requests
      // A, B and C, the text of A is given B and C.
      const { body } = JSON.parse(await gh(folder, 'pr', 'view', url, '--json', 'body')) as { body: string };
      const linked = withRelated(
        body,
        pullRequests.filter((other) => other !== pullRequest),
      );
      if (linked === body) continue;
      await gh(folder, 'pr', 'edit', url, '--body', linked);
      console.log(`[PR Creation] Updated ${repo} PR with cross-repo links`);
    } catch (error) {
      console.log(`[PR Creation] Failed to update PR ${repo} with cross-repo links:`, error);
    }
  }
}

async function findPullRequest(
  folder: string,
  branch: string,
  fields: 'url' | 'url,number',
): Promise<{ readonly url: string; readonly number?: number } | undefined> {
  // gh lists only open pull requests unless told otherwise, so merged and closed ones aren't found
  // here. An empty list gives undefined.
  const list = JSON.parse(await gh(folder, 'pr', 'list', '--head', branch, '--json', fields));
  return (list as readonly { url: string; number?: number }[])[0];
}

/** Whether a merged pull request had all that a branch has here: pushed again, it would be reviewed and merged again. */
async function isMerged(folder: string, branch: string): Promise<boolean> {
  const local = await commitAt(folder, `refs/heads/${branch}`);
  const merged = await gh(folder, 'pr', 'list', '--head', branch, '--state', 'merged', '--json', 'headRefOid');
  for (const { headRefOid } of JSON.parse(merged) as readonly { headRefOid: string }[]) {
    // Counts the local commits that the merged head lacks. If the branch stands at that head the
    // count is 0 and it is merged; with two newer commits it is 2, and the branch is published
    // again. A merged head that isn't in this clone makes the count fail, and the next one is
    // tried.
    if (local && (await containsCommit(folder, headRefOid, local).catch(() => false))) return true;
  }
  return false;
}

/**
 * Drops both the output and the error, so the promise it gives doesn't reject and callers need no
 * catch.
 */
function succeeds(run: Promise<unknown>): Promise<boolean> {
  return run.then(
    () => true,
    () => false,
  );
}
