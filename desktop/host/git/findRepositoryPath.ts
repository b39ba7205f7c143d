import { join } from 'node:path';
import type { Settings } from '../settings.ts';
import { getGitBaseDir, getGlobalRepos, ownRepositoriesOf, refuseSharedName } from './repositories.ts';

/**
 * The folder of a repository that is to be changed, by its name: a project's own one comes first, then that of any other
 * project. Fails where the project has two of that name.
 */
export function findRepositoryPath(settings: Settings, name: string, projectId?: string | null): string | null {
  console.log(`[FIND-REPO] Looking for "${name}" in project ${projectId || 'global'}`);
  const projectIds = Object.keys(settings.get('git.projectConfigs') || {});
  for (const id of [...(projectId ? [projectId] : []), ...projectIds]) {
    const repository = ownRepositoriesOf(settings, id).find((repository) => repository.name === name);
    if (!repository) continue;
    console.log(`[FIND-REPO] Found in project ${id}'s config`);
    refuseSharedName(repository);
    return repository.path;
  }
  const isGlobal = getGlobalRepos(settings).includes(name);
  console.log(`[FIND-REPO] ${isGlobal ? 'Found in the global config' : 'Not found in any configuration'}`);
  return isGlobal ? join(getGitBaseDir(settings), name) : null;
}
