/*
 * Runs the answers that list, commit, stash and discard changed files against git repositories on
 * disk, then checks what is left in the work tree, the index and the history. A fresh repository
 * and the answers bound to its settings are set before each test in two shared variables, which
 * the helpers also use. Many tests follow one path: arrange changes, take a snapshot of the whole
 * state, ask for something, and compare a second snapshot with the first. Others kill git at a
 * chosen step, leave a merge open or move a repository away, and check that work is kept and that
 * the answer tells what happened.
 */
import { chmodSync, existsSync, mkdirSync, renameSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { readFile, readdir, readlink } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { interruptGit } from '#testing/interruptGit.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { checkoutAnswers } from '../checkout/checkout.ts';
import { workTreeAnswers } from './workTree.ts';

let shop: TestRepository;
let ask: ReturnType<typeof workTreeAnswers>;
beforeEach(() => {
  // The answers log what they do; both spies only keep that quiet, and no test looks at what was
  // logged.
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository();
  ask = workTreeAnswers(shop.settings);
});

/** Committed files, by path. */
const COMMITTED = {
  '[id].js': 'a route',
  'i.js': 'what "[id].js" would match as a pattern',
  'ä b.txt': 'umlaut',
  'two\nlines': 'newline',
  '--force': 'dash',
  ':(top)a': 'magic',
  'staged again': 'first',
  deleted: 'deleted',
  'deleted and new': 'the old one',
  'old name': 'a text that is long enough to be known again under another name',
  'now a folder': 'file',
  'now a link/file': 'file',
  '.env': 'was committed by mistake',
  unchanged: 'unchanged',
};

/** Changes files in every way that git tells apart. */
function changeAll({ git, write, folder, home }: TestRepository) {
  for (const [path, text] of Object.entries(COMMITTED)) write(path, text);
  // A dot instead of the names, as '--force' would be read as an option and ':(top)a' as pathspec
  // magic.
  git('add', '.');
  git('commit', '--quiet', '--message', 'Add files');

  // These six differ from the index in the work tree only.
  for (const path of ['[id].js', 'i.js', 'ä b.txt', 'two\nlines', '--force', ':(top)a']) write(path, `${path} changed`);
  // Ends with three texts at one path: 'first' is committed, 'second' is in the index and 'third'
  // is on disk. A stash or a refused commit that forgets the index would lose the second.
  write('staged again', 'second');
  write('new and staged', 'new');
  write('only in the index', 'the only copy');
  git('add', 'staged again', 'new and staged', 'only in the index');
  write('staged again', 'third');
  // The text was staged before the file went, so the index now holds the only copy.
  rmSync(join(folder, 'only in the index'));
  rmSync(join(folder, 'deleted'));
  // Removes the file from the index and from disk; the write that follows makes an untracked file
  // at the same path, so one path has both a staged deletion and a new file.
  git('rm', '--quiet', 'deleted and new');
  write('deleted and new', 'the new one');
  git('mv', 'old name', 'new name');
  // A file has to go before a folder can take its name. This leaves a deletion at 'now a folder'
  // and a new file below it.
  rmSync(join(folder, 'now a folder'));
  write('now a folder/file', 'new');
  write('new folder/ä', 'new');
  // The folder lies outside of the repository. Whoever follows the link to it, instead of handling
  // the link itself, would touch the 'precious' file.
  mkdirSync(join(home, 'elsewhere'));
  writeFileSync(join(home, 'elsewhere/file'), 'precious');
  rmSync(join(folder, 'now a link'), { recursive: true });
  symlinkSync(join(home, 'elsewhere'), join(folder, 'now a link'));
  write('.git/info/exclude', '.env\nignored');
  // Drops '.env' from the index but not from disk. As the exclude file names it, git then reports
  // only the staged deletion and not the file that is still there.
  git('rm', '--quiet', '--cached', '.env');
  write('.env', 'the secret of today');
  write('ignored', 'ignored');
}

/** Everything at each path: what is on disk, what the index holds and how git sees it. */
async function read({ folder, git }: TestRepository): Promise<Record<string, readonly string[]>> {
  const state: Record<string, string[]> = {};
  // Facts gather in the order of the three sources below, so 'staged again' gets its text on disk,
  // then its index entry, then its status 'MM'.
  const add = (path: string, fact: string) => (state[path] ??= []).push(fact);
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    const path = join(entry.parentPath, entry.name);
    // Cuts off the folder and the slash after it, which gives the same relative paths that git
    // prints.
    const below = path.slice(folder.length + 1);
    // The slash matters: '.gitignore' is part of the snapshot, what lies in '.git/' is not.
    // Folders have no entry of their own, so an empty one goes unnoticed.
    if (below.startsWith('.git/') || entry.isDirectory()) continue;
    // A link is noted by its target, so that one replaced by a copy of what it points to would
    // show up as a difference.
    add(below, entry.isSymbolicLink() ? `-> ${await readlink(path)}` : await readFile(path, 'utf8'));
  }
  // With -z git doesn't quote names and ends each with a null character, which a name cannot
  // contain. Without it 'two\nlines' and 'ä b.txt' would come back escaped.
  for (const line of git('ls-files', '--stage', '-z').split('\0').filter(Boolean)) {
    const [entry, path] = line.split('\t');
    add(path!, entry!);
  }
  // Without renames each record has exactly one path: 'old name' is listed as deleted and 'new
  // name' as added. A rename would put its second path into a record of its own, which has no
  // status to cut off.
  for (const line of git('status', '--porcelain', '--no-renames', '--untracked-files=all', '-z').split('\0')) {
    // A record is two status letters, a space and the path: 'D  old name' becomes the fact 'D ' at
    // 'old name'.
    if (line) add(line.slice(3), line.slice(0, 2));
  }
  return state;
}

