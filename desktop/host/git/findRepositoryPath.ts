import { join } from 'node:path';
import type { Settings } from '../settings.ts';
import { getGitBaseDir, getGlobalRepos, getProjectGitConfig, resolveRepoPath } from './repositories.ts';

/** The folder of a repository, by its name: a project's own one comes first, then that of any other project. */
export function findRepositoryPath(settings: Settings, name: string, projectId?: string | null): string | null {
  console.log(`[FIND-REPO] Looking for "${name}" in project ${projectId || 'global'}`);
  const projectIds = Object.keys(settings.get('git.projectConfigs') || {});
  for (const id of [...(projectId ? [projectId] : []), ...projectIds]) {
    const entry = getProjectGitConfig(settings, id)?.repos?.find((entry) => entry.name === name);
    if (!entry) continue;
    console.log(`[FIND-REPO] Found in project ${id}'s config`);
    return resolveRepoPath(settings, entry.path);
  }
  const isGlobal = getGlobalRepos(settings).includes(name);
  console.log(`[FIND-REPO] ${isGlobal ? 'Found in the global config' : 'Not found in any configuration'}`);
  return isGlobal ? join(getGitBaseDir(settings), name) : null;
}
