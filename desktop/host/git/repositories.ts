import { homedir } from 'node:os';
import { isAbsolute, join, sep } from 'node:path';
import type { ProjectGitConfig, RepositoryEntry } from '#core/desktop/git.ts';
import type { Settings } from '../settings.ts';

/** A repository that a request acts on. */
export interface RepoTarget {
  readonly name: string;
  /** Its folder. */
  readonly path: string;
  readonly baseBranch?: string;
  readonly remote?: string;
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

export function getProjectGitConfig(settings: Settings, projectId: string): ProjectGitConfig | null {
  const configs = settings.get('git.projectConfigs') || {};
  return Object.hasOwn(configs, projectId) ? configs[projectId]! : null;
}

export function getGlobalRepos(settings: Settings): readonly string[] {
  return settings.get('git.globalRepos') || GLOBAL_REPOS;
}

export function getDefaultRemote(settings: Settings): string {
  return settings.get('git.defaultRemote') || 'origin';
}

/** Those that somebody chose for a project. */
export function ownRepositoriesOf(
  settings: Settings,
  projectId: string | null | undefined,
): readonly RepositoryEntry[] {
  return (projectId && getProjectGitConfig(settings, projectId)?.repos) || [];
}

/** The repositories of a project; those of a project without any, or of none, are the same for all. */
export function repositoriesOf(settings: Settings, projectId: string | null | undefined): readonly RepoTarget[] {
  const entries = ownRepositoriesOf(settings, projectId);
  if (entries.length > 0) {
    return entries.map(({ name, path, baseBranch, remote }) => ({
      name,
      path: resolveRepoPath(settings, path),
      baseBranch: baseBranch || undefined,
      remote: remote || undefined,
    }));
  }
  return getGlobalRepos(settings).map((name) => ({ name, path: join(getGitBaseDir(settings), name) }));
}