async function changedPaths(): Promise<readonly string[]> {
  // Asks the answer and not git, so tests see the list as the page gets it, with a rename under
  // its new name only.
  const answer = await ask['git-check-uncommitted-changes'](null);
  return answer.repos.flatMap(({ files }) => files.map(({ path }) => path));
}

test('all is stashed, whatever its state, and comes back as it was', async () => {
  changeAll(shop);
  const before = await read(shop);
  expect(await ask['git-stash-changes'](null)).toEqual({
    success: true,
    message: 'All changes stashed',
    repos: [{ name: 'shop', success: true, message: 'Changes stashed successfully', hasStashed: true }],
  });
  // Ignored files don't show up here; the snapshot compared at the end covers them too.
  expect(shop.git('status', '--porcelain')).toBe('');
  expect(shop.git('stash', 'list')).toMatch(/^stash@\{0\}: On main: Auto-stash \d{4}-\d\d-\d\dT[\d:.]+Z$/);
  expect(await ask['git-stash-changes'](null)).toMatchObject({ repos: [{ message: 'No changes to stash' }] });
  // Without --index git would bring back the work tree only, and 'staged again' would lose its
  // staged 'second'.
  shop.git('stash', 'pop', '--index');
  expect(await read(shop)).toEqual(before);
});

test('files outside of a sparse checkout are stashed like all others', async () => {
  for (const path of ['in/a', 'out/a', 'out/b']) shop.write(path, path);
  shop.git('add', '.');
  shop.git('commit', '--quiet', '--message', 'Add files');
  // Takes 'out/a' and 'out/b' off the disk while the index keeps them. The next line writes
  // 'out/a' again, but 'out/b' stays away and must not be taken for deleted.
  shop.git('sparse-checkout', 'set', 'in');
  for (const path of ['in/a', 'out/a', 'out/new']) shop.write(path, 'changed');
  const before = await read(shop);
  await ask['git-stash-files']('shop', ['out/a', 'out/new'], null);
  expect(await changedPaths()).toEqual(['in/a']);
  shop.git('stash', 'pop');
  expect(await read(shop)).toEqual(before);
});

