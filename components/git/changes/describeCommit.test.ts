/*
 * Pins the sentences that `describeCommit` builds from the results of several repositories:
 * grouping by branch, singular and plural, and the files left out. Secrets carry their
 * repository's name once there is more than one result.
 */
import { expect, test } from 'vitest';
import type { CommitResult } from '#core/desktop/git.ts';
import { describeCommit } from './describeCommit.ts';

/**
 * A count of 0 gives a result without a commit, as for a repository where nothing was committed,
 * though it may still list secrets.
 */
const result = (repo: string, fileCount: number, branch = 'main', ...secrets: string[]): CommitResult => ({
  repo,
  success: true,
  message: '',
  commit: fileCount > 0 ? { branch, fileCount } : undefined,
  secrets,
});

// The expected text comes first, so that it names each case.
test.each<[string | undefined, readonly CommitResult[]]>([
  [undefined, []],
  [undefined, [result('site', 0), { repo: 'api', success: false, message: 'Tests fail' }]],
  ['Committed 1 file to main in site.', [result('site', 1), result('api', 0)]],
  ['Committed 3 files to main in site. Left out: .env.', [result('site', 3, 'main', '.env')]],
  [
    'Committed 5 files to trail-finder in site and api.',
    [result('site', 3, 'trail-finder'), result('api', 2, 'trail-finder')],
  ],
  [
    'Committed 3 files to trunk in site and 1 file to develop in api. Left out: site/.env, api/.env.',
    [result('site', 3, 'trunk', '.env'), result('api', 1, 'develop', '.env')],
  ],
  ['Left out: a.pem, b.pem, c.pem and 2 more.', [result('site', 0, '', 'a.pem', 'b.pem', 'c.pem', 'd.pem', 'e.pem')]],
])('%s', (text, results) => expect(describeCommit(results)).toBe(text));
