import { useCallback, useEffect, useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { ProjectGitConfig, RepositoryEntry } from '#core/desktop/git.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { readFromDesktop } from '../readFromDesktop.ts';
import { saveInDesktop } from './saveInDesktop.ts';
import { useMissingRepositories } from './useMissingRepositories.ts';

/** Of all the project's repositories. */
interface Known {
  readonly branches: readonly string[];
  readonly remotes: readonly string[];
}

interface Stored extends Known {
  /** None when the desktop program could not tell. */
  readonly config: ProjectGitConfig | undefined;
}

const NOTHING: Known = { branches: [], remotes: [] };
const EMPTY: Stored = { ...NOTHING, config: undefined };
const NO_REPOSITORIES: ProjectGitConfig = { repos: [] };
const COMPLAINT = 'Failed to load project config:';

/**
 * The repositories of one project on this machine. What was changed stays until it is saved, also when another project
 * is looked at meanwhile. `suggests` has the branches and remotes looked up that the repositories know.
 */
export function useProjectGitConfig(projectId: string, suggests: boolean) {
  const [stored, setStored] = useState<Stored>();
  const { draft, type, endSaved } = useDraft(`git repositories of project ${projectId}`);
  const [isSaving, setIsSaving] = useState(false);

  const load = useCallback(() => void readStored(projectId, suggests).then(setStored), [projectId, suggests]);
  useEffect(load, [load]);

  const { branches, remotes, config: kept = NO_REPOSITORIES } = stored ?? EMPTY;
  const config = draft === undefined ? kept : (JSON.parse(draft) as ProjectGitConfig);
  const isMissing = useMissingRepositories(projectId, suggests ? kept.repos : NO_REPOSITORIES.repos);
  /** Where work usually starts: proposed for repositories without a branch of their own, and saved with them. */
  const usualBranch = ['main', 'master'].find((name) => branches.includes(name));

  return {
    isLoading: !stored,
    hasFailed: stored !== undefined && !stored.config,
    reload: load,
    config,
    branches,
    remotes,
    usualBranch,
    isMissing,
    isSaving,
    isUnsaved: contentOf(config) !== contentOf(kept),
    change: (changes: Partial<ProjectGitConfig>) => type(JSON.stringify({ ...config, ...changes })),

    async save() {
      const { repos, baseBranch, remote } = config;
      const next: ProjectGitConfig = {
        repos: repos.map((repo) => (usualBranch ? { ...repo, baseBranch: repo.baseBranch ?? usualBranch } : repo)),
        ...(baseBranch && { baseBranch }),
        ...(remote && { remote }),
      };
      setIsSaving(true);
      const request = desktopBridge()?.gitSetProjectConfig?.(projectId, next);
      const isSaved = await saveInDesktop(request, 'Project git configuration saved!');
      setIsSaving(false);
      if (!isSaved) return;
      setStored((now = EMPTY) => ({ ...now, config: next }));
      if (draft !== undefined) endSaved(draft);
      if (!suggests) return;
      const known = await readKnown(projectId);
      setStored((now = EMPTY) => ({ ...now, ...known }));
    },
  };
}

async function readStored(projectId: string, suggests: boolean): Promise<Stored> {
  const [told, known] = await Promise.all([
    readFromDesktop(() => desktopBridge()?.gitGetProjectConfig?.(projectId), COMPLAINT),
    suggests ? readKnown(projectId) : NOTHING,
  ]);
  const repos = told?.config?.repos ?? [];
  const config = told && { ...told.config, repos: suggests ? repos.map(withoutEmptyBranch) : repos };
  return { ...known, config };
}

async function readKnown(projectId: string): Promise<Known> {
  const ask = () => desktopBridge()?.gitGetAvailableBranchesAndRemotes?.(projectId);
  return (await readFromDesktop(ask, COMPLAINT)) ?? NOTHING;
}

/** So that one is proposed: a stored empty branch is none, while one that a person has emptied now stays empty. */
function withoutEmptyBranch({ baseBranch, ...repo }: RepositoryEntry): RepositoryEntry {
  return baseBranch ? { ...repo, baseBranch } : repo;
}

/** Whether the details of a repository are open is kept as well, but nobody misses it. */
function contentOf(config: ProjectGitConfig): string {
  return JSON.stringify(config, (key, value: unknown) => (key === 'showDetails' ? undefined : value));
}