describe('only the chosen files are touched', () => {
  /** Each half is chosen once; what can only go together is in one half. */
  const HALVES = [
    ['[id].js', 'two\nlines', ':(top)a', 'staged again', 'new name', 'now a folder', 'now a folder/file', '.env'],
    ['i.js', 'ä b.txt', '--force', 'only in the index', 'deleted and new', 'now a link', 'now a link/file', 'deleted'],
  ];
  // None of these eight is a path with a change: they lead out of the repository, name all of it,
  // look like a pattern, are unchanged or ignored, or reach a changed file by a detour through the
  // link.
  const CRAFTED = ['../elsewhere/file', '/etc/hostname', '.', '*', '', 'unchanged', 'ignored', 'now a link/../i.js'];

  // Two halves in three ways give six tests, each with its own repository.
  test.each(HALVES.flatMap((chosen) => (['stash', 'discard', 'commit'] as const).map((way) => ({ way, chosen }))))(
    '$way $chosen',
    async ({ way, chosen }) => {
      changeAll(shop);
      const before = await read(shop);
      // Has to be read before anything is done. 'new and staged' and 'new folder/ä' are in neither
      // half, so they are among the others in each run.
      const others = (await changedPaths()).filter((path) => !chosen.includes(path));
      if (way === 'stash') {
        const answer = await ask['git-stash-files']('shop', [...CRAFTED, ...chosen], null);
        // Sixteen paths go in and eight are counted: those without a change are dropped, and don't
        // make the request fail.
        expect(answer).toEqual({ success: true, message: 'Successfully stashed 8 file(s)', hasStashed: true });
      } else if (way === 'discard') {
        expect(await ask['git-discard-files']('shop', chosen, null)).toMatchObject({ success: true });
        // Asked for separately, since a single path that fails makes the whole answer a failure.
        // Here, unlike for a stash, each path without a change counts as failed.
        const refused = await ask['git-discard-files']('shop', CRAFTED, null);
        expect(refused).toMatchObject({ message: 'Processed 8 files: 0 succeeded, 8 failed' });
      } else {
        // A commit is told what to leave out, not what to take, so the chosen half is given by
        // naming the rest.
        const leftOut = others.map((path) => ({ repo: 'shop', path }));
        expect(await ask['git-commit-changes']('half', null, leftOut)).toEqual({
          success: true,
          results: [
            {
              repo: 'shop',
              success: true,
              message: 'Committed changes: "WIP: half"',
              commit: { branch: 'main', fileCount: expect.any(Number) },
              secrets: [],
            },
          ],
        });
      }

      const after = await read(shop);
      // The page knows a rename by its new name alone, but the snapshot lists both paths. Whoever
      // chose 'new name' has therefore changed 'old name' too.
      const isChosen = (path: string) => chosen.includes(path) || (path === 'old name' && chosen.includes('new name'));
      const unchosen = (state: typeof before) => Object.entries(state).filter(([path]) => !isChosen(path));
      // Compares text, index entry and status of the other paths, so a file that was merely
      // unstaged along the way would be found.
      expect(Object.fromEntries(unchosen(after))).toEqual(Object.fromEntries(unchosen(before)));
      // Nobody was shown what an ignored file says: it shows now.
      const left = way === 'discard' && chosen.includes('.env') ? ['.env'] : [];
      // Discarding undoes the staged removal of '.env' but keeps today's text on disk. It then
      // differs from the committed one and is listed again.
      expect((await changedPaths()).filter(isChosen)).toEqual(left);
      // The link and the deleted file below it are both in the second half; neither may be handled
      // by going through the link.
      expect(await readFile(join(shop.home, 'elsewhere/file'), 'utf8')).toBe('precious');
    },
  );
});

test('what nobody was asked about is committed without new secrets, but for those that somebody has staged', async () => {
  for (const path of ['.env', '.env.example', 'keys/site.pem', 'keys/public.pem', 'ä b.txt']) shop.write(path, path);
  // Staging this one counts as a decision, though its name ends like that of the key held back.
  // With '.env.example' and 'ä b.txt' it makes the three files of the commit.
  shop.git('add', 'keys/public.pem');
  shop.git('switch', '--quiet', '--create', 'task');
  const answer = (result: object) => ({ success: true, results: [expect.objectContaining(result)] });
  const secrets = ['.env', 'keys/site.pem'];
  const commit = { branch: 'task', fileCount: 3 };
  // Without the last two arguments nobody was asked, so new secrets are held back and named in the
  // answer.
  expect(await ask['git-commit-changes']('work', null)).toEqual(answer({ commit, secrets }));
  expect(shop.git('status', '--short', '-uall')).toBe('?? .env\n?? keys/site.pem');
  // Secrets that were held back are named even when there is nothing left to commit.
  expect(await ask['git-commit-changes']('work', null)).toEqual(answer({ message: 'No changes to commit', secrets }));

  // Who has chosen one may not have seen the other.
  const chosen = [{ repo: 'shop', path: '.env' }];
  // The empty list leaves nothing out, and the last one lets '.env' in. 'keys/site.pem' was not
  // chosen and stays out, although somebody was asked this time.
  await ask['git-commit-changes']('work', null, [], chosen);
  expect(shop.git('status', '--short', '-uall')).toBe('?? keys/site.pem');
});

