import type { ChangedFile, FileOfRepository } from '#core/desktop/git.ts';
import type { ProjectChanges } from '../projectRepositories.ts';

/** What becomes of a changed file. */
export type FileAction = 'commit' | 'ignore' | 'stash' | 'discard';

export interface ChosenFile extends ChangedFile {
  readonly action: FileAction;
}

/** A repository of the project, with what is to become of its changed files. */
export interface ChosenRepository {
  readonly name: string;
  /** As they were last read. */
  readonly files: readonly ChosenFile[];
  /** Why nobody can tell how they are now. */
  readonly readError?: string;
}

/**
 * All repositories of a project with their files as they are now. What was chosen `before` stays chosen, but for files
 * that should be gone by now: those could not be stashed or discarded, and are left alone.
 */
export function chooseFiles(
  names: readonly string[],
  { repos, unread }: ProjectChanges,
  before: readonly ChosenRepository[] = [],
): readonly ChosenRepository[] {
  return names.map((name) => {
    const files = before.find((repository) => repository.name === name)?.files ?? [];
    const readError = unread.find((repository) => repository.name === name)?.message;
    if (readError) return { name, files, readError };
    const chosen = new Map(files.map((it) => [it.path, it.action]));
    const actionOf = (path: string) => ((chosen.get(path) ?? 'commit') === 'commit' ? 'commit' : 'ignore');
    const now = repos.find((repository) => repository.name === name)?.files ?? [];
    return { name, files: now.map((file) => ({ ...file, action: actionOf(file.path) })) };
  });
}

export function withAction(
  repositories: readonly ChosenRepository[],
  { repo, path }: FileOfRepository,
  action: FileAction,
): readonly ChosenRepository[] {
  return repositories.map((repository) => {
    if (repository.name !== repo) return repository;
    return { ...repository, files: repository.files.map((file) => (file.path === path ? { ...file, action } : file)) };
  });
}

export function filesOn(
  repositories: readonly ChosenRepository[],
  ...actions: readonly FileAction[]
): readonly FileOfRepository[] {
  return repositories.flatMap(({ name, files }) =>
    files.filter(({ action }) => actions.includes(action)).map(({ path }) => ({ repo: name, path })),
  );
}
