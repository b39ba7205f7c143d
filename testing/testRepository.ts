import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, realpathSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { onTestFinished, vi } from 'vitest';
import { openSettings, type Settings } from '#desktop/host/settings.ts';

export interface TestRepository {
  readonly name: string;
  readonly folder: string;
  /** The bare repository that "origin" names. */
  readonly remote: string;
  /** The home folder. It holds git's settings, `.gitconfig`, and all else that the test makes. */
  readonly home: string;
  /** The program's settings. Without a project, every repository of the test is acted on. */
  readonly settings: Settings;
  /** Runs git here and returns what it printed, without the last line's end. */
  git(...args: readonly string[]): string;
  write(path: string, text: string): void;
  read(path: string): string;
  /** Commits one file, whose text is its path if nothing else is given. */
  commit(path: string, text?: string): void;
  /** Makes somebody else's commit on a branch: only the remote has it. */
  commitThere(path: string, branch: string): void;
}

/**
 * A real repository for the running test, gone after it: a first commit with `README.md` on the default branch, known to a
 * remote. Nobody's own git settings matter. Another one `beside` it shares its home folder and settings.
 */
export function testRepository(name = 'shop', beside?: TestRepository, defaultBranch = 'main'): TestRepository {
  const home = beside?.home ?? makeHome();
  const settings = beside?.settings ?? openSettings(join(home, 'settings'));
  const folder = join(home, 'projects', name);
  const remote = join(home, 'remotes', `${name}.git`);
  settings.set('git.baseDir', join(home, 'projects'));
  settings.set('git.globalRepos', [...(settings.get('git.globalRepos') ?? []), name]);

  const git = (...args: readonly string[]) =>
    execFileSync('git', args, { cwd: folder, encoding: 'utf8', stdio: ['ignore', 'pipe', 'pipe'] }).replace(/\n$/, '');
  const write = (path: string, text: string) => {
    mkdirSync(dirname(join(folder, path)), { recursive: true });
    writeFileSync(join(folder, path), text);
  };
  const commit = (path: string, text = path) => {
    write(path, text);
    git('add', '--force', path);
    git('commit', '--quiet', '--message', path);
  };
  write('README.md', `# ${name}\n`);
  git('init', '--quiet', '--initial-branch', defaultBranch, '--bare', remote);
  git('init', '--quiet', '--initial-branch', defaultBranch);
  git('remote', 'add', 'origin', remote);
  git('add', '.');
  git('commit', '--quiet', '--message', 'Begin');
  git('push', '--quiet', '--set-upstream', 'origin', defaultBranch);
  git('remote', 'set-head', 'origin', defaultBranch);
  return {
    name,
    folder,
    remote,
    home,
    settings,
    git,
    write,
    read: (path) => readFileSync(join(folder, path), 'utf8'),
    commit,
    commitThere(path, branch) {
      commit(path);
      git('push', '--quiet', 'origin', `HEAD:refs/heads/${branch}`);
      git('reset', '--quiet', '--hard', 'HEAD~');
      git('update-ref', '-d', `refs/remotes/origin/${branch}`);
    },
  };
}

const GIT_SETTINGS = `
[user]
  name = Ada
  email = ada@demo.test
[init]
  defaultBranch = main
[protocol "file"]
  allow = always
`;

function makeHome(): string {
  const home = realpathSync(mkdtempSync(join(tmpdir(), 'repositories-')));
  writeFileSync(join(home, '.gitconfig'), GIT_SETTINGS);
  // A test that runs in a git hook is told of that repository, too.
  for (const key of Object.keys(process.env).filter((key) => key.startsWith('GIT_'))) vi.stubEnv(key, undefined);
  vi.stubEnv('HOME', home);
  vi.stubEnv('SHELL', undefined); // it would name the search path of whoever runs the test
  vi.stubEnv('XDG_CONFIG_HOME', undefined);
  vi.stubEnv('GIT_CONFIG_NOSYSTEM', '1');
  onTestFinished(() => {
    vi.unstubAllEnvs();
    rmSync(home, { recursive: true, force: true, maxRetries: 3 });
  });
  return home;
}
