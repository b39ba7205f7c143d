import { homedir } from 'node:os';
import { isAbsolute, join, sep } from 'node:path';
import type { ProjectGitConfig } from '#core/desktop/git.ts';
import { repositoryName } from '#core/desktop/repositoryName.ts';
import type { Settings } from '../settings.ts';
import { realFolder } from './realFolder.ts';

/** A repository that a request acts on. */
export interface RepoTarget {
  readonly name: string;
  /** Its folder. */
  readonly path: string;
  readonly baseBranch?: string;
  readonly remote?: string;
  /** Another folder of the project has the same name. */
  readonly isNameShared?: boolean;
}

const GLOBAL_REPOS = [
  'tallowmere-api',
  'tallowmere-react',
  'tallowmere-mobileapp',
  'tallowmere-browser-extension',
  'tlmr-desktop',
];

/** The folder below which repositories are sought. */
export function getGitBaseDir(settings: Settings): string {
  return inHome(settings.get('git.baseDir') || baseDirAround(process.cwd()));
}

/** The folder that our own repositories lie in, when the program was started in one of them. */
function baseDirAround(folder: string): string {
  if (folder.includes('tlmr-desktop')) return join(folder, '..');
  const segments = folder.split(sep);
  const at = segments.indexOf('tallowmere');
  return at < 0 ? __GIT_BASE_DIR__ : segments.slice(0, at + 1).join(sep);
}

/** "~/" is the home folder. */
function inHome(path: string): string {
  return path.startsWith('~/') ? join(homedir(), path.slice(2)) : path;
}

/** The folder of a project's repository. */
export function resolveRepoPath(settings: Settings, path: string): string {
  const whole = inHome(path);
  return isAbsolute(whole) ? whole : join(getGitBaseDir(settings), path);
}

/** As it was stored, but for the names: the page finds by them which answer is about which repository. */
export function getProjectGitConfig(settings: Settings, projectId: string): ProjectGitConfig | null {
  const configs = settings.get('git.projectConfigs') || {};
  if (!Object.hasOwn(configs, projectId)) return null;
  const { repos, ...config } = configs[projectId]!;
  return { ...config, repos: (repos ?? []).map((entry) => ({ ...entry, name: repositoryName(entry) })) };
}

export function getGlobalRepos(settings: Settings): readonly string[] {
  return settings.get('git.globalRepos') || GLOBAL_REPOS;
}

export function getDefaultRemote(settings: Settings): string {
  return settings.get('git.defaultRemote') || 'origin';
}

/** Those that somebody chose for a project. */
export function ownRepositoriesOf(settings: Settings, projectId: string | null | undefined): readonly RepoTarget[] {
  const entries = (projectId && getProjectGitConfig(settings, projectId)?.repos) || [];
  const targets = entries.map(({ name, path, baseBranch, remote }) => ({
    name,
    path: resolveRepoPath(settings, path),
    baseBranch: baseBranch || undefined,
    remote: remote || undefined,
  }));
  return targets.map((target) => {
    const others = targets.filter((other) => other !== target && other.name === target.name);
    const isNameShared = others.some(({ path }) => realFolder(path) !== realFolder(target.path));
    return isNameShared ? { ...target, isNameShared } : target;
  });
}

/** The repositories of a project; those of a project without any, or of none, are the same for all. */
export function repositoriesOf(settings: Settings, projectId: string | null | undefined): readonly RepoTarget[] {
  const own = ownRepositoriesOf(settings, projectId);
  if (own.length > 0) return own;
  return getGlobalRepos(settings).map((name) => ({ name, path: join(getGitBaseDir(settings), name) }));
}

/** To be called before anything is changed in a repository: under a name that two have, people may mean the other one. */
export function refuseSharedName({ name, isNameShared }: RepoTarget): void {
  if (!isNameShared) return;
  throw new Error(
    `Nothing is changed here, because two repositories of the project are called "${name}". Give each its own name in the settings, under "Git Integration".`,
  );
}