test('on the way to another branch, all is stashed but new files with secrets', async () => {
  for (const path of ['.env', 'a.txt', 'README.md']) shop.write(path, 'new');
  expect(await ask['git-stash-changes'](null)).toMatchObject({ repos: [{ success: true, hasStashed: true }] });
  expect(shop.git('status', '--short')).toBe('?? .env');
  // '.env' is still there as a new file, but it alone is no reason for a second stash.
  expect(await ask['git-stash-changes'](null)).toMatchObject({ repos: [{ message: 'No changes to stash' }] });
  shop.git('stash', 'pop');
  expect([shop.read('.env'), shop.read('a.txt'), shop.read('README.md')]).toEqual(['new', 'new', 'new']);
});

test.each(['update-index', 'store', 'read-tree -m'])('a stash that is killed at %s loses nothing', async (step) => {
  changeAll(shop);
  const before = await read(shop);
  const restart = interruptGit(shop, step);
  expect(await ask['git-stash-changes'](null)).toMatchObject({ success: false, message: 'Some stashes failed' });
  restart();
  // At the two earlier steps the files must be as they were without any help. At this one they may
  // be half cleared away, but the stash is already stored, so clearing the rest and popping it has
  // to bring back everything.
  if (step === 'read-tree -m') {
    shop.git('reset', '--quiet', '--hard');
    // Without -x, ignored files survive this; the stash doesn't have to bring them back.
    shop.git('clean', '--quiet', '--force', '-d');
    shop.git('stash', 'pop', '--index');
  }
  expect(await read(shop)).toEqual(before);
});

test('a file that is written while it is stashed keeps what was written', async () => {
  shop.write('README.md', 'first');
  shop.write('new', 'first');
  // The command runs when git is called with --dry-run, which puts a write by somebody else in the
  // middle of the stash.
  interruptGit(shop, '--dry-run', 'echo second > README.md');
  expect(await ask['git-stash-changes'](null)).toMatchObject({ success: false });
  // The line break comes from echo and shows that the later text survived. The other file is back,
  // or never left, although the stash failed.
  expect([shop.read('README.md'), shop.read('new')]).toEqual(['second\n', 'first']);
});

/** Leaves a merge under way, with a conflict in README.md or without. */
function merge({ git, write }: TestRepository, hasConflict: boolean) {
  git('switch', '--quiet', '--create', 'theirs');
  write(hasConflict ? 'README.md' : 'theirs', 'theirs');
  git('add', '.');
  git('commit', '--quiet', '--message', 'Theirs');
  git('switch', '--quiet', 'main');
  // Both branches need a commit of their own. Otherwise git would just move main forward, and
  // --no-commit would leave no merge open.
  write('README.md', 'ours');
  git('commit', '--quiet', '--all', '--message', 'Ours');
  const start = () => git('merge', '--no-commit', 'theirs');
  // Git ends with an error on a conflict, which the helper throws; the merge stays under way all
  // the same.
  if (hasConflict) expect(start).toThrow();
  else start();
}

test.each<[cause: string, error: string, arrange: (repository: TestRepository) => void]>([
  [
    'a hook refuses',
    'Tests fail',
    ({ write, folder }) => {
      // The hook stages a file before it refuses. That must not remain in the index after the
      // failed commit.
      write('.git/hooks/pre-commit', '#!/bin/sh\ngit add fresh\necho Tests fail\nexit 1');
      // Git skips a hook that is not executable, and the commit would go through.
      chmodSync(join(folder, '.git/hooks/pre-commit'), 0o755);
    },
  ],
  [
    'git knows no author',
    'tell me who you are',
    ({ home }) => writeFileSync(join(home, '.gitconfig'), '[user]\nuseConfigOnly = true'),
  ],
  ['git is killed', 'was ended by SIGKILL', () => interruptGit(shop, 'commit')],
  ['no branch is checked out', 'No branch is checked out', ({ git }) => git('switch', '--quiet', '--detach')],
  ['a conflict is not settled', 'Conflicts are not settled yet: README.md', (repository) => merge(repository, true)],
  ['a merge would be torn', 'A merge is committed as a whole, with left', (repository) => merge(repository, false)],
])('a commit fails when %s, and leaves all as it was', async (_cause, error, arrange) => {
  // Comes before the files below are written, since arranging a merge adds and commits whatever it
  // finds.
  arrange(shop);
  for (const path of ['left', 'twice']) {
    // Both files are staged with one text and hold another, so a commit that fails halfway would
    // show in the index. One of them is left out of the commit, the other is not.
    shop.write(path, 'staged');
    shop.git('add', path);
    shop.write(path, 'changed again');
  }
  shop.write('fresh', 'new');
  const before = [await read(shop), shop.git('rev-parse', 'HEAD')];
  const { results } = await ask['git-commit-changes']('work', null, [{ repo: 'shop', path: 'left' }]);
  expect(results).toMatchObject([{ success: false, message: expect.stringContaining(`Git commit error: `) }]);
  // The message has a prefix, while the error is the bare reason, which is what differs between
  // the cases.
  expect(results[0]!.error).toContain(error);
  expect([await read(shop), shop.git('rev-parse', 'HEAD')]).toEqual(before);
});

