import { useState, useSyncExternalStore } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { ProjectGitConfig, RepositoryEntry } from '#core/desktop/git.ts';
import { repositoryName } from '#core/desktop/repositoryName.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { readFromDesktop } from '../readFromDesktop.ts';
import { saveInDesktop } from './saveInDesktop.ts';
import { useMissingRepositories } from './useMissingRepositories.ts';

/** Of all the project's repositories. */
interface Known {
  readonly branches: readonly string[];
  readonly remotes: readonly string[];
}

interface Stored extends Known {
  readonly config: ProjectGitConfig;
}

const NOTHING: Known = { branches: [], remotes: [] };
const NO_REPOSITORIES: ProjectGitConfig = { repos: [] };
const EMPTY: Stored = { ...NOTHING, config: NO_REPOSITORIES };
const COMPLAINT = 'Failed to load project config:';

/**
 * The repositories of one project on this machine. What was changed stays until it is saved, also when another project
 * is looked at meanwhile. `suggests` has the branches and remotes looked up that the repositories know.
 */
export function useProjectGitConfig(projectId: string, suggests: boolean) {
  const {
    data: stored,
    isLoading,
    failure,
    reload,
    change,
  } = useRequest(`${projectId} ${suggests}`, () => readStored(projectId, suggests));
  const place = placeOf('gitRepositories', projectId);
  const typedIn = () => unsentTexts.now().get(place)?.data?.config;
  const draft = useSyncExternalStore(unsentTexts.subscribe, typedIn);
  const [isSaving, setIsSaving] = useState(false);
  const [isRefused, setIsRefused] = useState(false);

  const { branches, remotes, config: kept } = stored ?? EMPTY;
  const config = typeof draft === 'string' ? (JSON.parse(draft) as ProjectGitConfig) : kept;
  const isMissing = useMissingRepositories(projectId, suggests ? kept.repos : NO_REPOSITORIES.repos);
  /** Where work usually starts. It is only proposed: one that is stored would hold when the repository names another. */
  const usualBranch = ['main', 'master'].find((name) => branches.includes(name));

  const repeated = findRepeatedName(config.repos);
  /** Not yet while a name is typed that only begins like another one. */
  const isRepeatShown = isRefused || findRepeatedName(kept.repos) !== undefined;

  return {
    isLoading,
    hasFailed: failure !== undefined,
    reload,
    config,
    branches,
    remotes,
    usualBranch,
    isMissing,
    /** Whether another repository has the same name, which keeps all from being saved. */
    isRepeated: (entry: RepositoryEntry) =>
      isRepeatShown && repeated !== undefined && repositoryName(entry) === repeated,
    isSaving,
    isUnsaved: contentOf(config) !== contentOf(kept),
    change(changes: Partial<ProjectGitConfig>) {
      const next = { ...config, ...changes };
      const text = `Git repositories: ${next.repos.map(({ name }) => name).join(', ')}`;
      unsentTexts.keep(place, { text, data: { config: JSON.stringify(next) } });
    },

    async save() {
      const { repos, baseBranch, remote } = config;
      setIsRefused(repeated !== undefined);
      if (repeated !== undefined) {
        toastError(`Not saved: two repositories are called "${repeated}". Give each a name of its own.`);
        return;
      }
      const next: ProjectGitConfig = {
        repos: repos.map((entry) => ({ ...entry, name: repositoryName(entry) })),
        ...(baseBranch && { baseBranch }),
        ...(remote && { remote }),
      };
      setIsSaving(true);
      const request = desktopBridge()?.gitSetProjectConfig?.(projectId, next);
      const isSaved = await saveInDesktop(request, 'Project git configuration saved!');
      setIsSaving(false);
      if (!isSaved) return;
      change((now) => ({ ...now, config: next }));
      if (draft !== undefined && draft === typedIn()) unsentTexts.remove(place);
      if (!suggests) return;
      const known = await readKnown(projectId);
      change((now) => ({ ...now, ...known }));
    },
  };
}

async function readStored(projectId: string, suggests: boolean): Promise<ServiceResult<Stored>> {
  const [told, known] = await Promise.all([
    readFromDesktop(() => desktopBridge()?.gitGetProjectConfig?.(projectId), COMPLAINT),
    suggests ? readKnown(projectId) : NOTHING,
  ]);
  if (!told) return { success: false };
  return { success: true, ...known, config: { ...told.config, repos: told.config?.repos ?? [] } };
}

async function readKnown(projectId: string): Promise<Known> {
  const ask = () => desktopBridge()?.gitGetAvailableBranchesAndRemotes?.(projectId);
  return (await readFromDesktop(ask, COMPLAINT)) ?? NOTHING;
}

/** The first name that two repositories have. One without a name and a path is none yet. */
function findRepeatedName(repos: readonly RepositoryEntry[]): string | undefined {
  const names = repos.map(repositoryName).filter(Boolean);
  return names.find((name, at) => names.indexOf(name) !== at);
}

/** Whether the details of a repository are open is kept as well, but nobody misses it. */
function contentOf(config: ProjectGitConfig): string {
  return JSON.stringify(config, (key, value: unknown) => (key === 'showDetails' ? undefined : value));
}