test('a commit that was made before git was killed is not taken for a failed one', async () => {
  shop.write('README.md', 'changed');
  // Runs the real command with the same arguments and only then kills itself, so the commit exists
  // but its caller sees a killed process.
  interruptGit(shop, 'commit', 'git "$@"; kill -9 $$');
  expect(await ask['git-commit-changes']('work', null)).toMatchObject({ results: [{ success: false }] });
  // Nothing follows the branch line, so the index fits the new commit. Had the old index been put
  // back, README.md would be listed as changed.
  expect(shop.git('status', '--short', '--branch')).toBe('## main...origin/main [ahead 1]');
});

test('a merge can be settled and committed, but not stashed', async () => {
  merge(shop, true);
  shop.write('mine', 'mine');
  const stash = async () => (await ask['git-stash-changes'](null)) as { repos: readonly { message: string }[] };
  expect((await stash()).repos[0]!.message).toContain('Conflicts are not settled yet: README.md');
  // Discarding a file in conflict settles it with the text of the current branch. The merge itself
  // stays open, so the reason for refusing a stash changes but the refusal remains.
  expect(await ask['git-discard-files']('shop', ['README.md'], null)).toMatchObject({ success: true });
  expect((await stash()).repos[0]!.message).toContain('A merge or a rebase is under way');
  expect(await ask['git-commit-changes']('both', null)).toMatchObject({ results: [{ success: true }] });
  // The hashes of both parents: the commit has closed the merge and is not an ordinary one.
  expect(shop.git('log', '-1', '--format=%P').split(' ')).toHaveLength(2);
  expect([shop.read('README.md'), shop.git('ls-files')]).toEqual(['ours', 'README.md\nmine']);
});

test('what stands in the way of a restored file is kept', async () => {
  changeAll(shop);
  // Hides the link from git's status, so it is not among the changes when the deleted file below
  // it is to be restored.
  shop.write('.git/info/exclude', '.env\nignored\nnow a link');
  shop.write('now a folder/.gitignore', '*'); // which git would not mind to overwrite
  const before = await read(shop);
  // Restoring the first needs a folder where the link is; restoring the second needs a file where
  // a folder is. Either would destroy something that was not chosen.
  for (const path of ['now a link/file', 'now a folder']) {
    expect(await ask['git-discard-files']('shop', [path], null)).toMatchObject({ success: false });
    expect(await ask['git-stash-files']('shop', [path], null)).toMatchObject({ success: false });
  }
  expect(await read(shop)).toEqual(before);
});

test('a file that took the place of another is not stashed without it', async () => {
  rmSync(join(shop.folder, 'README.md'));
  shop.write('README.md/new', 'new');
  shop.git('add', '.');
  const before = await read(shop);
  // Without the deletion of README.md, the stash would need a tree with a file and a folder of the
  // same name, which git cannot store.
  expect(await ask['git-stash-files']('shop', ['README.md/new'], null)).toMatchObject({ success: false });
  expect(await read(shop)).toEqual(before);
});

test('other repositories within this one keep their changes', async () => {
  const lib = testRepository('lib', shop);
  shop.settings.set('git.globalRepos', ['shop']);
  shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
  shop.git('commit', '--quiet', '--message', 'Add lib');
  // Makes git commands go into submodules, where a reset or checkout of the outer repository could
  // overwrite the changes of 'lib'.
  shop.git('config', 'submodule.recurse', 'true');
  shop.write('lib/README.md', 'changed');
  shop.write('nested/file', 'nested');
  shop.git('init', '--quiet', 'nested');
  shop.write('mine', 'mine');

  // A submodule with changes is listed, a nested repository that was never added is not.
  expect(await changedPaths()).toEqual(['lib', 'mine']);
  const message = expect.stringContaining('repository');
  expect(await ask['git-discard-files']('shop', ['lib'], null)).toMatchObject({
    results: [{ success: false, message }],
  });
  // The first round puts 'mine' away and fails because of 'lib', so it reports both. In the second
  // only 'lib' is left and nothing is stashed.
  for (const hasStashed of [true, false]) {
    const answer = await ask['git-stash-changes'](null);
    expect(answer).toMatchObject({ repos: [{ success: false, message, hasStashed }] });
  }
  expect(await changedPaths()).toEqual(['lib']);
  expect(await ask['git-commit-changes']('lib', null)).toMatchObject({ results: [{ success: false, message }] });
  expect([shop.read('lib/README.md'), shop.read('nested/file')]).toEqual(['changed', 'nested']);
});

test('before the first commit, files can be committed or discarded, but not stashed', async () => {
  // Removes the branch's only reference but keeps the index and the files, so README.md becomes a
  // staged new file.
  shop.git('update-ref', '-d', 'HEAD');
  shop.write('new', 'new');
  expect(await ask['git-stash-changes'](null)).toMatchObject({
    repos: [{ message: expect.stringContaining('no commit') }],
  });
  expect(await ask['git-discard-files']('shop', ['README.md'], null)).toMatchObject({ success: true });
  // There is no committed version to go back to, so discarding means deleting.
  expect(existsSync(join(shop.folder, 'README.md'))).toBe(false);
  expect(await ask['git-commit-changes']('first', null)).toMatchObject({ results: [{ success: true }] });
  expect(shop.git('log', '--format=%s', '--name-only')).toBe('WIP: first\n\nnew');
});

test("what the program writes for agents is in nobody's way", async () => {
  const { git, write } = shop;
  write('.mcp.json', 'theirs');
  write('web/.claude/settings.json', 'theirs');
  git('add', '.');
  git('commit', '--quiet', '--message', 'Share servers');
  git('switch', '--quiet', '--create', 'other');
  write('.mcp.json', 'other');
  git('commit', '--quiet', '--all', '--message', 'Other servers');
  git('switch', '--quiet', 'main');
  write('.mcp.json', 'ours');
  write('web/.claude/settings.json', 'ours');
  // Both files are tracked and differ from their committed text, yet the page is not told of them.
  expect(await changedPaths()).toEqual([]);

  git('add', '.mcp.json');
  write('mine', 'mine');
  expect(await ask['git-commit-changes']('work', null)).toMatchObject({ results: [{ success: true }] });
  // Although '.mcp.json' was staged, the commit leaves it out, and the status below shows it still
  // staged.
  expect(git('show', '--format=', '--name-only')).toBe('mine');
  expect([git('status', '--porcelain'), shop.read('.mcp.json')]).toEqual([
    'M  .mcp.json\n M web/.claude/settings.json',
    'ours',
  ]);

  const checkout = checkoutAnswers(shop.settings);
  const done = { results: [{ success: true }] };
  // Points at the same commit as main, so switching to it doesn't touch '.mcp.json' and 'ours' can
  // stay. 'other' has its own version, for which 'ours' must give way into a stash.
  git('branch', 'same');
  expect(await checkout['git-checkout-branch']('same', null)).toMatchObject(done);
  expect(shop.read('.mcp.json')).toBe('ours');
  expect(await checkout['git-checkout-branch']('other', null)).toMatchObject(done);
  expect([shop.read('.mcp.json'), git('stash', 'show', '--patch')]).toEqual([
    'other',
    expect.stringContaining('+ours'),
  ]);
  write('.mcp.json', 'ours again');
  expect(await checkout['git-force-checkout']('same', null)).toMatchObject(done);
  // 'theirs' is the committed text of this branch. The second stash shows that even a forced
  // checkout puts 'ours again' away first.
  expect([shop.read('.mcp.json'), git('stash', 'list').split('\n').length]).toEqual(['theirs', 2]);
});

test('requests for one repository wait for each other, by whatever name or path', async () => {
  const link = join(shop.home, 'link');
  symlinkSync(shop.folder, link);
  const repos = [
    { name: 'shop', path: 'shop' },
    { name: 'again', path: '~/link' },
  ];
  shop.settings.set('git.projectConfigs', { 5: { repos } });
  for (const path of ['a', 'b', 'c', 'd']) shop.write(path, path);
  // All five start at once, and the results below hold only if they run one by one in this order:
  // two stashes and a discard leave just 'd' to commit, and the last finds nothing.
  const answers = await Promise.all([
    ask['git-stash-files']('shop', ['a'], '5'),
    ask['git-stash-files']('again', ['b'], '5'),
    ask['git-discard-files']('again', ['c'], '5'),
    ask['git-commit-changes']('all', '5'),
    ask['git-stash-changes']('5'),
  ]);
  // The commit visits both names of the project. The first takes 'd'; the second is the same
  // folder and has nothing left.
  expect(answers).toMatchObject([
    { success: true },
    { success: true },
    { success: true },
    { results: [{ message: 'Committed changes: "WIP: all"' }, { message: 'No changes to commit' }] },
    { success: true },
  ]);
  expect(shop.git('stash', 'list').split('\n')).toHaveLength(2);
  expect(shop.git('ls-files')).toBe('README.md\nd');
});

test('a repository that is not there, or none, is told apart', async () => {
  const [gone, detached] = [testRepository('gone', shop), testRepository('detached', shop)];
  renameSync(gone.folder, `${gone.folder}-moved`);
  detached.git('branch', 'Task');
  detached.git('switch', '--quiet', '--detach');
  shop.git('remote', 'add', 'fork', shop.remote);
  // A folder within a repository is none itself: its changes would be those of everything around it.
  shop.write('folder/new', 'new');
  // Four kinds in a fixed order: one that works, one whose folder is gone, one without a branch,
  // and a plain folder within a repository.
  shop.settings.set('git.globalRepos', ['shop', 'gone', 'detached', 'shop/folder']);

  expect(await ask['git-get-current-branches'](null)).toEqual({
    success: true,
    branches: { shop: 'main', gone: 'error', detached: 'unknown', 'shop/folder': 'error' },
  });
  // Gathered from the repositories that can be read: 'Task' comes from one, 'fork' from another,
  // and 'main' is listed once though both have it.
  expect(await ask['git-get-available-branches-remotes']('')).toEqual({
    success: true,
    branches: ['Task', 'main'],
    remotes: ['fork', 'origin'],
  });
  const { repos, unread } = await ask['git-check-uncommitted-changes'](null);
  expect(repos).toEqual([
    { name: 'shop', path: shop.folder, hasChanges: true, fileCount: 1, files: [{ path: 'folder/new', status: '?' }] },
    { name: 'detached', path: detached.folder, hasChanges: false, fileCount: 0, files: [] },
  ]);
  const noRepository = { name: 'shop/folder', message: expect.stringContaining('shop/folder is no repository') };
  expect(unread).toEqual([noRepository]); // nobody chose the one that is gone
  // Now a project names the missing repository itself, so it is reported instead of passed over.
  shop.settings.set('git.projectConfigs', { 7: { repos: [{ name: 'gone', path: 'gone' }] } });
  expect(await ask['git-check-uncommitted-changes']('7')).toEqual({
    success: true,
    repos: [],
    unread: [{ name: 'gone', message: `Directory not found: ${gone.folder}` }],
  });
  // One result for each repository, in the order of the settings; a failure in the middle doesn't
  // stop those after it.
  expect(await ask['git-commit-changes']('work', null)).toMatchObject({
    results: [
      { success: true },
      { message: `Repository directory does not exist: ${gone.folder}`, error: `Directory not found: ${gone.folder}` },
      { message: 'No changes to commit' },
      { success: false, error: expect.stringContaining('shop/folder is no repository') },
    ],
  });
  expect(await ask['git-stash-files']('gone', ['a'], null)).toEqual({
    success: false,
    message: `Repository directory does not exist: ${gone.folder}`,
  });
  // The name is unknown to the project, which is a different answer from a known one whose folder
  // is missing.
  expect(await ask['git-discard-files']('nobody', [], '7')).toEqual({
    success: false,
    message: "Repository 'nobody' not found in configured repositories for project 7",
  });
  expect(await ask['git-discard-files']('shop', [], null)).toEqual({
    success: true,
    message: 'Successfully discarded 0 file(s)',
    results: [],
  });
});
